/*
 * Picks a box by the player's level each time the panel opens, and asks for a rewarded video when
 * the player accepts. The panel closes right after that request, so the outcome comes back through
 * a callback, which passes a finished video on to RewardByTime and then tells the subscriber.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>Offers the player a reward box for watching a video.</summary>
public sealed class UIAdOfferBox : Component
{
    /// <summary>Called after the video was watched to its end.</summary>
    public Action? onSucesssAdResult { get; set; }

    public Button m_ButtonYes { get; set; } = null!;

    public Button m_ButtonLate { get; set; } = null!;

    /// <summary>The picture of the box that the player would get.</summary>
    public UIItemReward m_ImgBox { get; set; } = null!;

    public AudioClip? m_audioSelected { get; set; }

    public void OnClickShowAD()
    {
        // At 99 percent, or without a player, no video is requested, yet the panel still closes.
        if (PlayerDataManager.Instance is { DailyRewardPercent: >= 100 })
            AdManager.Instance?.ShowRewardedVideo(OfferBoxGifit, pForceAdOffer: true);
        Close();
    }

    public void OnClickLate() => Close();

    public void Close() => WindowsManager.Instance!.GoBackWindow();

    public void OfferBoxGifit(string provider, AdShowResult result, string error)
    {
        // A video that was left early or failed gives no sound, no box and no call to the
        // subscriber.
        if (result != AdShowResult.Finished)
            return;
        AudioManager.PlaySoundUI(m_audioSelected);
        RewardByTime.OfferBoxGifit(provider, AdResult.Finished, error);
        onSucesssAdResult?.Invoke();
    }

    public void load(MaterialEnum material) => m_ImgBox.bonusID = DailyRewards.BonusOf(material);

    protected override void OnCreated()
    {
        m_ButtonYes.Clicked.Add(OnClickShowAD);
        m_ButtonLate.Clicked.Add(OnClickLate);
    }

    protected override void OnEnabled()
    {
        // Without a player this asks for level 1's box; without settings it shows wood.
        load(GameSettings.Instance?.dailyRewards.getTypeReward(PlayerDataManager.Instance?.Level ?? 1) ?? MaterialEnum.wood);
        AnalyticsManager.ScreenVisit("AdBoxOffer");
    }
}
