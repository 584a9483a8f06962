namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Starts routines whose exceptions somebody wants to know.</summary>
public static class CorvelExt
{
    public static SafeCoroutine<string> StartSafeCoroutine(this Component component, IEnumerator<object?> routine) =>
        new(component, routine);

    /// <summary>The routine may end by yielding a value of type <typeparamref name="T"/>.</summary>
    public static SafeCoroutine<T> StartSafeCoroutine<T>(this Component component, IEnumerator<object?> routine) =>
        new(component, routine);

    /// <summary>Passes the routine's exception on to the routine that waits.</summary>
    public static IEnumerator<Wait?> WaitOrException(this Component component, IEnumerator<object?> routine)
    {
        var safe = component.StartSafeCoroutine(routine);
        yield return safe.WaitCoroutine;
        if (safe.Exception is not null)
            throw safe.Exception;
    }
}
