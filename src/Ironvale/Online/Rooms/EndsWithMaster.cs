using Ironvale.MasterServer.Core;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Ends the process of a game server that loses its master server, at whatever stage, or doesn't reach it. The master forgets the game
/// server as soon as the connection is lost, so it wouldn't help to connect again.
/// </summary>
public sealed class EndsWithMaster : Component
{
    private const float k_timeToConnect = 15;

    protected override void OnFirstFrame()
    {
        Object.SurviveSceneLoads();
        Svm.Connection.AddConnectionListener(OnConnected);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_timeToConnect), static () =>
        {
            if (!Svm.Connection.IsConnected)
                GameLoop.Quit("this game server doesn't reach its master", 1);
        }));
    }

    protected override void OnDestroyed()
    {
        Svm.Connection.RemoveConnectionListener(OnConnected);
        Svm.Connection.Disconnected -= OnDisconnected;
    }

    private static void OnConnected() => Svm.Connection.Disconnected += OnDisconnected;

    private static void OnDisconnected() => GameLoop.Quit("Terminating game server, no connection to Master");
}
