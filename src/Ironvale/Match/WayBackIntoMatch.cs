using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Online;
using Ironvale.Online.Rooms;

namespace Ironvale.Match;

/// <summary>
/// Brings a client back into a match whose server it has lost. It tries for a minute, unless the master server says that the
/// match is over. The client connects again and asks the master server for a ticket, with which the match's server lets it in. It
/// then gets its tank back, which a bot has driven meanwhile.
/// </summary>
internal sealed class WayBackIntoMatch : Component
{
    private const double k_PauseBetweenAttempts = 0.5;
    private const double k_PauseBetweenQuestions = 2;

    private bool m_reconectionClient;

    // Whether the client is connected again, but not yet accepted by the server.
    private bool m_needsTicket;

    private Routine? m_giveUp;
    private Routine? m_askForServer;
    private Routine? m_ReconnectLobby;
    private byte[] m_LastDataProfile = [];

    // Whether the client still has to receive all objects of the match after the new connection.
    private bool m_fireReconnectionGameManager;

    private GameNetworkManager Network => Object.Require<GameNetworkManager>();

    /// <summary>
    /// Handles the loss of an open connection to the match's server: the original connection, or a new one that the client has
    /// opened to return to the match.
    /// </summary>
    public void OnClientDisconnected(NetConnection connection)
    {
        // Only the first lost connection is reported; the attempts to return are not.
        if (!connection.IsLocal && !GameNetworkManager.IsEndExpected && m_giveUp is null)
            MatchReports.ReportAnalytiscDisconnection(connection.LastError.ToString());
        var isWorthIt = !connection.IsLocal && Network.m_GameRoom is not null
            && GameManager.Instance is { gameIsFinished: false };
        if (isWorthIt && (connection.LastError == NetError.TimedOut || m_needsTicket))
            clientWaitPlayerToReconnection(connection);
        else
            GiveUp();
    }

    /// <summary>Handles a failed attempt to connect.</summary>
    public void OnClientError()
    {
        if (m_reconectionClient)
            ConnectSoon();
    }

    /// <summary>
    /// Handles a new connection: asks the master server for a ticket, since the match's server doesn't know the player yet.
    /// </summary>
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

    /// <summary>Continues the match, once the client has received all of its objects.</summary>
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

    /// <summary>
    /// Asks the master server from time to time whether the match is over. If it is, the client stops trying to return.
    /// </summary>
    private IEnumerator<Wait?> AskForServer()
    {
        while (true)
        {
            yield return Wait.Seconds(k_PauseBetweenQuestions);
            LobbyManager.AskWhetherGameIsOver(() =>
            {
                // The answer may arrive after the player has returned to the match or has left it.
                if (this.IsAlive() && m_giveUp is not null)
                    GiveUp();
            });
        }
    }

    /// <summary>
    /// Stops the tanks that this device's players drive. Remembers the data of the first player, whose tank belongs to no player
    /// on this device until the server gives it back.
    /// </summary>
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
    /// Asks the master server for a ticket until it gives one. Tickets are valid for a few seconds only, so the client connects
    /// to the match's server first.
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
            // If the connection to the master server is lost, no answer will come.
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
