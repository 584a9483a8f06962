using Ironvale.Engine.Graphics;
using Ironvale.UI.Framework;

namespace Ironvale.Performance;

public sealed partial class PerformaceManager
{
    private const float c_MinFPS = 24;
    private const float c_MinTimeInHightFPS = 4;
    private const float c_FPS_updateInterval = 0.2f;

    // Static, because the menus and each map have a manager of their own, and the message about the lower quality should appear
    // only once.
    private static bool s_isTold;

    private float m_FPS_accum;
    private int m_FPS_frames;
    private float m_FPS_timeleft = c_FPS_updateInterval;
    private double m_TimeInMinFpsMode;
    private bool m_CountTimeToDecresce;
    private bool m_DisableAuto;

    /// <summary>Frames per second over the last fifth of a second, or 0 in the first one.</summary>
    public float FPS { get; private set; }

    /// <summary>
    /// Stops the automatic lowering of the graphics quality, for a menu panel that is always slow. Slow frames can still switch
    /// effects off.
    /// </summary>
    public void Pause() => m_DisableAuto = true;

    public void Resume() => m_DisableAuto = false;

    protected override void OnFirstFrame()
    {
        SetupQuality();
        StartRoutine(Watch());
    }

    protected override void OnFrame()
    {
        // While the game is paused, the frame time is 0 and tells nothing about the speed.
        if (Clock.FrameTime <= 0)
            return;
        m_FPS_timeleft -= Clock.FrameTime;
        m_FPS_accum += Clock.TimeScale / Clock.FrameTime;
        m_FPS_frames++;
        if (m_FPS_timeleft > 0)
            return;
        FPS = m_FPS_accum / m_FPS_frames;
        m_FPS_timeleft = c_FPS_updateInterval;
        m_FPS_accum = 0;
        m_FPS_frames = 0;
    }

    private IEnumerator<Wait?> Watch()
    {
        var first = Wait.Seconds(2);
        var usual = Wait.Seconds(1.1);
        var beforeLowering = Wait.Seconds(2.1);
        var afterRaising = Wait.Seconds(1.5);
        yield return first;
        while (true)
        {
            // Frames are always slow while a scene loads, and a message would cover what the loading screen says.
            if (Scenes.IsLoading)
                yield return usual;
            else if (FPS < c_MinFPS)
                yield return Relieve() ? usual : beforeLowering;
            else
                yield return Recover() ? afterRaising : usual;
        }
    }

    /// <summary>
    /// Lowers the quality or, where that isn't possible or allowed, switches one effect off. The quality is only lowered at every
    /// second slow check in a row; the check before it changes nothing and returns false.
    /// </summary>
    private bool Relieve()
    {
        m_TimeInMinFpsMode = Clock.GameTime;
        if (m_DisableAuto || UserQualityLevel != 0 || Quality.Level == 0)
        {
            SetEffects(m_EfectsNivel - 1);
            return true;
        }
        m_CountTimeToDecresce = !m_CountTimeToDecresce;
        if (m_CountTimeToDecresce)
            return false;
        Quality.Level--;
        if (!HasRealShadows)
            ApplySwitches();
        if (!s_isTold)
            WindowsManager.Toast(Strings.DecresseLevelMsg, 4);
        s_isTold = true;
        return true;
    }

    private bool Recover()
    {
        m_CountTimeToDecresce = false;
        return Clock.GameTime - m_TimeInMinFpsMode > c_MinTimeInHightFPS && SetEffects(m_EfectsNivel + 1);
    }

    /// <summary>Sets how many effects are on. Returns false when the number is out of range.</summary>
    private bool SetEffects(int level)
    {
        if (level is < c_MinEfectsNivel or > c_MaXEfectsNivel)
            return false;
        m_EfectsNivel = (byte)level;
        ApplySwitches();
        return true;
    }
}
