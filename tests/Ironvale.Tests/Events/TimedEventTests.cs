/*
 * Runs the timers of the event bus through waits, restarts and answers of a time server, and
 * records what is posted and with which payload. The constructor starts a program, Synchronise
 * plays the time server, and Restart carries the saved profile into a fresh world. Waits are
 * scheduled in milliseconds while the loop is stepped in seconds, and the payload of a fired timer
 * is the time that passed since it was scheduled. A timer is measured either by the server's clock
 * or by the device's tick, depending on what was known when it was scheduled.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Tests.Events;

public class TimedEventTests : GameTest
{
    private static readonly DateTime Start = new(2030, 1, 1, 12, 0, 0);
    /// <summary>
    /// Restart does not clear this list, so it holds what fired before and after a restart
    /// together.
    /// </summary>
    private readonly List<(string Event, double Payload)> heard = [];

    public TimedEventTests() => StartProgram();

    [Fact]
    public void A_timer_that_fell_due_while_the_program_was_closed_fires_once_with_the_time_that_passed()
    {
        Synchronise(Start);
        TimeEventManager.ScheduleEvent("EVT.CLC.DURABILIT", 30000);
        GameLoop.StepFor(10);
        Restart();
        GameLoop.StepFor(5);
        Assert.Empty(heard); // the timer waits for the time server
        // The server's clock has moved by 600 seconds since the timer was scheduled, though the
        // loop ran for only 15. The payload follows the server. The further minute of steps shows
        // that the timer does not fire again.
        Synchronise(Start.AddMinutes(10));
        GameLoop.Step();
        GameLoop.StepFor(60);
        var (name, passed) = Assert.Single(heard);
        Assert.Equal("EVT.CLC.DURABILIT", name);
        Assert.InRange(passed, 600_000, 600_100);
        Assert.True(TimeEventManager.isInit);
    }

    [Fact]
    public void A_timer_that_started_without_a_time_server_counts_the_devices_tick_for_its_whole_life()
    {
        GameLoop.StepFor(61); // timers wait at most a minute for the time server
        TimeEventManager.ScheduleEvent("EVT.CLC.REWARD_TIME", 30000);
        GameLoop.StepFor(20);
        // A jump of a year would make the timer due at once if it changed over to the server's
        // clock. It has run for 20 seconds here, is still silent at 29 and fires by 33.
        Synchronise(Start.AddYears(1));
        GameLoop.StepFor(9);
        Assert.Empty(heard);
        GameLoop.StepFor(4);
        Assert.InRange(Assert.Single(heard).Payload, 30_000, 33_000);
    }

    [Fact]
    public void A_restarted_device_starts_the_count_anew()
    {
        GameLoop.StepFor(100);
        TimeEventManager.ScheduleEvent("EVT.CLC.REWARD_TIME", 30000);
        Restart(); // the device's uptime starts again from the value that it had when this test began
        GameLoop.StepFor(62);
        // The old tick lay about 100 seconds further on and would be in the future now, so the
        // count begins with the new start. The minute of waiting for the time server already
        // exceeds the 30 seconds, and the timer fires as soon as that minute ends.
        Assert.InRange(Assert.Single(heard).Payload, 60_000, 61_500);
    }

    [Fact]
    public void An_event_for_the_next_start_waits_for_it_and_an_event_for_never_stays()
    {
        // A time of -1 means the next start of the program and 0 means never. The first comes back
        // with -1 as its payload.
        TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", -1);
        TimeEventManager.ScheduleEvent("EVT.ADS.REPLAY.OFFER", 0);
        GameLoop.StepFor(70);
        Assert.Empty(heard);
        Restart();
        Assert.Equal(("EVT.ADS.OFFER", -1), Assert.Single(heard));
        Assert.False(TimeEventManager.ExistsScheduleEvent("EVT.ADS.OFFER"));
        GameLoop.StepFor(70);
        Assert.Single(heard);
        Assert.True(TimeEventManager.ExistsScheduleEvent("EVT.ADS.REPLAY.OFFER"));
    }

    [Fact]
    public void Scheduling_an_event_again_starts_its_wait_anew_and_an_event_can_be_posted_early()
    {
        Synchronise(Start);
        TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", 5000);
        TimeEventManager.ScheduleEvent("EVT.CLC.DURABILIT", 9000);
        GameLoop.StepFor(4);
        TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", 8000);
        GameLoop.StepFor(2);
        // Six seconds have passed, more than the first wait of 5, yet the event is still pending
        // because its second scheduling replaced the first. It also keeps its place in the list.
        Assert.Equal(
            ["EVT.ADS.OFFER", "EVT.CLC.DURABILIT"], PlayerDataManager.Instance!.GetPersistentEvents().Select(e => e.Event));
        TimeEventManager.PostScheduleNotification("EVT.ADS.OFFER");
        // The first early post removed the timer, so this one does nothing. The payload counts the
        // 2 seconds since the second scheduling.
        TimeEventManager.PostScheduleNotification("EVT.ADS.OFFER");
        Assert.InRange(Assert.Single(heard).Payload, 1990, 2010);
    }

    [Fact]
    public void A_listener_that_removes_other_events_stops_no_timer()
    {
        Synchronise(Start);
        foreach (var name in (string[])["EVT.A", "EVT.B", "EVT.C", "EVT.CLC.DURABILIT"])
            TimeEventManager.ScheduleEvent(name, 1000);
        // The four timers fall due together, so this listener changes the list of timers while the
        // bus is at work on it. The timer added here must fire as well.
        TimeEventManager.addListener("EVT.CLC.DURABILIT", _ =>
        {
            foreach (var name in (string[])["EVT.A", "EVT.B", "EVT.C"])
                TimeEventManager.RemoveScheduleEvent(name);
            TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", 1000);
        });
        GameLoop.StepFor(9);
        Assert.Equal(["EVT.CLC.DURABILIT", "EVT.ADS.OFFER"], heard.Select(h => h.Event));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Timers_are_saved_after_ten_minutes_without_another_save()
    {
        // This wait lasts over 24 days, so the event cannot fire and cause a change during the
        // test.
        TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", int.MaxValue);
        StepTo(599);
        Assert.Equal(0, PlayerDataManager.Instance!.lastSave);
        StepTo(1300); // there is no second save, since nothing has changed
        Assert.InRange(PlayerDataManager.Instance.lastSave, 600, 604);

        static void StepTo(double time)
        {
            while (Clock.GameTime < time)
                GameLoop.Step(0.25);
        }
    }

    [Fact]
    public void The_saved_form_of_timers_has_these_names_in_this_order()
    {
        TimeEventManager.ScheduleEvent("EVT.ADS.OFFER", 2000);
        var saved = ProfileFormat.Write(PlayerDataManager.Instance!.m_Data);
        // Without an answer from the server, the timer is stored with the date 1900. ToFileTime
        // reads the date as local time, so the number depends on the time zone of the machine and
        // is computed here.
        var date = new DateTime(1900, 1, 1).ToFileTime();
        Assert.EndsWith(
            $$""","PersistentEvents":[{"Event":"EVT.ADS.OFFER","timeToExecute":2000,"FloatRemoteDate":{{date}},"tickCount":1000016}]}""",
            saved);
    }

    private static void Synchronise(DateTime now)
    {
        // NTP counts seconds from 1900 in 32 bits, which run out in 2036, so the dates of these
        // tests must lie before that.
        var seconds = (uint)(now - new DateTime(1900, 1, 1)).TotalSeconds;
        var answer = new NTPClient("time.example.org");
        // These bits say version 3 and mode 4, an answer from a server. The next byte is the
        // stratum, and the time of sending starts at byte 40 with its high byte first.
        answer.NTPData[0] = 0x1C;
        answer.NTPData[1] = 2;
        System.Buffers.Binary.BinaryPrimitives.WriteUInt32BigEndian(answer.NTPData.AsSpan(40), seconds);
        RemoteTime.Accept(answer);
    }

    private void Restart()
    {
        // The profile must be written before the new world begins, because the player data belongs
        // to the old one.
        var saved = ProfileFormat.Write(PlayerDataManager.Instance!.m_Data);
        GameWorld.Begin(seed: 1, date: Start);
        StartProgram(saved);
    }

    private void StartProgram(string? saved = null)
    {
        // The bus comes first, since listeners cannot be added without it. They in turn must be
        // there before the step at the end, in which events that waited for the next start are
        // posted.
        new SceneObject("bus").Add<TimeEventManager>();
        GameCatalogue.Place(new SceneObject("catalogue"));
        new SceneObject("player data").Add(new PlayerDataManager
        {
            m_Data = saved is null ? new DataStore() : ProfileFormat.Read<DataStore>(saved),
        });
        foreach (var name in (string[])["EVT.CLC.DURABILIT", "EVT.CLC.REWARD_TIME", "EVT.ADS.OFFER", "EVT.ADS.REPLAY.OFFER"])
            TimeEventManager.addListener(name, passed => heard.Add((name, Convert.ToDouble(passed))));
        GameLoop.Step();
    }
}
