using Ironvale.Engine.Services;

namespace Ironvale.Profile;

/// <summary>
/// Adds progress to the next free box every half minute. The time while the game is closed counts too. When the progress is
/// complete, it begins again only after the player has opened all boxes.
/// </summary>
public static class RewardByTime
{
    private const int k_Period = 30_000;

    static RewardByTime() => GameLoop.Resetting += static () => OnRewardByTime = null;

    /// <summary>Raised at each step that doesn't complete the progress, with the time until the next box.</summary>
    public static event Action<TimeSpan>? OnRewardByTime;

    /// <summary>
    /// Whether the player has a box to take or open. Then the timer isn't started; one that is running goes on.
    /// </summary>
    public static bool RewardInPause =>
        PlayerDataManager.Instance is not { } data || data.GetCountBox(MaterialEnum.all) > 0 || data.DailyRewardPercent >= 100;

    public static void Init() => TimeEventManager.addListener(GameConsts.k_EVENT_CALC_REWARD_TIME, onListerEvent);

    /// <summary>
    /// Starts the timer, unless it is running or the player has a box to take or open. Call it again after a box was opened.
    /// </summary>
    public static void ScheduleEvent()
    {
        if (!RewardInPause && !TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME, k_Period);
    }

    public static TimeSpan GetTimeRemaining() =>
        TimeSpan.FromSeconds(
            (1 - (PlayerDataManager.Instance?.DailyRewardPercent ?? 0) / 100) * KvRemoteSettings.DayTimeToReward);

    /// <summary>Gives the player the free box after a video was watched to its end.</summary>
    public static void OfferBoxGifit(string provider, AdResult result, string error)
    {
        if (result == AdResult.Finished)
            PlayerDataManager.Instance?.getDailyReward();
    }

    private static void onListerEvent(object? payload)
    {
        var isDue = true;
        try
        {
            isDue = PlayerDataManager.Instance!.incDailyRewardBy(
                (float)(Convert.ToDouble(payload) * 0.1 / KvRemoteSettings.DayTimeToReward));
            if (!isDue)
                OnRewardByTime?.Invoke(GetTimeRemaining());
        }
        finally
        {
            if (isDue)
                TimeEventManager.PostNotification(GameConsts.k_EVENT_REWARD_CHANGE);
            else
                TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME, k_Period);
        }
    }
}
