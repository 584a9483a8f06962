using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>Offers the player coins for watching a video.</summary>
public sealed class UIAdOffer : Component
{
    public Button m_ButtonYes { get; set; } = null!;

    public Button m_ButtonLate { get; set; } = null!;

    public void OnClickShowAD()
    {
        AdManager.Instance?.ShowRewardedVideo(ResultAd, pForceAdOffer: false);
        Close();
    }

    public void OnClickLate() => Close();

    public void Close() => WindowsManager.Instance!.GoBackWindow();

    /// <summary>
    /// Gives the player the coins if the video was watched to its end. Outside matches it then also shows them.
    /// </summary>
    private static void ResultAd(string adName, AdShowResult result, string error)
    {
        VideoCoins.ResultAd(adName, result, error);
        if (result == AdShowResult.Finished && WindowsManager.Instance is { inGameScene: false } windows)
            windows.ShowBonusPanel(PlayerDataManager.Instance!.Level, VideoCoins.Count, 0, null);
    }

    protected override void OnCreated()
    {
        m_ButtonYes.Clicked.Add(OnClickShowAD);
        m_ButtonLate.Clicked.Add(OnClickLate);
    }

    protected override void OnEnabled() => AnalyticsManager.ScreenVisit("AdOffer");
}
