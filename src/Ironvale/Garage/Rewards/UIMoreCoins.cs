using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>Tells a player who has too few coins where to get them, and offers some for a video if there is one.</summary>
public sealed class UIMoreCoins : Component
{
    private UISelectOnInput? m_UISelectOnInput;

    /// <summary>The id of the product that the player wanted to buy.</summary>
    public string productID { get; set; } = "";

    /// <summary>The row with the offer of a video. It is hidden when there is no video.</summary>
    public SceneObject m_ObjectLineAdVideo { get; set; } = null!;

    public Button m_bb_CoinsAds { get; set; } = null!;

    /// <summary>The text for the coins that a video pays.</summary>
    public Label m_lb_Coins50 { get; set; } = null!;

    public AudioClip? m_FailBayVeichicleClip { get; set; }

    private static bool IsVideoReady => AdManager.Instance is { offerAD: true, isCached: true };

    public void ClickBay50()
    {
        if (AdManager.Instance?.ShowRewardedVideo(VideoCoins.ResultAd, pForceAdOffer: false) == true)
        {
            StartRoutine(EnableIfCache());
            return;
        }
        WindowsManager.Instance!.ShowMessage(Strings.NoVideoRewarded);
        AudioManager.PlaySoundUI(m_FailBayVeichicleClip);
    }

    public IEnumerator<Wait?> EnableIfCache()
    {
        m_ObjectLineAdVideo.Active = false;
        if (!AdManager.InstanceExists)
            yield break;
        if (IsVideoReady)
            m_UISelectOnInput?.selectedObject = m_bb_CoinsAds.Object;
        while (!IsVideoReady)
            yield return Wait.Seconds(1);
        m_ObjectLineAdVideo.Active = true;
    }

    protected override void OnCreated()
    {
        m_UISelectOnInput = Object.Get<UISelectOnInput>();
        m_bb_CoinsAds.Clicked.Add(ClickBay50);
    }

    protected override void OnEnabled()
    {
        AdManager.Instance?.CacheAdRewarded();
        m_lb_Coins50.Phrase = Phrase.Of("Geral.Coin", VideoCoins.Count);
        StartRoutine(EnableIfCache());
        AnalyticsManager.ScreenVisit("Need more coins");
    }
}
