using System.Globalization;
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online.Rooms;
using Ironvale.UI.Framework;

namespace Ironvale.Online.Hosting;

/// <summary>
/// When this device hosts a game on the local network, this component replaces the service that starts game servers. Instead of
/// starting another process, it loads the map in this one and hosts the match there, with this device's player.
/// </summary>
public sealed class SelfSpawner : SpawnerBehaviour
{
    private SpawnerController? m_controller;
    private int m_SpawnId;

    public override void StartSpawner()
    {
        if (!MasterServerBehaviour.IsMasterRunning)
            return;
        base.StartSpawner();
        Svm.Client.Rooms.AccessReceived -= ConnectToGame;
        Svm.Client.Rooms.AccessReceived += ConnectToGame;
    }

    protected override void OnConnectedToMaster() => StartSpawner();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Svm.Client.Rooms.AccessReceived -= ConnectToGame;
    }

    protected override void HandleSpawnRequest(SpawnRequestPacket packet, IIncommingMessage message)
    {
        m_SpawnId = packet.SpawnId;
        m_controller = Svm.Server.Spawners.GetController(packet.SpawnerId);
        if (m_controller is null)
        {
            message.Respond("Failed to spawn a process. Spawner controller not found", ResponseStatus.Failed);
            return;
        }
        if (!packet.Properties.TryGetValue(SvmDictKeys.SceneName, out var scene))
        {
            message.Respond("There is no map to play on", ResponseStatus.Failed);
            return;
        }
        var settings = GameSettings.Instance!;
        if (scene == GameConsts.K_RANDOM_SCENE)
            scene = settings.GetRandomMultiplayerScene();
        if (!settings.HasBattlefield(scene))
        {
            message.Respond($"There is no map \"{scene}\"", ResponseStatus.Failed);
            return;
        }
        message.Respond(ResponseStatus.Success);
        m_controller.UpdateProcessesCount(0);
        m_controller.NotifyProcessStarted(m_SpawnId, -1, "");
        Svm.Client.Rooms.ForgetLastAccess();
        LobbyManager.Instance?.TellOfMap(scene);
        settings.SetupMultiPlayer(scene, settings.currentMatchGame);
        settings.isOnline = true;
        WindowsManager.Instance?.ShowSplashInProgress();
        var load = Scenes.Load(scene);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Until(() => load.IsDone), () => Host(packet)));
    }

    /// <summary>The lobby's id in the arguments; -1 if there is none.</summary>
    internal static int ReadLobbyId(string customArgs)
    {
        var parts = customArgs.Split(' ');
        var index = Array.IndexOf(parts, Svm.Args.Names.LobbyId);
        return index >= 0 && index + 1 < parts.Length && int.TryParse(parts[index + 1], CultureInfo.InvariantCulture, out var id)
            ? id
            : -1;
    }

    private static void Host(SpawnRequestPacket packet) =>
        KvLanvexServerStarter.StartSpawned(packet.SpawnId, packet.SpawnCode, ReadLobbyId(packet.CustomArgs), static () =>
        {
            var network = Scenes.FindFirst<NetSession>()!;
            network.Port = 0;
            network.StartHost();
        });

    /// <summary>
    /// Sends the game server the ticket with which the host's own player may join. The game server checks it like the ticket of
    /// any other player.
    /// </summary>
    private static void ConnectToGame(RoomAccessPacket access)
    {
        if (NetServer.HasLocalClient)
            NetClient.Connection!.Send(KvLanvexGameRoom.AccessMsgType, new StringMessage(access.Token));
    }
}
