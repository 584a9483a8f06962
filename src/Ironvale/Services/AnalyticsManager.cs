using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>
/// Records what happens in the game, for its developers. Any thread may call these methods, and none of them throws. The game's
/// own events go to the cloud backend and to the engine's statistics; events that most games have, such as levels and purchases,
/// go only to the statistics.
/// </summary>
public static partial class AnalyticsManager
{
    public static void LogCustomEvent(string eventName, params (string Key, object? Value)[] eventData)
    {
        SendToApp(eventName, eventData);
        SendToEngine(eventName, eventData);
    }

    /// <summary>Records an event. An empty label and a value of 0 are left out.</summary>
    public static void AnalyticsLogEvent(string eventCategory, string eventAction, string eventLabel = "", long value = 0)
    {
        var data = new List<(string, object?)> { ("eventAction", eventAction) };
        if (eventLabel.Length > 0)
            data.Add(("eventLabel", eventLabel));
        if (value != 0)
            data.Add(("value", value));
        LogCustomEvent(eventCategory, [.. data]);
    }

    /// <summary>Records a message and writes it to the log.</summary>
    public static void AnalyticsLog(string logType, string message) => AnalyticsLog(logType, ("logMsg", message));

    /// <summary>
    /// Records a message with further details. The log shows the first value alone, then the others with their names.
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
