namespace Ironvale.Foundation;

/// <summary>Routines that wait and then do one thing. The caller starts them, on a component or on the dispatcher.</summary>
public static class CoroutineUtil
{
    public static IEnumerator<Wait?> CoExecuteAction(Wait? wait, Action action)
    {
        yield return wait;
        action();
    }

    /// <summary>Does it when the other routine has ended.</summary>
    public static IEnumerator<Wait?> CoExecuteAction(IEnumerator<Wait?> routine, Action action)
    {
        while (routine.MoveNext())
            yield return routine.Current;
        action();
    }

    /// <summary>Goes on while the game stands still.</summary>
    public static IEnumerator<Wait?> WaitForRealSeconds(float seconds)
    {
        var since = Clock.RealTime;
        while (Clock.RealTime < since + seconds)
            yield return null;
    }
}
