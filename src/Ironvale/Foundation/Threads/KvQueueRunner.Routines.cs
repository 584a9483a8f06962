namespace Ironvale.Foundation;

public sealed partial class KvQueueRunner
{
    /// <summary>Starts a routine in a later frame; it outlives scenes and panels. Any thread may call it.</summary>
    public static void RunCoroutine(IEnumerator<Wait?> routine)
    {
        if (s_instance is { } runner)
            GameLoop.Post(() => runner.StartRoutine(routine));
    }

    /// <summary>Starts a routine and returns its handle, from another thread after a wait for the next frame.</summary>
    public static Routine? RunCoroutineWaitResult(IEnumerator<Wait?> routine) =>
        s_instance is { } runner ? RunFuncOnGameThread(() => runner.StartRoutine(routine)) : null;

    /// <summary>Stops the routine in a later frame. Any thread may call it.</summary>
    public static void StopCoroutineOnGameTrread(Routine handle)
    {
        if (s_instance is not null)
            GameLoop.Post(handle.Stop);
    }

    /// <summary>
    /// Runs the action once, on the main thread, when more than so many seconds of game time have passed: with 0 in the
    /// next frame, with less at once. Any thread may call it.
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
