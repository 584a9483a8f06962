namespace Ironvale.MasterServer.Core.Events;

/// <summary>
/// Named events within this process. Handlers are called before <see cref="Fire(string)"/> returns, in the order in which
/// they subscribed.
/// </summary>
public sealed partial class EventsChannel(string name, bool catchExceptions)
{
    private readonly Dictionary<string, List<EventHandler>> _handlers = [];
    private int _nextEventId;

    /// <summary>
    /// Handles an event. The arguments are the values with which it was fired. If it was fired with a promise, the promise comes
    /// first.
    /// </summary>
    public delegate void EventHandler(object? first, object? second);

    public string Name { get; } = name;

    /// <summary>Fires an event. Returns false if it has no handlers.</summary>
    public bool Fire(string eventName) => Call(eventName, null, null);

    public bool Fire(string eventName, object? value) => Call(eventName, value, null);

    public bool Fire(string eventName, object? first, object? second) => Call(eventName, first, second);

    /// <summary>Fires an event with a promise. The handler that has the result sets it in the promise.</summary>
    public Promise FireWithPromise(string eventName) => FireWithPromise(eventName, null);

    public Promise FireWithPromise(string eventName, object? value)
    {
        var promise = new Promise(_nextEventId++);
        Call(eventName, promise, value);
        return promise;
    }

    /// <summary>Subscribes until any scene is unloaded.</summary>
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

    /// <summary>
    /// Subscribes until <see cref="Unsubscribe"/> is called. A handler that subscribes twice is called twice.
    /// </summary>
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
        // Handlers may subscribe and unsubscribe while they are called, so the loop runs over a copy.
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
