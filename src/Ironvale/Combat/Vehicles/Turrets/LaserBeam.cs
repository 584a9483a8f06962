using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A laser beam that ends at the first object that would stop a shot, or fades away towards the end of its range. It draws itself
/// with the line component on the same object. It is bright while it points at an enemy, and else so faint that nobody takes it
/// for a shot.
/// </summary>
public sealed class LaserBeam : Component
{
    private const float k_interval = 0.05f;

    // The share of its brightness that the beam keeps without an enemy, and the seconds in which it changes.
    private const float k_faint = 0.2f;
    private const float k_fadeSeconds = 0.4f;

    // Metres from the middle of an enemy within which the beam may end at its hull.
    private const float k_hull = 3;

    private static readonly Wait Interval = Wait.Seconds(k_interval);

    private Line m_line = null!;
    private float m_opacity;

    /// <summary>The gun on which the laser sits.</summary>
    public GunLaying? Gun { get; set; }

    /// <summary>The greatest length in metres.</summary>
    public float distance { get; set; }

    public Color Colour { get => m_line.Colour; set => m_line.Colour = value.WithAlpha(m_line.Colour.A); }

    /// <summary>The present length in metres.</summary>
    public float Length => m_line.Points[1].Z;

    private bool ReachesEnemy =>
        Gun is null || (Gun.Target is { } enemy && Vector3.Distance(Position, enemy) < Length + k_hull);

    protected override void OnCreated()
    {
        m_line = Object.Require<Line>();
        m_opacity = m_line.Colour.A;
        m_line.Points.Clear();
        m_line.Points.AddRange([Vector3.Zero, Vector3.Zero]);
    }

    protected override void OnEnabled() => StartRoutine(Refresh());

    private IEnumerator<Wait?> Refresh()
    {
        while (GameLoop.IsWatched)
        {
            Point();
            var stopsShots = CollisionLayers.MaskOf(Layers.Number("weapon"));
            m_line.Fades = !Probe.Ray(Position, Object.Forward, distance, stopsShots, out var hit);
            if (!Numbers.AreClose(hit.Distance, Length))
                m_line.Points[1] = new Vector3(0, 0, hit.Distance);
            var opacity = ReachesEnemy ? m_opacity : m_opacity * k_faint;
            m_line.Colour = m_line.Colour.WithAlpha(
                Numbers.MoveTowards(m_line.Colour.A, opacity, m_opacity * k_interval / k_fadeSeconds));
            yield return Interval;
        }
    }

    /// <summary>
    /// Points the beam along the barrel, or lower at the target. Shots fall on their way, so the barrel points above a distant
    /// target, and the beam would pass over soldiers.
    /// </summary>
    private void Point()
    {
        Object.LocalRotation = Quaternion.Identity;
        if (Gun?.Target is { } target && Vector3.Normalize(target - Position) is var way && way.Y < Object.Forward.Y)
            Object.Rotation = Rotations.Look(way);
    }
}
