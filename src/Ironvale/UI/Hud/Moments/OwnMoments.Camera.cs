using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shakes the match's camera when the player's tank is hit, destroys another one or is destroyed, and darkens the battlefield
/// while the player is dead.
/// </summary>
public sealed partial class OwnMoments
{
    private const float k_joltSeconds = 0.3f;
    private const float k_joltsPerSecond = 17;
    private const float k_duskSeconds = 0.4f;

    private static readonly Color s_duskSun = new(0.30f, 0.34f, 0.46f);
    private static readonly Color s_duskSky = new(0.24f, 0.33f, 0.52f);

    private Camera? m_camera;
    private Vector3 m_cameraHome;
    private Color m_daySun;
    private Color m_daySky;
    private float m_jolt;
    private float m_joltLeft;

    // The darkness, from 0 (day) to 1.
    private float m_dusk;

    private bool m_isDusk;

    /// <summary>
    /// Shakes the camera for a moment, at first by the given distance. Does nothing while a stronger shake is still going on.
    /// </summary>
    private void Jolt(float metres)
    {
        if (m_joltLeft > 0 && m_jolt * m_joltLeft / k_joltSeconds > metres)
            return;
        m_jolt = metres;
        m_joltLeft = k_joltSeconds;
    }

    private void ShakeCamera()
    {
        if (!TakeCamera() || m_joltLeft <= 0)
            return;
        m_joltLeft -= Clock.FrameTime;
        var strength = m_jolt * MathF.Max(0, m_joltLeft / k_joltSeconds);
        var (sine, cosine) = MathF.SinCos(m_joltLeft * k_joltsPerSecond * MathF.Tau);
        m_camera!.Object.LocalPosition = m_cameraHome + new Vector3(cosine, sine * 0.7f, 0) * strength;
    }

    private void ShowDusk()
    {
        var wanted = m_isDusk ? 1 : 0;
        if (m_dusk == wanted || !TakeCamera())
            return;
        m_dusk = Numbers.MoveTowards(m_dusk, wanted, Clock.FrameTime / k_duskSeconds);
        m_camera!.Lighting.Sun = Color.Lerp(m_daySun, s_duskSun, m_dusk);
        m_camera.Lighting.Sky = Color.Lerp(m_daySky, s_duskSky, m_dusk);
    }

    /// <summary>Finds the match's camera and stores its usual position and light. Returns false if there is no camera.</summary>
    private bool TakeCamera()
    {
        if (m_camera.IsAlive())
            return true;
        m_camera = Camera.Main;
        if (m_camera is null)
            return false;
        m_cameraHome = m_camera.Object.LocalPosition;
        m_daySun = m_camera.Lighting.Sun;
        m_daySky = m_camera.Lighting.Sky;
        m_dusk = 0;
        m_joltLeft = 0;
        return true;
    }
}
