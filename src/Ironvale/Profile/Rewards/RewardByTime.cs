using Ironvale.Engine.Services;

namespace Ironvale.Profile;

/// <summary>
/// Fills the way to the next free box, every half minute, also for the time the game was closed. It rests while one waits.
/// </summary>
public static class RewardByTime
{
    private const int k_Period = 30_000;

    static RewardByTime() => GameLoop.Resetting += static () => OnRewardByTime = null;

    /// <summary>Each time, with what is left until the next box.</summary>
    public static event Action<TimeSpan>? OnRewardByTime;

    /// <summary>Whether a box waits to be taken or opened.</summary>
    public static bool RewardInPause =>
        PlayerDataManager.Instance is not { } data || data.GetCountBox(MaterialEnum.all) > 0 || data.DailyRewardPercent >= 100;

    public static void Init() => TimeEventManager.addListener(GameConsts.k_EVENT_CALC_REWARD_TIME, onListerEvent);

    /// <summary>Called again when a box was opened.</summary>
    public static void ScheduleEvent()
    {
        if (!RewardInPause && !TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME, k_Period);
    }

    public static TimeSpan GetTimeRemaining() =>
        TimeSpan.FromSeconds(
            (1 - (PlayerDataManager.Instance?.DailyRewardPercent ?? 0) / 100) * KvRemoteSettings.DayTimeToReward);

    /// <summary>A video was offered for the box that is due; watched to its end, it hands the box out.</summary>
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
