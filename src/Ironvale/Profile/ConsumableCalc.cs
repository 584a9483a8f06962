/*
 * A timer event drives the countdown: its handler takes the reported time off each booster in use,
 * then schedules the next event. Init adds the handler, and ScheduleEvent starts the chain.
 */
namespace Ironvale.Profile;

/// <summary>
/// Reduces the time that the current player's active boosters have left, every half minute. The time while the game is closed
/// counts too.
/// </summary>
public static class ConsumableCalc
{
    private const int k_Period = 30_000;

    public static void Init() => TimeEventManager.addListener(GameConsts.k_EVENT_CONSUMABLE_ITEM, CalcConsumable);

    public static void ScheduleEvent()
    {
        // An event that is already scheduled stays, so repeated calls don't start a second chain.
        if (!TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CONSUMABLE_ITEM))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CONSUMABLE_ITEM, k_Period);
    }

    private static void CalcConsumable(object? payload)
    {
        try
        {
            // Converts milliseconds to minutes: 30,000 become 0.5. A null payload counts as 0.
            DecConsumable((float)(Convert.ToDouble(payload) * 0.001 / 60));
        }
        finally
        {
            // Runs even after an exception, because otherwise the chain would end.
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CONSUMABLE_ITEM, k_Period);
        }
    }

    private static void DecConsumable(float minutes)
    {
        if (PlayerDataManager.Instance is not { } data)
            return;
        var active = data.GetBuffersInUse();
        // Goes backwards so that a removal doesn't shift entries still to be visited.
        for (var i = active.Count - 1; i >= 0; i--)
        {
            var left = active[i].timeLeft - minutes;
            if (left > 0)
                active[i] = active[i] with { timeLeft = left };
            else
                data.RemoveBuffer(active[i].ID);
        }
        data.onBufferChange?.Invoke(true);
    }
}
