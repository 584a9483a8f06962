namespace Ironvale.Events;

/// <summary>
/// Tells the program's parts about each other's events, by name. Whoever listens is called at once, inside the post.
/// It also keeps events that are posted later, and those survive a restart with the player's data.
/// </summary>
public sealed partial class TimeEventManager : Singleton<TimeEventManager>
{
    private readonly Dictionary<string, Action<object?>?> m_eventListenerDictionary = [];

    /// <summary>Listeners are called in the order they were added, as often as they were added.</summary>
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

    /// <summary>Takes out the listener's last entry.</summary>
    public static void RemoveListener(string eventName, Action<object?> listener)
    {
        if (InstanceExists && Instance.m_eventListenerDictionary.TryGetValue(eventName, out var listeners))
            Instance.m_eventListenerDictionary[eventName] = listeners - listener;
    }

    /// <summary>A listener that fails is logged, and those after it are not called. The caller never sees it.</summary>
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
