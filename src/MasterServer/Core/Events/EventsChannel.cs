namespace Ironvale.MasterServer.Core.Events;

/// <summary>Local events by name. Handlers run inside the call that fires, in the order they subscribed.</summary>
public sealed partial class EventsChannel(string name, bool catchExceptions)
{
    private readonly Dictionary<string, List<EventHandler>> _handlers = [];
    private int _nextEventId;

    /// <summary>What the two values are depends on how the event was fired.</summary>
    public delegate void EventHandler(object? first, object? second);

    public string Name { get; } = name;

    /// <summary>False when nobody listens.</summary>
    public bool Fire(string eventName) => Call(eventName, null, null);

    public bool Fire(string eventName, object? value) => Call(eventName, value, null);

    public bool Fire(string eventName, object? first, object? second) => Call(eventName, first, second);

    /// <summary>The handlers get the promise, and whoever has the result finishes it.</summary>
    public Promise FireWithPromise(string eventName) => FireWithPromise(eventName, null);

    public Promise FireWithPromise(string eventName, object? value)
    {
        var promise = new Promise(_nextEventId++);
        Call(eventName, promise, value);
        return promise;
    }

    /// <summary>Until the next time a scene is unloaded.</summary>
    public void Subscribe(string eventName, EventHandler handler)
    {
        SubscribeManual(eventName, handler);
        Scenes.Unloaded += Forget;

        void Forget(string scene)
        {
            Scenes.Unloaded -= Forget;
            Unsubscribe(eventName, handler);
        }
    }

    /// <summary>Until <see cref="Unsubscribe"/>. One that subscribes twice is called twice.</summary>
    public void SubscribeManual(string eventName, EventHandler handler)
    {
        if (!_handlers.TryGetValue(eventName, out var handlers))
        {
            handlers = [];
            _handlers.Add(eventName, handlers);
        }
        handlers.Add(handler);
    }

    public void Unsubscribe(string eventName, EventHandler handler) => _handlers.GetValueOrDefault(eventName)?.Remove(handler);

    public void Destroy() => _handlers.Clear();

    private bool Call(string eventName, object? first, object? second)
    {
        if (!_handlers.TryGetValue(eventName, out var handlers) || handlers.Count == 0)
            return false;
        // Handlers may subscribe and unsubscribe while they run.
        foreach (var handler in handlers.ToArray())
        {
            if (catchExceptions)
                Guard.Call((handler, first, second), static call => call.handler(call.first, call.second));
            else
                handler(first, second);
        }
        return true;
    }
}
