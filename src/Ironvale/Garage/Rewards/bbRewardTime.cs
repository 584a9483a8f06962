using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// The button that opens reward boxes. It shows how many boxes of the best material the player has. A player without boxes sees
/// the time until the next free one.
/// </summary>
public sealed class bbRewardTime : Component
{
    private const float k_checkSeconds = 0.7f;

    // The materials of the boxes, the best one first.
    private static readonly MaterialEnum[] k_materials = [MaterialEnum.steel, MaterialEnum.iron, MaterialEnum.wood];

    private static bool s_cached;

    static bbRewardTime() => GameLoop.Resetting += static () => s_cached = false;

    public bool m_ShowTime { get; set; } = true;

    public bbIcon m_TextTime { get; set; } = null!;

    public bbIcon m_TextCount { get; set; } = null!;

    /// <summary>The pictures of the boxes, indexed by <see cref="MaterialEnum"/>.</summary>
    public Texture[] m_BoxTexture { get; set; } = [];

    public Texture? m_GiftTexture { get; set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// Whether the player gets the next free box without having to watch a video, because there is no provider of videos.
    /// </summary>
    private static bool IsFree => AdManager.Instance is not { countProvidesRewarded: > 0 };

    /// <summary>Opens the best box that the player has.</summary>
    /// <param name="showVideo">Whether the player must watch a video, if there is one, before getting the content.</param>
    public static void RewardItem(bool showVideo = false)
    {
        var best = Array.FindIndex(k_materials, static material => Player.GetCountBox(material) > 0);
        if (best >= 0)
            WindowsManager.Instance!.ChangeToDailyReward((int)k_materials[best], showVideo);
    }

    /// <summary>Loads a video in advance if a reward box may need one, but only once in each run of the program.</summary>
    public static void CacheAd()
    {
        if (s_cached || !RewardByTime.RewardInPause || !KvRemoteSettings.ShowVideoToDailyReward)
            return;
        s_cached = true;
        AdManager.Instance?.CacheAdRewarded();
    }

    public void OnRewardClick()
    {
        if (Player.GetCountBox(MaterialEnum.all) > 0)
        {
            var needsVideo = KvRemoteSettings.ShowVideoToDailyReward;
            if (!needsVideo || AdManager.Instance?.ShowRewardedVideo(OpenAfterVideo, pForceAdOffer: false) != true)
                RewardItem(needsVideo);
        }
        else if (Player.DailyRewardPercent >= 100)
        {
            if (!IsFree)
                WindowsManager.Instance!.showAdRewardBox(static () => RewardItem());
            else if (Player.getDailyReward())
                RewardItem();
        }
    }

    /// <summary>
    /// Shows and hides the button. The panel that contains the button must run this routine, because routines of a hidden button
    /// don't run.
    /// </summary>
    public IEnumerator<Wait?> CheckAd()
    {
        Object.Active = false;
        while (true)
        {
            while (!PlayerDataManager.InstanceExists || !AdManager.InstanceExists)
                yield return null;
            Object.Active = Player.GetCountBox(MaterialEnum.all) > 0
                || (Player.DailyRewardPercent >= 100 ? IsFree || AdManager.Instance!.isCached : !IsFree);
            yield return Wait.Seconds(k_checkSeconds);
        }
    }

    /// <summary>Called when the number of boxes may have changed, and when the next free box is due.</summary>
    public void UpdateTime(object? payload) => ShowTimeRemaing();

    protected override void OnCreated()
    {
        Object.Require<Button>().Clicked.Add(OnRewardClick);
        TimeEventManager.addListener(GameConsts.k_EVENT_REWARD_CHANGE, UpdateTime);
    }

    protected override void OnEnabled()
    {
        if (m_ShowTime)
            RewardByTime.OnRewardByTime += OnTimePassed;
        if (!PlayerDataManager.InstanceExists)
            return;
        ShowTimeRemaing();
        CacheAd();
        if (!TimeEventManager.isInit)
            StartRoutine(ShowTimeWhenKnown());
    }

    protected override void OnDisabled() => RewardByTime.OnRewardByTime -= OnTimePassed;

    protected override void OnDestroyed() =>
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_REWARD_CHANGE, UpdateTime);

    private static void OpenAfterVideo(string adName, AdShowResult result, string error)
    {
        if (result == AdShowResult.Finished)
            RewardItem();
    }

    private IEnumerator<Wait?> ShowTimeWhenKnown()
    {
        while (!TimeEventManager.isInit)
            yield return null;
        ShowTimeRemaing();
    }

    // Called when time has brought the next free box nearer. The time in the event isn't used, because a player who has a box
    // sees the number of boxes instead.
    private void OnTimePassed(TimeSpan left) => ShowTimeRemaing();

    private void ShowTimeRemaing()
    {
        var best = Array.Find(k_materials, static material => Player.GetCountBox(material) > 0);
        var count = Player.GetCountBox(best);
        // For a moment after the start (until isInit), the time for which the program was closed isn't counted yet. The remaining
        // time would be wrong, so it isn't shown.
        if (count == 0 && Player.DailyRewardPercent < 100 && m_ShowTime && TimeEventManager.isInit)
        {
            ShowTime(RewardByTime.GetTimeRemaining());
            return;
        }
        if (count > 0)
            CacheAd();
        m_TextTime.text = "";
        m_TextCount.text = count > 0 ? $"{count}" : "";
        m_TextCount.texture = count > 0 ? m_BoxTexture[(int)best] : m_GiftTexture;
        m_TextCount.shakeImage = count > 0 || Player.DailyRewardPercent >= 100;
    }

    private void ShowTime(TimeSpan left)
    {
        m_TextTime.text = left.ToString2();
        m_TextCount.text = "";
        m_TextCount.texture = m_GiftTexture;
        m_TextCount.shakeImage = false;
    }
}
