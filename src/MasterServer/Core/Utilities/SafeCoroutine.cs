namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Runs a routine and keeps its exception for the code that waits for the routine.</summary>
public sealed class SafeCoroutine<T>
{
    internal SafeCoroutine(Component owner, IEnumerator<object?> routine) => WaitCoroutine = owner.StartRoutine(Steps(routine));

    /// <summary>The routine's exception, or null.</summary>
    public Exception? Exception { get; private set; }

    /// <summary>The routine's result: the first value of type <typeparamref name="T"/> that it yielded.</summary>
    public T? Value { get; private set; }

    /// <summary>Another routine can yield this value to wait until the routine has ended.</summary>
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

    /// <summary>A component for routines that belong to no other object. They end with the scene.</summary>
    public static Component Runner
    {
        get
        {
            if (!runner.IsAlive())
                runner = new SceneObject("Coroutine runner").Add<CoroutineRunner>();
            return runner;
        }
    }

    /// <summary>A component for routines that belong to no other object. They end with the program.</summary>
    public static Component PermanentRunner
    {
        get
        {
            if (!permanentRunner.IsAlive())
                permanentRunner = Survivor.Make<CoroutineRunner>("Permanent Coroutine runner");
            return permanentRunner;
        }
    }

    /// <summary>Runs a routine and calls back when it ends, with its exception or null.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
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
