using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.Net;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Checks the tickets that connecting players have got from the master server, and lists the players who were admitted.
/// </summary>
public sealed partial class KvLanvexGameRoom
{
    // The seconds in which a connection must have a valid ticket. This includes the master server's check.
    private const double k_TimeToShowTicket = 10;

    /// <summary>
    /// The greatest number of connections that may be without a ticket at the same time. Players send theirs as soon as they are
    /// connected.
    /// </summary>
    private const int k_MostWithoutTicket = 100;

    private readonly Dictionary<int, LanvexSvmPlayer> m_PlayersByPeerId = [];
    private readonly Dictionary<string, LanvexSvmPlayer> m_PlayersByUsername = [];
    private readonly Dictionary<int, LanvexSvmPlayer> m_PlayersByConnectionId = [];

    // The ids of connections that have sent a ticket.
    private readonly HashSet<int> m_HaveShownTicket = [];

    // The players who have got a ticket and haven't come yet, by the id of their connection at the master server, with the game time
    // of their first ticket.
    private readonly Dictionary<int, double> m_OnTheirWay = [];

    /// <summary>
    /// Whether somebody who has got a ticket in the last minute hasn't come yet. Slow devices load the map for a while.
    /// </summary>
    public bool IsSomebodyOnTheWay =>
        m_OnTheirWay.Values.Any(static time => Clock.GameTime - time < GameConsts.k_waintReconnectionTimout);

    public LanvexSvmPlayer? GetPlayer(string username) => m_PlayersByUsername.GetValueOrDefault(username);

    /// <summary>The admitted players by username.</summary>
    public Dictionary<string, LanvexSvmPlayer> GetPlayers() => m_PlayersByUsername;

    public LanvexSvmPlayer? getSvmPlayerByConnectionID(int connectionId) =>
        m_PlayersByConnectionId.GetValueOrDefault(connectionId);

    /// <summary>Removes the player whose connection has ended.</summary>
    public void ClientDisconnected(NetConnection connection)
    {
        m_HaveShownTicket.Remove(connection.Id);
        if (getSvmPlayerByConnectionID(connection.Id) is { } player)
            OnPlayerLeft(player);
    }

    /// <summary>
    /// Closes connections that don't send a ticket in time. If there are very many, the oldest are closed immediately, so that a
    /// client that keeps connecting can't take all places.
    /// </summary>
    protected override void OnFrame()
    {
        if (!NetServer.IsActive)
            return;
        var withoutTicket = 0;
        for (var i = NetServer.Connections.Count - 1; i >= 0; i--)
        {
            var connection = NetServer.Connections[i];
            if (connection.IsLocal || m_PlayersByConnectionId.ContainsKey(connection.Id))
                continue;
            var isOneTooMany = !m_HaveShownTicket.Contains(connection.Id) && ++withoutTicket > k_MostWithoutTicket;
            if (isOneTooMany || Clock.RealTime - connection.OpenedAt > k_TimeToShowTicket)
                connection.Disconnect();
        }
    }

    private void HandleReceivedAccess(NetMessage message)
    {
        var connection = message.Connection;
        var token = message.Read<StringMessage>().value;
        if (Controller is null || !m_HaveShownTicket.Add(connection.Id))
            return;
        Controller.ValidateAccess(token, (player, error) =>
        {
            if (player is not null)
            {
                Logger.Debug($"Confirmed token access for peer: {player.PeerId}");
                LetIn(connection, player);
                return;
            }
            Logger.Error($"Failed to confirm access token:{error}");
            connection.Disconnect();
        });
    }

    private void LetIn(NetConnection connection, UsernameAndPeerIdPacket player) =>
        Svm.Server.Auth.GetPeerAccountInfo(player.PeerId, (info, error) =>
        {
            if (info is null)
            {
                Logger.Error($"Failed to get account info of peer {player.PeerId}. Error: {error}");
                connection.Disconnect();
            }
            // Without account data, or if the player has left meanwhile, the master server is told that the player's place is
            // free.
            if (info is null || !connection.IsConnected)
            {
                Controller?.PlayerLeft(player.PeerId);
                return;
            }
            Logger.Debug($"Got peer account info: {info.PeerId}, {info.Username}");
            m_OnTheirWay.Remove(info.PeerId);
            var joined = new LanvexSvmPlayer(
                connection, info.Username, info.Properties.GetValueOrDefault(GameConsts.k_userID, ""), info.PeerId);
            m_PlayersByPeerId[joined.PeerId] = joined;
            m_PlayersByUsername[joined.Username] = joined;
            m_PlayersByConnectionId[connection.Id] = joined;
            PlayerJoined?.Invoke(joined);
        });

    private void OnPlayerLeft(LanvexSvmPlayer player)
    {
        Log.Info($"KvLanvexGameRoom - Server OnPlayerLeft: {player.Username}");
        Forget(m_PlayersByPeerId, player.PeerId, player);
        Forget(m_PlayersByUsername, player.Username, player);
        Forget(m_PlayersByConnectionId, player.Connection.Id, player);
        PlayerLeft?.Invoke(player);
        // A player who came back through another connection hasn't left.
        if (IsKnownToMaster && !m_PlayersByPeerId.ContainsKey(player.PeerId))
            Controller!.PlayerLeft(player.PeerId);
    }

    private static void Forget<T>(Dictionary<T, LanvexSvmPlayer> players, T key, LanvexSvmPlayer player) where T : notnull
    {
        if (players.GetValueOrDefault(key) == player)
            players.Remove(key);
    }
}
