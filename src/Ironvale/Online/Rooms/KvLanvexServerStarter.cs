using System.Globalization;
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.Match;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Starts the match's server in a game server's process, as soon as the process is registered with the master server.
/// </summary>
public sealed class KvLanvexServerStarter : Component
{
    // Another program, such as a game server of a second spawner on this machine, may use the assigned port.
    private const int k_PortsToTry = 100;

    public bool AutoStartSpawned { get; set; } = true;

    /// <summary>Registers this process with the master server, and sets up the requested match.</summary>
    /// <param name="spawnId">The id of the task for which the process was started.</param>
    /// <param name="spawnCode">The code that proves to the master server that this process was started for that task.</param>
    /// <param name="lobbyId">The lobby's id; -1 for a match without a lobby.</param>
    /// <param name="callback">Called to start the server.</param>
    public static void StartSpawned(int spawnId, string spawnCode, int lobbyId, Action callback) =>
        Svm.Server.Spawners.RegisterSpawnedProcess(spawnId, spawnCode, (task, error) =>
        {
            if (task is null)
            {
                var failure = $"Failed to register a spawned process: {error}";
                // On a player's device, which hosts the match, the program goes on.
                if (!KvSystemInfo.IsGameServer())
                    throw new InvalidOperationException(failure);
                // The master has given this game server up, or has restarted and doesn't know it.
                GameLoop.Quit(failure);
                return;
            }
            task.Properties[Svm.Args.Names.LobbyId] = lobbyId.ToString(CultureInfo.InvariantCulture);
            KvLanvexGameRoom.SpawnTaskController = task;
            var settings = GameSettings.Instance!;
            if (settings.map is null)
            {
                var match = MatchGame.Find(task.Properties);
                if (match is null && task.Properties.ContainsKey(GameConsts.k_matchGameProp))
                {
                    GameLoop.Quit("nobody can play the match that a player has described for this game server", 1);
                    return;
                }
                settings.SetupMultiPlayer(Scenes.ActiveName, match ?? MatchGame.Create());
            }
            callback();
        });

    protected override void OnFirstFrame() => Svm.Connection.AddConnectionListener(OnConnectedToMaster);

    protected override void OnDestroyed() => Svm.Connection.RemoveConnectionListener(OnConnectedToMaster);

    private void OnConnectedToMaster()
    {
        if (!AutoStartSpawned || !Svm.Server.Spawners.IsSpawnedProccess)
            return;
        Svm.Connection.RemoveConnectionListener(OnConnectedToMaster);
        StartSpawned(Svm.Args.SpawnId, Svm.Args.SpawnCode!, Svm.Args.LobbyId, StartServer);
    }

    private static void StartServer()
    {
        var network = Scenes.FindFirst<NetSession>()!;
        network.Port = Svm.Args.AssignedPort;
        network.PortsToTry = k_PortsToTry;
        if (!network.StartServer())
            GameLoop.Quit($"none of the {k_PortsToTry} ports from {network.Port} on is free for this game server", 1);
    }
}
