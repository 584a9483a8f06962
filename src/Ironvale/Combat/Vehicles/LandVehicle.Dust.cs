using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Vehicles;

/// <summary>Shows the dust that the vehicle raises and the tracks that it leaves.</summary>
public partial class LandVehicle
{
    private const float k_TrackTime = 2;
    private const int k_FadeFrames = 15;

    private readonly Trail?[] m_Tracks = new Trail?[2];
    private readonly Routine?[] m_Fades = new Routine?[2];
    private ParticleSystem? m_refLeftDustTrail;

    /// <summary>The dust at the right track; null until it has been created.</summary>
    public ParticleSystem? m_refRightDustTrail { get; private set; }

    /// <summary>
    /// Creates the dust of the terrain. Its template has particles for the dust, and a trail on a child object for the track.
    /// </summary>
    public void SetupDustTrail(Template? dust)
    {
        if (dust is not null)
            StartRoutine(MakeDust(dust));
    }

    /// <summary>Starts or stops the dust and the tracks on the ground.</summary>
    public void DustTrail(bool enabled)
    {
        if (!m_refRightDustTrail.IsAlive() || !m_refLeftDustTrail.IsAlive())
            return;
        if (enabled)
        {
            m_refRightDustTrail.Play();
            m_refLeftDustTrail.Play();
        }
        else
        {
            m_refRightDustTrail.Stop();
            m_refLeftDustTrail.Stop();
        }
        for (var i = 0; i < m_Tracks.Length; i++)
        {
            if (m_Tracks[i] is not { } track)
                continue;
            m_Fades[i]?.Stop();
            if (enabled)
            {
                track.Object.Active = true;
                track.Time = k_TrackTime;
            }
            else if (Object.ActiveInTree)
            {
                m_Fades[i] = StartRoutine(Fade(track));
            }
        }
    }

    private IEnumerator<Wait?> MakeDust(Template dust)
    {
        while (!(render?.rightDustTrail).IsAlive())
            yield return null;
        m_refRightDustTrail?.Object.Destroy();
        m_refLeftDustTrail?.Object.Destroy();
        (m_refRightDustTrail, m_Tracks[0]) = MakeDustAt(render!.rightDustTrail!, dust);
        (m_refLeftDustTrail, m_Tracks[1]) = MakeDustAt(render.leftDustTrail ?? render.rightDustTrail!, dust);
    }

    private (ParticleSystem?, Trail?) MakeDustAt(SceneObject anchor, Template dust)
    {
        var made = dust.Place(anchor.Position, anchor.Rotation, Object);
        return (made.Get<ParticleSystem>(), made.GetInTree<Trail>(includeInactive: true));
    }

    private void ClearDust()
    {
        m_refRightDustTrail?.Stop();
        m_refRightDustTrail?.Clear();
        m_refLeftDustTrail?.Stop();
        m_refLeftDustTrail?.Clear();
        foreach (var track in m_Tracks)
        {
            track?.Clear();
            track?.Time = 0;
        }
    }

    private static IEnumerator<Wait?> Fade(Trail track)
    {
        var step = track.Time / k_FadeFrames;
        while (track.Time > 0)
        {
            track.Time = MathF.Max(0, track.Time - step);
            yield return null;
        }
    }
}
