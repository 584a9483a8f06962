namespace Ironvale.Events;

/// <summary>
/// Carries named events between parts of the program that don't know each other. Posting an event calls its listeners
/// immediately. Events can also be scheduled for later; those are saved with the player's data and survive a restart.
/// </summary>
public sealed partial class TimeEventManager : Singleton<TimeEventManager>
{
    private readonly Dictionary<string, Action<object?>?> m_eventListenerDictionary = [];

    /// <summary>
    /// Adds a listener. Listeners are called in the order in which they were added; one that was added twice is called twice.
    /// </summary>
    public static void addListener(string eventName, Action<object?> listener)
    {
        if (!InstanceExists)
        {
            Log.Error("TimeEventManager, Instance not initialized");
            return;
        }
        var listeners = Instance.m_eventListenerDictionary;
        listeners[eventName] = listeners.GetValueOrDefault(eventName) + listener;
    }

    /// <summary>Removes the listener's most recent entry.</summary>
    public static void RemoveListener(string eventName, Action<object?> listener)
    {
        if (InstanceExists && Instance.m_eventListenerDictionary.TryGetValue(eventName, out var listeners))
            Instance.m_eventListenerDictionary[eventName] = listeners - listener;
    }

    /// <summary>
    /// Calls the event's listeners. If one of them throws an exception, it is logged and the remaining listeners aren't called.
    /// The caller doesn't get the exception.
    /// </summary>
    public static void PostNotification(string eventName, object? payload = null)
    {
        if (!InstanceExists || !Instance.m_eventListenerDictionary.TryGetValue(eventName, out var listeners))
            return;
        try
        {
            listeners?.Invoke(payload);
        }
        catch (Exception e)
        {
            Log.Exception(e, eventName);
        }
    }
}
