namespace Ironvale.Foundation;

/// <summary>
/// Routines that wait; some of them then call an action. The caller starts them on a component or with
/// <see cref="KvQueueRunner"/>.
/// </summary>
public static class CoroutineUtil
{
    public static IEnumerator<Wait?> CoExecuteAction(Wait? wait, Action action)
    {
        yield return wait;
        action();
    }

    /// <summary>Runs another routine to its end, then calls the action.</summary>
    public static IEnumerator<Wait?> CoExecuteAction(IEnumerator<Wait?> routine, Action action)
    {
        while (routine.MoveNext())
            yield return routine.Current;
        action();
    }

    /// <summary>Waits in real time, which also passes while the game is paused.</summary>
    public static IEnumerator<Wait?> WaitForRealSeconds(float seconds)
    {
        var since = Clock.RealTime;
        while (Clock.RealTime < since + seconds)
            yield return null;
    }
}
