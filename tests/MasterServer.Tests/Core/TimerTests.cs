/*
 * Tests what depends on the passing of frames: the tick of SvTimer, its waits for conditions and
 * the objects that SvUpdateRunner updates. Calls are collected in a list or counted, and GameLoop
 * moves the time, so no test waits in real time.
 */
namespace Ironvale.MasterServer.Tests.Core;

public class TimerTests : World
{
    private readonly List<string> calls = [];

    [Fact]
    public void The_tick_counts_whole_seconds_of_game_time_and_survives_a_failing_listener()
    {
        SvTimer.Instance.OnTick += _ => throw new InvalidOperationException("on purpose");
        SvTimer.Instance.OnTick += tick => calls.Add(tick.ToString());
        // A little over 3 seconds, so that the third tick is surely included.
        GameLoop.StepFor(3.01);
        // Game time stands still at scale 0, so the next 5 seconds bring no tick.
        Clock.TimeScale = 0;
        GameLoop.StepFor(5);
        Assert.Equal(["1", "2", "3"], calls);
        Assert.Equal(3, SvTimer.CurrentTick);
    }

    [Fact]
    public void Waits_for_conditions_tell_whether_they_were_met_in_time()
    {
        var isOpen = false;
        SvTimer.WaitUntil(() => true, done => calls.Add($"at once {done}"), 1);
        // A limit of 0 ends at once as not met, and the exception of the condition does not reach
        // the caller.
        SvTimer.WaitWhile(() => throw new InvalidOperationException(), done => calls.Add($"no time {done}"), 0);
        SvTimer.WaitUntil(() => isOpen, done => calls.Add($"met {done}"), 1);
        SvTimer.WaitWhile(() => true, done => calls.Add($"late {done}"), 0.5f);
        Assert.Equal(["at once True", "no time False"], calls);
        GameLoop.StepFor(0.6);
        isOpen = true;
        GameLoop.Step();
        Assert.Equal(["at once True", "no time False", "late False", "met True"], calls);
    }

    [Fact]
    public void An_updatable_runs_once_per_frame_until_it_leaves_whatever_the_others_do()
    {
        var leaves = new Updatable();
        leaves.Work = () => SvUpdateRunner.Remove(leaves);
        var restarts = new Updatable();
        // Leaving and joining again during its own run must not give it a second run in the same
        // frame.
        restarts.Work = () =>
        {
            SvUpdateRunner.Remove(restarts);
            SvUpdateRunner.Add(restarts);
        };
        var stays = new Updatable();
        foreach (var updatable in new[]
        {
            leaves,
            restarts,
            new Updatable { Work = () => throw new InvalidOperationException() },
            stays,
            stays,
        })
            SvUpdateRunner.Add(updatable);
        for (var i = 0; i < 3; i++)
            GameLoop.Step();
        // The one that was added twice still ran once per frame, and the one that throws stopped
        // nobody after it.
        Assert.Equal((1, 3, 3), (leaves.Count, restarts.Count, stays.Count));
    }

    private sealed class Updatable : IUpdatable
    {
        public int Count { get; private set; }

        public Action? Work { get; set; }

        public void Update()
        {
            Count++;
            Work?.Invoke();
        }
    }
}
