using Ironvale.Engine.Graphics;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Performance;

/// <summary>
/// Keeps frames fast. While they are slow, it lowers the graphics quality, unless the player has chosen a certain one, and then
/// switches effects off one by one. Effects return when frames are fast again, the quality with the next scene.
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

    /// <summary>All objects with effects, in the order in which they appeared.</summary>
    public static List<IPerformaceRegister> s_ListObjcets { get; } = [];

    /// <summary>On devices with at most this many megabytes of memory, textures have half their size.</summary>
    public int m_LowDeviceMaxRam { get; set; } = 512;

    /// <summary>On displays of at most this height in pixels, textures have half their size.</summary>
    public int m_LowDeviceMaxHeight { get; set; } = 768;

    /// <summary>0 adapts the quality to the device; 1 to 5 fix it. Higher values are ignored.</summary>
    public int UserQualityLevel
    {
        get => m_UserQualityLevel;
        set => m_UserQualityLevel = value > c_MaxQualityLevel ? m_UserQualityLevel : value;
    }

    public bool disabledDustTerrain => m_DisableAll || m_EfectsNivel < 5;

    public bool disabledSmoke => m_DisableAll || m_EfectsNivel < 4;

    public bool disabledRagDoll => m_DisableAll || m_EfectsNivel < 3;

    /// <summary>Whether round shadow spots are off. They are only drawn where the quality has no real shadows.</summary>
    public bool disabledShadow => m_DisableAll || HasRealShadows || m_EfectsNivel < 2;

    public bool disabledCrater => m_DisableAll || m_EfectsNivel == c_MinEfectsNivel;

    private static bool HasRealShadows => Quality.Current.Shadows != ShadowQuality.Off;

    /// <summary>Applies the quality that the player has chosen.</summary>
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
        m_DisableAll = !GameLoop.IsWatched;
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
