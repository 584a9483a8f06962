using Ironvale.Engine.Audio;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Hud;

/// <summary>
/// The buttons after a level: return to the menus, play again, or watch a video, which continues a lost level or adds to the
/// gains of a won one.
/// </summary>
public sealed partial class UILevelEndPanel
{
    private const int k_offerAfterStart = 2000;
    private const string k_LogType = "UILevelEnd";

    // Whether a video is offered for continuing a lost level.
    private static bool s_offerReplayAD;

    private AudioClip? m_lastClip;
    private bool m_lastClipLoop;

    static UILevelEndPanel() => GameLoop.Resetting += static () => s_offerReplayAD = false;

    /// <summary>
    /// The seconds until the button to the menus appears, so that the panel isn't closed by accident.
    /// </summary>
    public float m_ShowBackButtonIn { get; set; } = 5;

    /// <summary>The least number of seconds between the opening of the panel and the offer of a video.</summary>
    public float m_DelayShowAd { get; set; } = 3;

    /// <summary>The button to the menus that is shown now: <see cref="m_bbMenu"/> or <see cref="m_bbLeave"/>.</summary>
    public Button m_BackButton { get; set; } = null!;

    /// <summary>The large button to the menus. If the player can play again, the small one is used instead.</summary>
    public Button m_bbMenu { get; set; } = null!;

    public Button m_bbLeave { get; set; } = null!;

    public Button m_bbPlayAgain { get; set; } = null!;

    public Button m_bbAdOffer { get; set; } = null!;

    /// <summary>The sound that is played for each star that the player has just earned.</summary>
    public AudioClip? m_ClipStar { get; set; }

    private bool OffersContinuing => !m_hasWinner && m_canContinue && s_offerReplayAD && HasVideos;

    private static bool HasVideos => AdManager.Instance is { countProvidesRewarded: > 0 };

    /// <summary>Starts to listen for the event that allows the offer of a video. Called when the program starts.</summary>
    public static void InitListener() => TimeEventManager.addListener(GameConsts.k_EVENT_REPLAY_ADS_OFFER, onListerReplayEvent);

