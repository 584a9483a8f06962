using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Timing;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Framework;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Connects the player to the match's game server when the map is loaded. Then sends the game server a ticket from the master
/// server, which permits the player to take part. Returns to the menus when the connection is lost for good.
/// </summary>
public sealed class KvLanvexRoomConnector : Singleton<KvLanvexRoomConnector>
{
    private const int k_MaxConnections = 999;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvLanvexRoomConnector), LogLevel.Warn);

    private Routine? m_waiting;
    private bool m_connectedOneTime;

    /// <summary>The seconds for which to wait for a connection and a ticket.</summary>
    public float connectionTimeout { get; set; } = 5;

    public bool m_SwitchScenesIfWrongScene { get; set; } = true;

    /// <summary>The scene to load if the first connection fails; empty for none.</summary>
    public string m_ConnectionFailedScene { get; set; } = "";

    /// <summary>The scene to load after the connection has ended; empty for none.</summary>
    public string m_DisconnectedScene { get; set; } = "";

    public NetSession? m_NetworkManager { get; set; }

    public void ConnectToGame(RoomAccessPacket access)
    {
        var network = FindNetwork();
        network.MaxConnections = k_MaxConnections;
        Logger.Debug($"Trying to connect to server at address: {access.RoomIp}:{access.RoomPort}");
        if (!NetClient.IsConnected)
        {
            network.Address = access.RoomIp;
            network.Port = access.RoomPort;
            network.StartClient();
        }
        // Loading the map may have taken longer than the ticket is valid, so a new one is requested. If it is refused, the old
        // one is used.
        if (LobbyManager.Instance is { } lobbies)
            WaitAnew(null, callback => lobbies.RenewAccess((renewed, error) => callback(renewed ?? access, error)));
        else
            waitForConnection(access);
    }

    /// <summary>Sends the ticket as soon as there is a connection.</summary>
    public void waitForConnection(RoomAccessPacket access) => WaitAnew(access, null);

    /// <summary>Requests a new ticket for the room, and sends it as soon as there is a connection.</summary>
    public void waitForConnection(int roomId) =>
        WaitAnew(null, roomId > 0 ? callback => Svm.Client.Rooms.GetAccess(roomId, callback) : null);

    protected override void OnFirstFrame()
    {
        if (Svm.Client.Rooms.LastReceivedAccess is not { } access)
            return;
        if (access.SceneName == Scenes.ActiveName)
            ConnectToGame(access);
        else if (m_SwitchScenesIfWrongScene)
            Scenes.Load(access.SceneName);
    }

    private NetSession FindNetwork() => m_NetworkManager ??= Scenes.FindFirst<NetSession>()!;

    private void WaitAnew(RoomAccessPacket? access, Action<RoomAccessCallback>? getAccess)
    {
        m_waiting?.Stop();
        m_waiting = StartRoutine(WaitAndShow(access, getAccess));
    }

    private IEnumerator<Wait?> WaitAndShow(RoomAccessPacket? access, Action<RoomAccessCallback>? getAccess)
    {
        var network = FindNetwork();
        Logger.Debug($"Connecting to game server... {network.Address}:{network.Port}");
        var left = connectionTimeout;
        var isAsking = false;
        while (!NetClient.IsConnected || access is null)
        {
            if (access is null && !isAsking && getAccess is not null)
            {
                isAsking = true;
                Logger.Debug("try get new acess token");
                getAccess((received, error) =>
                {
                    Logger.Debug($"result GetAcess Token : {error}");
                    isAsking = false;
                    access = received;
                });
            }
            yield return null;
            left -= Clock.FrameTime;
            if (left >= 0)
                continue;
            Logger.Warn($"Client failed to connect to game server: {access}");
            OnFailedToConnect();
            yield break;
        }
        Logger.Info("Connected to game server, about to send access");
        NetClient.Connection!.Send(KvLanvexGameRoom.AccessMsgType, new StringMessage(access.Token));
        if (m_connectedOneTime)
            yield break;
        m_connectedOneTime = true;
        StartRoutine(WatchConnection());
    }

    /// <summary>
    /// Leaves the map if the first connection has failed. Later failures are handled by the code that tries to reconnect.
    /// </summary>
    private void OnFailedToConnect()
    {
        if (!m_connectedOneTime && m_ConnectionFailedScene.Length > 0)
            Leave(m_ConnectionFailedScene, static () => WindowsManager.Instance?.DisplayErroMessage(
                Strings.FormatWithCulture(Strings.ErrorInitMatch, Strings.ConnectionFailure)));
    }

    private IEnumerator<Wait?> WatchConnection()
    {
        var left = 1.0;
        while (NetSession.IsActive && (NetClient.IsConnected || left > 0))
        {
            left = NetClient.IsConnected ? GameConsts.k_waintReconnectionTimout : left - Clock.FrameTime;
            yield return null;
        }
        if (m_DisconnectedScene.Length == 0)
            yield break;
        // The session stays active while the client tries to reconnect. If that took more than a second, the server had stopped
        // answering.
        var isLost = left < GameConsts.k_waintReconnectionTimout - 1;
        if (isLost || !GameNetworkManager.IsEndExpected)
        {
            var reason = LobbyManager.WhyItEnded(isLost);
            Leave(m_DisconnectedScene, () => WindowsManager.TellEnd(reason));
        }
        else
            Scenes.Load(m_DisconnectedScene);
    }

    /// <summary>
    /// Loads another scene and then runs an action that tells the player why. This object may no longer exist by then.
    /// </summary>
    private static void Leave(string scene, Action tell)
    {
        var load = Scenes.Load(scene);
        SvTimer.Instance.StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Until(() => load.IsDone || load.HasFailed), tell));
    }
}
