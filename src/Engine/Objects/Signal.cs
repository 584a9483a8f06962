namespace Ironvale.Engine.Objects;

/// <summary>An event of a component.</summary>
public sealed class Signal
{
    private Action[] listeners = [];

    public void Add(Action listener) => listeners = [.. listeners, listener];

    public void Remove(Action listener)
    {
        var index = Array.IndexOf(listeners, listener);
        if (index >= 0)
            listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    public void Clear() => listeners = [];

    /// <summary>Calls all listeners. If one throws, the exception is logged and the next one is called.</summary>
    public void Raise()
    {
        foreach (var listener in listeners)
            Guard.Call(listener);
    }
}

/// <summary>A <see cref="Signal"/> with a value.</summary>
public sealed class Signal<T>
{
    private Action<T>[] listeners = [];

    public void Add(Action<T> listener) => listeners = [.. listeners, listener];

    public void Raise(T value)
    {
        foreach (var listener in listeners)
            Guard.Call((listener, value), static pair => pair.listener(pair.value));
    }
}
