using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>
/// Takes notes of what happens in the game, for those who improve it. Any thread may call it, and no call fails. What the game
/// reports of its own goes to both sinks; steps that every game knows, such as levels and purchases, go to the engine's.
/// </summary>
public static partial class AnalyticsManager
{
    public static void LogCustomEvent(string eventName, params (string Key, object? Value)[] eventData)
    {
        SendToApp(eventName, eventData);
        SendToEngine(eventName, eventData);
    }

    /// <summary>An empty label and a value of 0 are left out.</summary>
    public static void AnalyticsLogEvent(string eventCategory, string eventAction, string eventLabel = "", long value = 0)
    {
        var data = new List<(string, object?)> { ("eventAction", eventAction) };
        if (eventLabel.Length > 0)
            data.Add(("eventLabel", eventLabel));
        if (value != 0)
            data.Add(("value", value));
        LogCustomEvent(eventCategory, [.. data]);
    }

    /// <summary>Also writes the message to the log.</summary>
    public static void AnalyticsLog(string logType, string message) => AnalyticsLog(logType, ("logMsg", message));

    /// <summary>
    /// The same with more to tell. In the log the first value stands alone and the others follow with their names.
    /// </summary>
    public static void AnalyticsLog(string logType, params (string Key, object? Value)[] eventData)
    {
        var more = eventData.Skip(1).Select(static entry => $"[{entry.Key}, {entry.Value}]");
        Log.Info($"{logType}:{eventData.FirstOrDefault().Value}{string.Concat(more)}");
        LogCustomEvent("log", [("logType", logType), .. eventData]);
    }

    public static void AnalyticsLogException(string description, bool isFatal) =>
        LogCustomEvent("Excepton", ("logMsg", description), ("IsFatal", isFatal));

    private static void SendToEngine(string eventName, params (string Key, object? Value)[] eventData) =>
        AnalyticsSink.Engine.Send(eventName, eventData.Select(entry => KeyValuePair.Create(entry.Key, entry.Value)));
}
