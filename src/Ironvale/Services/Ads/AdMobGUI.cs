using Ironvale.Content.Panels.Rewards;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Shows a banner at the top of the screen while the remote settings want one and there is an advertising network. Everything else
/// moves down, so that it covers no button.
/// </summary>
public sealed class AdMobGUI : Component
{
    private const float k_screenHeight = 720;

    private SceneObject? m_banner;

    static AdMobGUI() => GameLoop.Resetting += static () => Canvas.FreeTop = 0;

    /// <summary>The height of the banner on a screen with 720 lines.</summary>
    public static int AdHeight => 50;

    public void DestroyBanner()
    {
        m_banner?.Destroy();
        m_banner = null;
        Canvas.FreeTop = 0;
    }

    protected override void OnFirstFrame()
    {
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, Follow);
        Follow(null);
    }

    protected override void OnDestroyed()
    {
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, Follow);
        DestroyBanner();
    }

    private void Follow(object? change)
    {
        var isWanted = KvRemoteSettings.ADMOB_BANNER_ENABLED
            && AdNetwork.Installed.Exists(static network => network.Name == AdMobRewarded.k_name);
        if (!isWanted)
            DestroyBanner();
        else if (m_banner is null)
        {
            Canvas.FreeTop = AdHeight / k_screenHeight;
            m_banner = BannerPanel.Place(Canvas.FreeTop);
        }
    }
}
