using Ironvale.Engine.Services;
using Ironvale.Players;

namespace Ironvale.Services;

/// <summary>
/// Sends events to the cloud backend, which accepts only texts as values. Events from before the backend is ready are sent later.
/// </summary>
public static partial class AnalyticsManager
{
    private static void SendToApp(string eventName, (string Key, object? Value)[] eventData) => WhenCloudStands(() =>
        AnalyticsSink.App.Send(
            eventName, eventData.Select(entry => KeyValuePair.Create(entry.Key, (object?)TextOf(entry.Value)))));

    /// <summary>Calls the action when the cloud backend is ready, or never if there is none.</summary>
    private static void WhenCloudStands(Action send)
    {
        if (CloudBackend.State == CloudState.Ready)
            send();
        else if (CloudBackend.State == CloudState.Starting)
            KvQueueRunner.RunCoroutine(WaitForCloud(send));
    }

    private static IEnumerator<Wait?> WaitForCloud(Action send)
    {
        while (CloudBackend.State == CloudState.Starting)
            yield return null;
        if (CloudBackend.State == CloudState.Ready)
            send();
    }

    private static string TextOf(object? value) => value?.ToString() ?? "";
}
