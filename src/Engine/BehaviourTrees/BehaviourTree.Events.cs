namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Named events, with which tasks notify other code. Listeners remain when <see cref="Asset"/> changes.</summary>
public sealed partial class BehaviourTree
{
    private readonly Dictionary<string, Delegate[]> listeners = [];

    /// <summary>Calls the listener for each event of that name, with or without a value.</summary>
    public void Listen(string eventName, Action listener) => Add(eventName, listener);

    /// <summary>Calls the listener when the event is raised with a value of this type.</summary>
    public void Listen<T>(string eventName, Action<T> listener) => Add(eventName, listener);

    public void Unlisten(string eventName, Delegate listener)
    {
        var added = listeners.GetValueOrDefault(eventName, []);
        if (Array.IndexOf(added, listener) is >= 0 and var index)
            listeners[eventName] = [.. added[..index], .. added[(index + 1)..]];
    }

    public void Raise(string eventName)
    {
        foreach (var listener in listeners.GetValueOrDefault(eventName, []))
        {
            if (listener is Action plain)
                Guard.Call(plain);
        }
    }

    public void Raise<T>(string eventName, T value)
    {
        foreach (var listener in listeners.GetValueOrDefault(eventName, []))
        {
            if (listener is Action<T> fitting)
                Guard.Call((fitting, value), static call => call.fitting(call.value));
            else if (listener is Action plain)
                Guard.Call(plain);
        }
    }

    private void Add(string eventName, Delegate listener) =>
        listeners[eventName] = [.. listeners.GetValueOrDefault(eventName, []), listener];
}
