namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>A routine whose exception is caught and kept for whoever waits for it.</summary>
public sealed class SafeCoroutine<T>
{
    internal SafeCoroutine(Component owner, IEnumerator<object?> routine) => WaitCoroutine = owner.StartRoutine(Steps(routine));

    /// <summary>What the routine threw, or null.</summary>
    public Exception? Exception { get; private set; }

    /// <summary>The first value of this type that the routine yielded, which also ended it.</summary>
    public T? Value { get; private set; }

    /// <summary>Yield it to wait for the end.</summary>
    public Routine WaitCoroutine { get; }

    private IEnumerator<Wait?> Steps(IEnumerator<object?> routine)
    {
        while (Advance(routine))
        {
            if (routine.Current is { } current && current.GetType() == typeof(T))
            {
                Value = (T)current;
                yield break;
            }
            yield return routine.Current as Wait;
        }
    }

    private bool Advance(IEnumerator<object?> routine)
    {
        try
        {
            return routine.MoveNext();
        }
        catch (Exception e)
        {
            Exception = e;
            return false;
        }
    }
}

public static class SafeCoroutine
{
    private static CoroutineRunner? runner;
    private static CoroutineRunner? permanentRunner;

    /// <summary>Runs routines that belong to no object, until the scene ends.</summary>
    public static Component Runner
    {
        get
        {
            if (!runner.IsAlive())
                runner = new SceneObject("Coroutine runner").Add<CoroutineRunner>();
            return runner;
        }
    }

    /// <summary>The same until the program ends.</summary>
    public static Component PermanentRunner
    {
        get
        {
            if (!permanentRunner.IsAlive())
                permanentRunner = Survivor.Make<CoroutineRunner>("Permanent Coroutine runner");
            return permanentRunner;
        }
    }

    /// <summary>Calls back at the end, with the exception or null.</summary>
    public static void WaitAndCatchException(IEnumerator<object?> routine, Action<Exception?> callback, bool permanent = false)
    {
        var owner = permanent ? PermanentRunner : Runner;
        owner.StartRoutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            var safe = owner.StartSafeCoroutine(routine);
            yield return safe.WaitCoroutine;
            callback(safe.Exception);
        }
    }

    private sealed class CoroutineRunner : Component;
}
