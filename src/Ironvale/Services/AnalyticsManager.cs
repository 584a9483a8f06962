using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>Takes notes of what happens in the game, for those who improve it.</summary>
public static class AnalyticsManager
{
    public static void AnalyticsLog(string logType, string message)
    {
        Log.Info($"{logType}:{message}");
        AnalyticsSink.Engine.Send("log", [new("logType", logType), new("logMsg", message)]);
    }
}
