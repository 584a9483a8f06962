namespace Ironvale.Foundation;

public sealed partial class KvQueueRunner
{
    /// <summary>Starts a routine in the next frame. It goes on when scenes and panels change. Any thread may call this.</summary>
    public static void RunCoroutine(IEnumerator<Wait?> routine)
    {
        if (s_instance is { } runner)
            GameLoop.Post(() => runner.StartRoutine(routine));
    }

    /// <summary>Starts a routine and returns its handle. A call from another thread waits for the next frame.</summary>
    public static Routine? RunCoroutineWaitResult(IEnumerator<Wait?> routine) =>
        s_instance is { } runner ? RunFuncOnGameThread(() => runner.StartRoutine(routine)) : null;

    /// <summary>Stops the routine in the next frame. Any thread may call this.</summary>
    public static void StopCoroutineOnGameTrread(Routine handle)
    {
        if (s_instance is not null)
            GameLoop.Post(handle.Stop);
    }

    /// <summary>
    /// Runs an action once, on the main thread, after the given seconds of game time. With a negative number, it runs immediately
    /// if the main thread calls this. Any thread may call this.
    /// </summary>
    public static void ExecuteAfterTime(float seconds, Action action)
    {
        if (isMainThread)
            s_instance?.StartRoutine(WaitAndRun(seconds, action));
        else
            RunCoroutine(WaitAndRun(seconds, action));
    }

    private static IEnumerator<Wait?> WaitAndRun(float seconds, Action action)
    {
        if (seconds >= 0)
            yield return Wait.Seconds(seconds);
        action();
    }
}
