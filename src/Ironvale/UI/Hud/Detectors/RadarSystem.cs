using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// A round display of the player's surroundings, with a turning line. Each object that the line passes gets an icon at its
/// position at that moment. The icon fades out in a little more than one turn.
/// </summary>
public sealed class RadarSystem : DetectorSystem
{
    private const float k_FadeIn = 0.3f;
    private const float k_ShortestFade = 4;

    /// <summary>The degrees that the line turns while an icon fades out.</summary>
    private const float k_FadeTurn = 405;

    private static readonly Wait k_Interval = Wait.Seconds(1 / 24f);

    private bool m_doubleSide;
    private Quaternion m_SonarRotation = Quaternion.Identity;

    public UiRect m_sonar { get; set; } = null!;

    /// <summary>The second line, which points in the opposite direction.</summary>
    public UiRect m_sonar2 { get; set; } = null!;

    /// <summary>The speed of the line in degrees per second.</summary>
    public float m_speedSonar { get; set; } = 30;

    protected override void ChooseLayers()
    {
        m_SonarRotation = m_CameraRotation;
        m_doubleSide = Owns(GameConsts.k_INC_radarDubleN3);
        if (Owns(GameConsts.k_INC_radarFastN3))
            m_speedSonar *= 2;
    }

    protected override void Prepare(DetectedIcon icon) =>
        icon.sequenceAnime = Tween.Of(icon.Image)
            .To(() => icon.Alpha, alpha => icon.Alpha = alpha, 1, k_FadeIn)
            .To(
                () => icon.Alpha, alpha => icon.Alpha = alpha, 0, MathF.Max(k_ShortestFade, k_FadeTurn / m_speedSonar),
                Ease.Linear);

    protected override IEnumerator<Wait?> Watch()
    {
        for (var last = Clock.GameTime; ; last = Clock.GameTime)
        {
            yield return k_Interval;
            var turn = (float)(Clock.GameTime - last) * m_speedSonar;
            m_SonarRotation = Rotations.FromEuler(0, turn, 0) * m_SonarRotation;
            m_sonar.Angle -= turn;
            LightUp(Vector3.Transform(Vector3.UnitZ, m_SonarRotation), turn);
            m_sonar2.Object.Active = m_doubleSide;
            if (m_doubleSide)
            {
                m_sonar2.Angle = m_sonar.Angle + 180;
                LightUp(Vector3.Transform(-Vector3.UnitZ, m_SonarRotation), turn);
            }
            foreach (var (entity, icon) in m_ListDetected)
            {
                if (icon.Alpha < 0.001f)
                    Remove(entity);
            }
        }
    }

    private void LightUp(Vector3 direction, float reach)
    {
        foreach (var entity in GameManager.s_EntityGame)
        {
            if (!IsShown(entity, out var away) || Rotations.Angle(direction, away) > reach)
                continue;
            if (!Place(entity, away, out var icon))
                icon.Alpha = 0.05f;
            icon.sequenceAnime!.Restart();
        }
    }
}
