using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Online;
using Ironvale.Online.Rooms;

namespace Ironvale.Match;

/// <summary>
/// A client that has lost its server. For a minute it tries to come back, unless the master says that the server has gone: it
/// connects again, gets a new ticket from the master and finds its tank where a bot has left it.
/// </summary>
internal sealed class WayBackIntoMatch : Component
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

    private GameNetworkManager Network => Object.Require<GameNetworkManager>();

    /// <summary>The connection has ended, which may be the beginning of the way back or a step of it.</summary>
    public void OnClientDisconnected(NetConnection connection)
    {
        // What fails on the way back belongs to the connection that was lost first.
        if (!connection.IsLocal && !GameNetworkManager.IsEndExpected && m_giveUp is null)
            MatchReports.ReportAnalytiscDisconnection(connection.LastError.ToString());
        var isWorthIt = !connection.IsLocal && Network.m_GameRoom is not null && GameManager.Instance is { gameIsFinished: false };
        if (isWorthIt && (connection.LastError == NetError.TimedOut || m_needsTicket))
            clientWaitPlayerToReconnection(connection);
        else
            GiveUp();
    }

    /// <summary>No connection came about.</summary>
    public void OnClientError()
    {
        if (m_reconectionClient)
            ConnectSoon();
    }

    /// <summary>The server answers again, but doesn't know the player yet.</summary>
    public void OnClientConnected()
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

    /// <summary>All objects of the match are there.</summary>
    public void OnClientCaughtUp()
    {
        if (!m_fireReconnectionGameManager)
            return;
        m_fireReconnectionGameManager = false;
        GameManager.Instance?.OnReconnectClientSpawnFinished();
    }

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
            m_LastDataProfile = GameNetworkManager.getProperts(tank).ToBytes();
        NetClient.ReleasePlayer(player.Id);
    }

    private void ConnectSoon() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_PauseBetweenAttempts), () =>
    {
        if (m_reconectionClient && !NetClient.IsConnected)
            Network.StartClient();
    }));

    private void GiveUp()
    {
        if (m_reconectionClient)
            PostReconnection(start: false, fail: true);
        m_reconectionClient = false;
        StopComingBack();
        Network.StopClient();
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
