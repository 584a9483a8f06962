using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>Offers coins for a video.</summary>
public sealed class UIAdOffer : Component
{
    public Button m_ButtonYes { get; set; } = null!;

    public Button m_ButtonLate { get; set; } = null!;

    public void OnClickShowAD()
    {
        AdManager.Instance?.ShowRewardedVideo(VideoCoins.ResultAd, pForceAdOffer: false);
        Close();
    }

    public void OnClickLate() => Close();

    public void Close() => WindowsManager.Instance!.GoBackWindow();

    protected override void OnCreated()
    {
        m_ButtonYes.Clicked.Add(OnClickShowAD);
        m_ButtonLate.Clicked.Add(OnClickLate);
    }

    protected override void OnEnabled() => AnalyticsManager.ScreenVisit("AdOffer");
}