    /// <summary>Schedules the event that allows the offer of a video. Called a little after the program starts.</summary>
    public static void ScheduleEvent()
    {
        if (!TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_REPLAY_ADS_OFFER))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_REPLAY_ADS_OFFER, k_offerAfterStart);
    }

    public void BackButonPress()
    {
        if (!m_BackButton.Interactable)
            return;
        AnalyticsManager.AnalyticsLog(k_LogType, "Press Back button");
        DisableButtons();
        GameManager.Instance?.HandleEndGame();
    }

    public void ClickPlayAgain()
    {
        AnalyticsManager.AnalyticsLog(k_LogType, "Press Play Again");
        DisableButtons();
        RestoreMusic();
        GameManager.Instance?.HandlePlayAgain();
    }

    public void ClickAdOffer()
    {
        AnalyticsManager.AnalyticsLog(k_LogType, "Press AdOffer");
        if (!m_hasWinner)
            DisableButtons();
        if (AdManager.Instance?.ShowRewardedVideo(m_hasWinner ? ResultAdPlus : ResultAdReplay, pForceAdOffer: true) != true)
            EnableButtons();
    }

    private static void onListerReplayEvent(object? payload)
    {
        s_offerReplayAD = true;
        // The event is scheduled again for the next start of the program.
        TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_REPLAY_ADS_OFFER, -1);
    }

    private void DisableButtons()
    {
        m_BackButton.Interactable = false;
        m_bbPlayAgain.Interactable = false;
        m_bbAdOffer.Interactable = false;
    }

    private void EnableButtons()
    {
        AllowLeaving(true);
        m_bbPlayAgain.Interactable = true;
        m_bbAdOffer.Interactable = true;
    }

    /// <summary>Shows or hides the button to the menus. A hidden one keeps its place, so that no other button moves.</summary>
    private void AllowLeaving(bool isAllowed)
    {
        m_BackButton.Interactable = isAllowed;
        m_BackButton.Object.Require<UiGroup>().Alpha = isAllowed ? 1 : 0;
    }

    private IEnumerator<Wait?> ShowBackButton()
    {
        var canTryAgain = !m_hasWinner && !OffersContinuing;
        m_bbPlayAgain.Object.Active = canTryAgain;
        m_BackButton = canTryAgain ? m_bbLeave : m_bbMenu;
        // Televisions have no button for leaving, because their remote controls have a back key.
        m_bbLeave.Object.Active = canTryAgain && !KvSystemInfo.IsTv();
        m_bbMenu.Caption().Phrase = Phrase.Of(m_hasWinner ? "LevelEndPlayer.bb_continue" : "LevelEndPlayer.bb_menu");
        m_bbMenu.Object.Find("Icon")!.Active = !m_hasWinner;
        m_bbMenu.Object.Active = !canTryAgain && !KvSystemInfo.IsTv();
        var focus = Object.Require<UISelectOnInput>();
        focus.selectedObject = canTryAgain ? m_bbPlayAgain.Object : m_bbMenu.Object;
        focus.ForgetLastSelected();
        EnableButtons();
        AllowLeaving(false);
        yield return Wait.Seconds(m_ShowBackButtonIn);
        AllowLeaving(true);
    }

    private void ShowButtonAd()
    {
        m_bbAdOffer.Object.Active = false;
        if (OffersContinuing || (m_hasWinner && HasVideos))
            StartRoutine(CheckAdOffer());
    }

    private IEnumerator<Wait?> CheckAdOffer()
    {
        var since = Clock.GameTime;
        AdManager.Instance!.CacheAdRewarded();
        while (!AdManager.Instance.isCached || !Clock.HasPassed(since, m_DelayShowAd))
            yield return Wait.Seconds(0.5);
        m_bbAdOffer.Caption().Phrase = m_hasWinner
            ? Phrase.Of("LevelEndPlayer.tx_plusAd", KvRemoteSettings.PLUS_LEVELEND_VIDEO_REWARD * 100)
            : Phrase.Of("LevelEndPlayer.tx_replay");
        m_bbAdOffer.Object.Active = true;
        Tween.StopAll(m_bbAdOffer);
        Tween.Of(m_bbAdOffer).Scale(m_bbAdOffer.Object, 1.05f, 0.4f).Scale(m_bbAdOffer.Object, 1, 0.2f).Loop().Play();
    }

    /// <summary>Adds a share of the round's coins and score after the video was watched to its end.</summary>
    private void ResultAdPlus(string name, AdShowResult result, string error)
    {
        if (result != AdShowResult.Finished)
            return;
        var share = KvRemoteSettings.PLUS_LEVELEND_VIDEO_REWARD;
        var coins = (int)(share * Player.lastRoundCurrency);
        var score = (uint)(share * Player.lastRoundScore);
        var (boostedCoins, boostedScore) = Player.Boost(coins, score);
        m_bookedCoins += boostedCoins;
        ShowMoreCoins();
        m_rank.LoadLevels(Player.Score, Player.Score + boostedScore);
        Player.AddCurrencyAndScore(coins, score, "AdRewarded_endLevel", Guid.NewGuid().ToString(), pAutoSave: true);
        AudioManager.Instance?.PlayBayItem();
        m_bbAdOffer.Object.Active = false;
    }

    private void ResultAdReplay(string name, AdShowResult result, string error)
    {
        if (result != AdShowResult.Finished)
        {
            EnableButtons();
            return;
        }
        RestoreMusic();
        s_offerReplayAD = false;
        TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_REPLAY_ADS_OFFER, KvRemoteSettings.AD_TIME_REPLAY_TO_OFFER * 1000);
        GameManager.Instance?.HandleContinueGame();
        m_bbAdOffer.Object.Active = false;
    }

    private void playSound()
    {
        if (AudioManager.Instance is not { MusicSource: { } music } audio)
            return;
        m_lastClip = music.Clip;
        m_lastClipLoop = music.Loop;
        audio.PlayMusic(m_hasWinner ? m_ClipEfeftWin : m_ClipEfeftGameOver, fadeIn: true, loop: false);
    }

    private void RestoreMusic() => AudioManager.Instance?.PlayMusic(m_lastClip, fadeIn: true, m_lastClipLoop);
}
