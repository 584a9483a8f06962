namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Starts routines whose exceptions the caller receives.</summary>
public static class CorvelExt
{
    public static SafeCoroutine<string> StartSafeCoroutine(this Component component, IEnumerator<object?> routine) =>
        new(component, routine);

    /// <summary>
    /// Starts a routine that can return a result by yielding a value of type <typeparamref name="T"/> as its last step.
    /// </summary>
    public static SafeCoroutine<T> StartSafeCoroutine<T>(this Component component, IEnumerator<object?> routine) =>
        new(component, routine);

    /// <summary>Runs a routine and throws its exception in the waiting routine.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static IEnumerator<Wait?> WaitOrException(this Component component, IEnumerator<object?> routine)
    {
        var safe = component.StartSafeCoroutine(routine);
        yield return safe.WaitCoroutine;
        if (safe.Exception is not null)
            throw safe.Exception;
    }
}
