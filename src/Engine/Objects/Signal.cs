namespace Ironvale.Engine.Objects;

/// <summary>
/// An event of a component. Bound listeners are called first, and copies of the component have them too. Added listeners belong
/// to one instance.
/// </summary>
public sealed class Signal : ICopiedWithOwner
{
    private BoundCall[] bound = [];
    [NotAuthored] private Action[]? added;

    /// <summary>
    /// Binds a static method, or one of a component or scene object. Methods of instances of other classes are refused, because
    /// such instances aren't copied with the component. That includes most lambdas.
    /// </summary>
    public void Bind(Action method) => bound = [.. bound, new BoundCall(BoundCall.Checked(method), null, false)];

    /// <summary>Binds a method with the argument that it gets.</summary>
    public void Bind<T>(Action<T> method, T argument) =>
        bound = [.. bound, new BoundCall(BoundCall.Checked(method), argument, true)];

    public void Add(Action listener) => added = [.. added ?? [], listener];

    public void Remove(Action listener)
    {
        var index = Array.IndexOf(added ?? [], listener);
        if (index >= 0)
            added = [.. added![..index], .. added[(index + 1)..]];
    }

    /// <summary>Removes the added listeners; the bound ones stay.</summary>
    public void Clear() => added = null;

    /// <summary>Calls all listeners. If one throws, the exception is logged and the next one is called.</summary>
    public void Raise()
    {
        var later = added;
        foreach (var call in bound)
            call.Invoke();
        foreach (var listener in later ?? [])
            Guard.Call(listener);
    }
}

/// <summary>A <see cref="Signal"/> with a value. It has only added listeners.</summary>
public sealed class Signal<T> : ICopiedWithOwner
{
    [NotAuthored] private Action<T>[]? added;

    public void Add(Action<T> listener) => added = [.. added ?? [], listener];

    public void Raise(T value)
    {
        foreach (var listener in added ?? [])
            Guard.Call((listener, value), static pair => pair.listener(pair.value));
    }
}

internal readonly record struct BoundCall(Delegate Method, object? Argument, bool HasArgument)
{
    public static Delegate Checked(Delegate method) =>
        method.Target is null or Component or SceneObject
            ? method
            : throw new ArgumentException(
                $"{method.Method.Name} belongs to no component: add it as a listener instead of binding it.");

    public void Invoke()
    {
        if (HasArgument)
            Guard.Call(this, static call => call.Method.DynamicInvoke(call.Argument));
        else
            Guard.Call((Action)Method);
    }
}
