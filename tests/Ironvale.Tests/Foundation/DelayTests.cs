/*
 * Covers delayed actions, the text for remaining time and the delay reported without a connection.
 * The first test gives the loop steps of half a second and stops game time, to tell waits in game
 * time from waits in real time.
 */
using Ironvale.Net;

namespace Ironvale.Tests.Foundation;

public class DelayTests : GameTest
{
    [Fact]
    public void An_action_follows_a_wait_or_a_whole_routine()
    {
        var log = new List<string>();
        KvQueueRunner.RunCoroutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(0), () => log.Add($"next frame {Clock.Frame}")));
        Clock.TimeScale = 0;
        KvQueueRunner.RunCoroutine(CoroutineUtil.CoExecuteAction(
            CoroutineUtil.WaitForRealSeconds(1), () => log.Add($"paused {Clock.Frame}")));
        GameLoop.Step(0.5);
        Assert.Empty(log);
        GameLoop.Step(0.5);
        GameLoop.Step(0.5);
        // The real second has passed by frame 3 although game time stands still. Even a wait of
        // zero seconds is held up until game time moves again.
        Assert.Equal(["paused 3"], log);
        Clock.TimeScale = 1;
        GameLoop.Step(0.5);
        Assert.Equal(["paused 3", "next frame 4"], log);
    }

    [Theory]
    [InlineData(65 * 60, "01:05")]
    [InlineData(26 * 3600, "26:00")]
    [InlineData(45 * 60 + 59, "00:45")]
    public void The_time_left_is_shown_in_hours_and_minutes(int seconds, string text) =>
        Assert.Equal(text, TimeSpan.FromSeconds(seconds).ToString2());

    [Fact]
    public void Without_a_connection_the_measured_delay_is_zero() => Assert.Equal(0, new ValueProviderRTT().Value);
}
