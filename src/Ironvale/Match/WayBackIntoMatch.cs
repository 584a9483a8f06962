using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Rooms;

namespace Ironvale.Match;

/// <summary>
/// A client that has lost its server. For a minute it tries to come back, unless the master says that the server has gone: it
/// connects again, gets a new ticket from the master and finds its tank where a bot has left it.
/// </summary>
public sealed partial class GameNetworkManager
{
    private const double k_PauseBetweenAttempts = 0.5;
    private const double k_PauseBetweenQuestions = 2;

    private bool m_reconectionClient;

    // Connected, but the server doesn't know the player yet.
    private bool m_needsTicket;

    private Routine? m_giveUp;
    private Routine? m_askForServer;
    private Routine? m_ReconnectLobby;
    private byte[] m_LastDataProfile = [];

    // The way back ends with a complete picture of the match.
    private bool m_fireReconnectionGameManager;

    private bool m_hasLeft;

    /// <summary>Whether the player leaves the match or it is over. Else somebody must tell him why it ends.</summary>
    public static bool IsEndExpected =>
        !IsWorthComingBack() || Scenes.FindFirst<GameNetworkManager>() is null or { m_hasLeft: true };

    /// <summary>On a client: tells the server that the player leaves, so that nothing is kept for him.</summary>
    public static void leaveConnection()
    {
        Scenes.FindFirst<GameNetworkManager>()?.m_hasLeft = true;
        NetClient.Connection?.Send(KVOMsgType.MsgLeaveConnection);
    }

    /// <summary>Describes a tank and its player to whoever makes it anew.</summary>
    public static Dictionary<string, string> getProperts(TankManager tank) => tank.m_PlayerIdentity!.Card.ToTable();

    protected override void OnClientDisconnected(NetConnection connection)
    {
        NetLog.Debug($"OnClientDisconnect {connection} - {connection.LastError}");
        // What fails on the way back belongs to the connection that was lost first.
        if (!connection.IsLocal && !IsEndExpected && m_giveUp is null)
            MatchReports.ReportAnalytiscDisconnection(connection.LastError.ToString());
        if (connection.IsLocal || m_GameRoom is null || !IsWorthComingBack())
            GiveUp();
        else if (connection.LastError == NetError.TimedOut || m_needsTicket)
            clientWaitPlayerToReconnection(connection);
        else
            GiveUp();
    }

    protected override void OnClientError(NetConnection connection)
    {
        NetLog.Debug($"OnClientError {connection} - {connection.LastError}");
        if (m_reconectionClient)
            ConnectSoon();
    }

    protected override void OnClientCaughtUp()
    {
        if (!m_fireReconnectionGameManager)
            return;
        m_fireReconnectionGameManager = false;
        GameManager.Instance?.OnReconnectClientSpawnFinished();
    }

    private static bool IsWorthComingBack() =>
        GameManager.Instance is { CurrentOrNextState: not (GameState.EndGame or GameState.PostGame) };

    private static void PostReconnection(bool start, bool fail) =>
        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_RECONNECT, new ReconnectGame { start = start, fail = fail });

    private void clientWaitPlayerToReconnection(NetConnection connection)
    {
        if (!m_reconectionClient)
        {
            m_reconectionClient = true;
            PostReconnection(start: true, fail: false);
        }
        if (m_giveUp is null)
        {
            m_giveUp = StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(GameConsts.k_waintReconnectionTimout), GiveUp));
            KeepProfile(connection);
            m_askForServer = StartRoutine(AskForServer());
        }
        ConnectSoon();
    }

    /// <summary>Nobody needs to wait for a server that has gone.</summary>
    private IEnumerator<Wait?> AskForServer()
    {
        while (true)
        {
            yield return Wait.Seconds(k_PauseBetweenQuestions);
            LobbyManager.AskWhetherGameIsOver(() =>
            {
                // The answer may come when the player is back, or at home.
                if (this.IsAlive() && m_giveUp is not null)
                    GiveUp();
            });
        }
    }

    /// <summary>The tanks of this device stand still and belong to nobody here until the server gives them back.</summary>
    private void KeepProfile(NetConnection connection)
    {
        if (connection.Players.Count == 0)
            return;
        var player = connection.Players[0];
        GameManager.Instance!.OnClienteDiconnectTimeOut();
        if (GameManager.FindTankByInstance(player.Object.Object) is { } tank)
            m_LastDataProfile = getProperts(tank).ToBytes();
        NetClient.ReleasePlayer(player.Id);
    }

    private void ConnectSoon() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_PauseBetweenAttempts), () =>
    {
        if (m_reconectionClient && !NetClient.IsConnected)
            StartClient();
    }));

    private void NoteClientConnected()
    {
        if (!m_reconectionClient)
            return;
        m_reconectionClient = false;
        m_needsTicket = true;
        m_fireReconnectionGameManager = true;
        PostReconnection(start: false, fail: false);
        m_ReconnectLobby?.Stop();
        m_ReconnectLobby = StartRoutine(coReconnectLobby(m_LastDataProfile));
    }

    private void GiveUp()
    {
        if (m_reconectionClient)
            PostReconnection(start: false, fail: true);
        m_reconectionClient = false;
        StopComingBack();
        StopClient();
    }

    private void StopComingBack()
    {
        m_needsTicket = false;
        m_ReconnectLobby?.Stop();
        m_askForServer?.Stop();
        m_giveUp?.Stop();
        m_giveUp = null;
    }

    /// <summary>
    /// Asks the master for a new ticket until there is one. A ticket holds for seconds only, so it comes after the connection.
    /// </summary>
    private IEnumerator<Wait?> coReconnectLobby(byte[] profile)
    {
        while (true)
        {
            while (!Svm.Connection.IsConnected || !Svm.Client.Auth.IsLoggedIn)
                yield return null;
            var peer = Svm.Connection.Peer;
            bool? isSuccessful = null;
            LobbyManager.Instance!.reconnectLostGame(profile, (success, error) =>
            {
                isSuccessful = success;
                if (!success)
                    Log.Info($"reconnectLostGame error: {error}");
            });
            // A lost connection to the master takes the answer with it.
            while (isSuccessful is null && peer == Svm.Connection.Peer && peer.IsConnected)
                yield return null;
            if (isSuccessful == true)
                break;
            yield return Wait.Seconds(k_PauseBetweenAttempts);
        }
        NetLog.Debug("reconnectLostGame sucess");
        StopComingBack();
        KvLanvexRoomConnector.Instance?.waitForConnection(Svm.Client.Rooms.LastReceivedAccess!);
    }
}
