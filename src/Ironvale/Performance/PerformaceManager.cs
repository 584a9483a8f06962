using Ironvale.Engine.Graphics;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Performance;

/// <summary>
/// Keeps the game fluid: while frames are slow it lowers the graphics quality, unless the player fixed it, and then
/// switches effects off one by one. Effects come back when frames are fast again, the quality with the next scene.
/// </summary>
public sealed partial class PerformaceManager : Singleton<PerformaceManager>
{
    private const byte c_MinEfectsNivel = 0;
    private const byte c_MaXEfectsNivel = 5;
    private const int c_MaxQualityLevel = Quality.Highest;

    private int m_UserQualityLevel;
    private byte m_EfectsNivel = c_MaXEfectsNivel;
    private bool m_DisableAll;

    static PerformaceManager() => GameLoop.Resetting += static () =>
    {
        s_ListObjcets.Clear();
        s_isTold = false;
    };

    /// <summary>Whoever has effects, in the order they came.</summary>
    public static List<IPerformaceRegister> s_ListObjcets { get; } = [];

    /// <summary>Megabytes; with no more than these, textures have half their size.</summary>
    public int m_LowDeviceMaxRam { get; set; } = 512;

    /// <summary>The same for a display of no more pixels.</summary>
    public int m_LowDeviceMaxHeight { get; set; } = 768;

    /// <summary>0 adapts the quality, 1 to 5 fix it. Higher values are ignored.</summary>
    public int UserQualityLevel
    {
        get => m_UserQualityLevel;
        set => m_UserQualityLevel = value > c_MaxQualityLevel ? m_UserQualityLevel : value;
    }

    public bool disabledDustTerrain => m_DisableAll || m_EfectsNivel < 5;

    public bool disabledSmoke => m_DisableAll || m_EfectsNivel < 4;

    public bool disabledRagDoll => m_DisableAll || m_EfectsNivel < 3;

    /// <summary>Blob shadows, which only stand in for real ones.</summary>
    public bool disabledShadow => m_DisableAll || HasRealShadows || m_EfectsNivel < 2;

    public bool disabledCrater => m_DisableAll || m_EfectsNivel == c_MinEfectsNivel;

    private static bool HasRealShadows => Quality.Current.Shadows != ShadowQuality.Off;

    /// <summary>Called after the player chose a level.</summary>
    public void SetupQuality()
    {
        Quality.Level = UserQualityLevel == 0 ? c_MaxQualityLevel : UserQualityLevel - 1;
        ApplySwitches();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        m_DisableAll = KvSystemInfo.IsGameServer();
        UserQualityLevel = m_DisableAll ? 1 : PlayerDataManager.Instance?.UserQualityLevel ?? 0;
        Scenes.Changed += StartAgain;
        if (Device.MemoryInMegabytes > m_LowDeviceMaxRam && Window.DisplayHeight > m_LowDeviceMaxHeight)
            return;
        Quality.HalfTextures = true;
        AnalyticsManager.AnalyticsLog("performance", "Setting max mip level to 1");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Scenes.Changed -= StartAgain;
    }

    private static void ApplySwitches()
    {
        foreach (var register in s_ListObjcets)
            register.NotifyChange();
    }

    private void StartAgain(string scene)
    {
        if (UserQualityLevel != 0 || m_DisableAuto)
            return;
        var hadShadows = HasRealShadows;
        Quality.Level = c_MaxQualityLevel;
        if (hadShadows != HasRealShadows)
            ApplySwitches();
    }
}
