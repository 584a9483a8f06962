/*
 * Exercises KvQueueRunner, which brings work, results, timers and routines to the main thread. The
 * test's own thread plays the main thread and GameLoop.Step runs one frame, so nothing that was
 * queued happens until a test steps. Tests with a worker thread must therefore wait in Finish,
 * which keeps stepping; blocking on the task would leave both threads waiting for each other. The
 * log list records what ran and in which order.
 */
namespace Ironvale.Tests.Foundation;

public class QueueRunnerTests : GameTest
{
    private readonly List<string> log = [];

    [Fact]
    public void Queued_work_runs_in_order_in_the_next_frame_and_survives_a_failure()
    {
        KvQueueRunner.RunOnGameThread(() => log.Add("a"));
        KvQueueRunner.RunOnGameThread(() => throw new InvalidOperationException("b fails"));
        KvQueueRunner.RunOnGameThread(() =>
        {
            log.Add("c");
            // Work that is queued while the queue is being run belongs to the next frame, so "d"
            // is missing after the first step.
            KvQueueRunner.RunOnGameThread(() => log.Add("d"));
        });
        Assert.Empty(log);
        GameLoop.Step();
        Assert.Equal(["a", "c"], log);
        Assert.Single(Complaints, line => line.Contains("b fails"));
        GameLoop.Step();
        Assert.Equal(["a", "c", "d"], log);
        Assert.Throws<ArgumentNullException>("action", () => KvQueueRunner.RunOnGameThread(null!));
    }

    [Fact]
    public void Another_thread_gets_the_main_threads_result_or_failure()
    {
        // On the main thread the function has to run at once: no frame is stepped here, so a
        // queued call would never return.
        Assert.Equal(7, KvQueueRunner.RunFuncOnGameThread(() => 7));
        var worker = Task.Run(() => KvQueueRunner.RunFuncOnGameThread(() => KvQueueRunner.isMainThread));
        Assert.True(Finish(worker));
        var failing = Task.Run(() => KvQueueRunner.RunFuncOnGameThread<int>(() => throw new FormatException("no number")));
        Assert.Throws<FormatException>(() => Finish(failing));
        // The failure belongs to the caller that waits for the result, so it isn't reported a
        // second time as a complaint.
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_thread_does_not_wait_for_a_dispatcher_that_has_stopped(bool alreadyWaiting)
    {
        // When the dispatcher is stopped before the worker starts, the event is set from the
        // beginning and the wait below passes at once.
        var started = new ManualResetEventSlim(!alreadyWaiting);
        if (!alreadyWaiting)
            Stop();
        var worker = Task.Run(() =>
        {
            // The signal comes just before the call, so Stop can fall shortly before or during the
            // wait. Both orders must end in a cancellation.
            started.Set();
            return KvQueueRunner.RunFuncOnGameThread(() => 1);
        });
        started.Wait();
        if (alreadyWaiting)
            Stop();
        Assert.ThrowsAny<OperationCanceledException>(() => Finish(worker));

        static void Stop() => Scenes.Find("/kv_QueueRunner")!.Active = false;
    }

    /// <summary>
    /// Frames last 0.1 seconds here. For 0.25 the times 0.1 and 0.2 are too early and 0.3 is the
    /// first beyond it, hence frame 3. Zero needs one frame to be exceeded, and a negative time
    /// runs at once, in frame 0.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0.25f, 3)]
    public void An_action_runs_when_more_than_its_seconds_have_passed(float seconds, int frames)
    {
        KvQueueRunner.ExecuteAfterTime(seconds, () => log.Add($"{Clock.Frame}"));
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1);
        Assert.Equal([$"{frames}"], log);
    }

    [Fact]
    public void The_clock_ticks_every_second_of_game_time_and_goes_on_after_a_failing_listener()
    {
        KvQueueRunner.OnTick += tick => log.Add($"first {tick}");
        KvQueueRunner.OnTick += tick =>
        {
            if (tick == 1)
                throw new InvalidOperationException("lobby is gone");
        };
        KvQueueRunner.OnTick += tick => log.Add($"last {tick}");
        // In 2.2 seconds the clock ticks at 1 and 2. The failure at tick 1 cuts off the listeners
        // after it, so "last 1" is missing, but tick 2 reaches them again.
        GameLoop.StepFor(2.2);
        Assert.Equal(["first 1", "first 2", "last 2"], log);
        Assert.Single(Complaints, line => line.Contains("lobby is gone"));
        Clock.TimeScale = 0;
        GameLoop.StepFor(3);
        Assert.Equal(2, KvQueueRunner.CurrentTick);
    }

    [Fact]
    public void Focus_and_pause_reach_each_listener_once()
    {
        Action<bool> listener = focused => log.Add($"{focused}");
        KvQueueRunner.AddFocusCallback(_ => throw new InvalidOperationException("no sound device"));
        KvQueueRunner.AddFocusCallback(listener);
        // Adding the same listener twice registers it once, which is why the second removal below
        // returns false.
        KvQueueRunner.AddFocusCallback(listener);
        GameLoop.ReportFocus(true);
        GameLoop.ReportPause(true);
        Assert.Equal(["True"], log);
        Assert.Matches("focus failed: .*no sound device", Assert.Single(Complaints));
        Assert.True(KvQueueRunner.RemoveFocusCallback(listener));
        Assert.False(KvQueueRunner.RemoveFocusCallback(listener));
    }

    [Fact]
    public void A_routine_of_another_thread_runs_on_the_main_thread_until_it_is_stopped()
    {
        var steps = 0;
        var worker = Task.Run(() => KvQueueRunner.RunCoroutineWaitResult(Count()));
        var routine = Finish(worker)!;
        GameLoop.Step();
        Assert.True(steps > 1);
        KvQueueRunner.StopCoroutineOnGameTrread(routine);
        // The count is read only after this frame, so that the stop has had a frame in which to
        // take effect.
        GameLoop.Step();
        var last = steps;
        GameLoop.Step();
        Assert.Equal(last, steps);

        IEnumerator<Wait?> Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    /// <summary>
    /// Steps the loop until the worker is done, for at most two minutes of real time, so that a
    /// hanging caller fails the test instead of blocking the run. The tiny step lets hardly any
    /// game time pass.
    /// </summary>
    private static T Finish<T>(Task<T> worker)
    {
        for (var limit = DateTime.UtcNow.AddMinutes(2); !worker.IsCompleted && DateTime.UtcNow < limit;)
            GameLoop.Step(0.001);
        Assert.True(worker.IsCompleted, "The caller still waits.");
        // Rethrows the worker's own exception rather than an AggregateException, which the exact
        // type in Assert.Throws depends on.
        return worker.GetAwaiter().GetResult();
    }
}
