/*
 * Checks the three timers of the economy: repair of vehicles, boosters, and the free box. The
 * constructor initializes and schedules them on top of the game that the base class has started.
 * Some tests let the game loop run and watch the events fall due, while others use Post to report
 * a span of time at once, which can stand for hours away from the game.
 */
using Ironvale.Engine.Services;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class TimedEconomyTests : ProfileTest
{
    public TimedEconomyTests()
    {
        Durability.Init();
        ConsumableCalc.Init();
        RewardByTime.Init();
        Durability.ScheduleEvent();
        ConsumableCalc.ScheduleEvent();
        RewardByTime.ScheduleEvent();
    }

    [Theory]
    [InlineData(GameConsts.k_EVENT_CALC_DURABILIT)]
    [InlineData(GameConsts.k_EVENT_CONSUMABLE_ITEM)]
    [InlineData(GameConsts.k_EVENT_CALC_REWARD_TIME)]
    public void Time_counts_from_the_start_of_the_program(string name)
    {
        var heard = 0;
        TimeEventManager.addListener(name, _ => heard++);
        GameLoop.StepFor(95);
        // With 30 seconds between events, at most three fit into 95 seconds, at 30, 60 and 90. Two
        // remain if the first comes only after a minute.
        Assert.InRange(heard, 2, 3);
    }

    [Fact]
    public void Worn_vehicles_recover_within_an_hour()
    {
        Own(Car);
        Data.decDurabilitySelectTank(Car, "", 75);
        // A full repair takes an hour, so the missing 75 percent take 45 minutes.
        Assert.Equal(TimeSpan.FromMinutes(45), Durability.GetTimeRemaining(Car));
        Post(GameConsts.k_EVENT_CALC_DURABILIT, 30_000);
        // Half a minute restores 100 / 120 = 0.833 percent on top of the remaining 25.
        Assert.Equal(25.833f, Data.SelectedDurabilit(Car), 0.001f);
        Post(GameConsts.k_EVENT_CALC_DURABILIT, 3_600_000);
        // An hour would add another 100, so the value has to stop at the maximum.
        Assert.Equal(100, Data.SelectedDurabilit(Car));
        Assert.True(TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_DURABILIT));
    }

    [Fact]
    public void Boosters_run_out_together()
    {
        Player.buffers = [new() { ID = "a", timeLeft = 0.3f }, new() { ID = "b", timeLeft = 0.6f }];
        var told = 0;
        // A change that isn't from the timer adds 100, so a total of 1 means exactly one notice,
        // and from the timer.
        Data.onBufferChange += byTimer => told += byTimer ? 1 : 100;
        Post(GameConsts.k_EVENT_CONSUMABLE_ITEM, 30_000);
        Assert.Equal(("b", 1), (Player.buffers.Single().ID, told));
        // Time left is in minutes: 30 seconds take 0.5 from 0.6 and use up the 0.3 of the other.
        Assert.Equal(0.1f, Player.buffers[0].timeLeft, 0.001f);
        Assert.True(TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CONSUMABLE_ITEM));
    }

    [Fact]
    public void A_booster_is_not_charged_for_the_time_before_its_start()
    {
        var booster = (ConsumableItem)UpgradeLibrary.ConsumableList.familyList[0].m_itemList[0];
        Data.AddConsumableItems(booster, "test", pAutoSave: false);
        Player.buffers = [new() { ID = "earlier", timeLeft = 5 }];
        // Without a time server, the timers wait for a minute.
        GameLoop.StepFor(59);
        Assert.Equal(5, Player.buffers[0].timeLeft);
        Data.addInBuffer(booster);
        GameLoop.StepFor(35);
        // The event at about 90 seconds charges this booster for the 31 seconds since its start,
        // about 0.52 minutes. The earlier one pays for the full 90 seconds, or 1.5 minutes.
        Assert.InRange(booster.timeLife - Data.GetBufferInUse(booster.itemName).timeLeft, 0.5f, 0.6f);
        Assert.InRange(5 - Data.GetBufferInUse("earlier").timeLeft, 1.45f, 1.6f);
    }

    [Fact]
    public void The_free_box_fills_up_while_the_game_is_closed_and_waits_for_its_player()
    {
        var left = TimeSpan.Zero;
        RewardByTime.OnRewardByTime += time => left = time;
        Post(GameConsts.k_EVENT_CALC_REWARD_TIME, 10_800_000);
        // Three hours have passed and three are left, so the box takes six to fill.
        Assert.Equal(TimeSpan.FromHours(3), left);
        Assert.True(TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME));

        TimeEventManager.RemoveScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME);
        var told = 0;
        TimeEventManager.addListener(GameConsts.k_EVENT_REWARD_CHANGE, _ => told++);
        Post(GameConsts.k_EVENT_CALC_REWARD_TIME, 36_000_000);
        // A full box waits for its player, so this call must not schedule anything.
        RewardByTime.ScheduleEvent();
        Assert.Equal((1, 100f, true), (told, Data.DailyRewardPercent, RewardByTime.RewardInPause));
        Assert.False(TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_REWARD_TIME));

        // A skipped ad gives no box and leaves the offer open for the next attempt.
        RewardByTime.OfferBoxGifit("ads", AdResult.Skipped, "");
        Assert.Equal(0, Data.GetCountBox(MaterialEnum.all));
        RewardByTime.OfferBoxGifit("ads", AdResult.Finished, "");
        Assert.Equal((1, 0f, true), (Data.GetCountBox(MaterialEnum.all), Data.DailyRewardPercent, RewardByTime.RewardInPause));
    }

    /// <summary>Posts an event as if it fell due now, and takes it off the schedule.</summary>
    private static void Post(string name, double milliseconds)
    {
        // The old schedule goes first, so one that exists afterwards was made in response to the
        // notification.
        TimeEventManager.RemoveScheduleEvent(name);
        TimeEventManager.PostNotification(name, milliseconds);
    }
}
