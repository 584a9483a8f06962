using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// A line that turns round and round lights up whoever it passes. His sign stands where he was then, and is gone after a little
/// more than a turn.
/// </summary>
public sealed class RadarSystem : DetectorSystem
{
    private const float k_FadeIn = 0.3f;
    private const float k_ShortestFade = 4;

    /// <summary>Degrees that the line turns while a sign fades.</summary>
    private const float k_FadeTurn = 405;

    private static readonly Wait k_Interval = Wait.Seconds(1 / 24f);

    private bool m_doubleSide;
    private Quaternion m_SonarRotation = Quaternion.Identity;

    public UiRect m_sonar { get; set; } = null!;

    /// <summary>Looks the other way.</summary>
    public UiRect m_sonar2 { get; set; } = null!;

    /// <summary>Degrees per second.</summary>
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
