/*
 * Sends a player's lobby requests to the master server and passes the responses to callbacks,
 * except for chat messages, which have none. Every request uses the given connection or else the
 * client's own. JoinLobby turns the returned data into a JoinedLobby and keeps it in
 * _joinedLobbies, where a repeated join finds it and LeaveLobby removes it. CreateAndJoin chains
 * CreateLobby and JoinLobby.
 */
using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A player's requests about lobbies.</summary>
public sealed class SvmLobbiesClient(IClientSocket connection) : SvmBaseClient(connection)
{
    // The joined lobbies by lobby id and connection.
    private readonly Dictionary<string, JoinedLobby> _joinedLobbies = [];

    /// <summary>
    /// Raised after the join's callback, and only if the join made a new object, not if it returned
    /// a known one.
    /// </summary>
    public event Action<JoinedLobby>? LobbyJoined;

    /// <summary>
    /// Set when a join makes a new JoinedLobby. Leaving a lobby doesn't reset it.
    /// </summary>
    public JoinedLobby? LastJoinedLobby { get; private set; }

    /// <summary>Creates a lobby without joining it. The factory's id is added to the given properties.</summary>
    public void CreateLobby(
        string factory, Dictionary<string, string> properties, CreateLobbyCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            // Without a connection the callback runs before CreateLobby returns.
            callback(null, Refusals.NotConnected);
            return;
        }
        // This writes into the caller's own dictionary and replaces a factory id that is already
        // there.
        properties[SvmDictKeys.LobbyFactoryId] = factory;
        socket.SendMessage(SvmOpCodes.CreateLobby, properties.ToBytes(), (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(response.AsInt(), null);
            else
                callback(null, response.AsString(Refusals.NoReason));
        });
    }

    /// <summary>
    /// Both steps use the same connection. The prefix of the error tells which of them failed; if
    /// it was the join, the lobby has been created nevertheless.
    /// </summary>
    public void CreateAndJoin(
        string factory, Dictionary<string, string> properties, JoinLobbyCallback callback, IClientSocket? connection = null) =>
        CreateLobby(factory, properties, (lobbyId, createError) =>
        {
            if (lobbyId is not { } id)
            {
                callback(null, Refusals.CreationPrefix + createError);
                return;
            }
            JoinLobby(
                id,
                (lobby, joinError) => callback(lobby, lobby is null ? Refusals.JoiningPrefix + joinError : null),
                connection);
        }, connection);

    /// <summary>
    /// Joins a lobby. If the player has joined it before, and <see cref="JoinedLobby.HasLeft"/> of the earlier object is still
    /// false, the callback gets that object instead of a new one.
    /// </summary>
    public void JoinLobby(int lobbyId, JoinLobbyCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        socket.SendMessage(SvmOpCodes.JoinLobby, lobbyId, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoCause));
                return;
            }
            // Only a successful response holds a lobby packet; a refusal holds a text, which is
            // handled above.
            var data = response.Deserialize(new LobbyDataPacket());
            var key = KeyOf(data.LobbyId, socket);
            // Returning the known object keeps a single JoinedLobby per lobby and connection, so
            // references that callers already hold stay current. One that has been left is
            // replaced below.
            if (_joinedLobbies.GetValueOrDefault(key) is { HasLeft: false } known)
            {
                callback(known, null);
                return;
            }
            var joined = new JoinedLobby(data, socket);
            // Both are stored before the callback runs, so that it can already use LastJoinedLobby
            // or join again and get this object.
            LastJoinedLobby = _joinedLobbies[key] = joined;
            callback(joined, null);
            LobbyJoined?.Invoke(joined);
        });
    }

    /// <summary>Leaves a lobby. The callback is called even if the master server refuses.</summary>
    public void LeaveLobby(int lobbyId, Action callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        socket.SendMessage(SvmOpCodes.LeaveLobby, lobbyId, (status, response) =>
        {
            // The entry goes only once the server has agreed, so after a refusal a repeated join
            // can still find the object. The refusal is just logged, because the callback has no
            // argument for it.
            if (status == ResponseStatus.Success)
                _joinedLobbies.Remove(KeyOf(lobbyId, socket));
            else
                Logs.Error(response.AsString("Something went wrong when trying to leave a lobby"));
            callback();
        });
    }

    /// <summary>
    /// The flag is sent as the number 1 or 0. The request names no lobby, unlike SetLobbyProperties
    /// and JoinTeam.
    /// </summary>
    public void SetReadyStatus(bool isReady, SuccessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (socket.IsConnected)
            socket.SendMessage(
                SvmOpCodes.LobbySetReady, isReady ? 1 : 0, Svm.Create.SuccessCallback(callback, Refusals.NoReason));
        else
            callback(false, Refusals.NotConnected);
    }

    public void SetLobbyProperties(
        int lobbyId, Dictionary<string, string> properties, SuccessCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.SetLobbyProperties,
            new LobbyPropertiesSetPacket { LobbyId = lobbyId, Properties = properties },
            Svm.Create.SuccessCallback(callback, Refusals.NoReason));

    public void SetMyProperties(
        Dictionary<string, string> properties, SuccessCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.SetMyLobbyProperties, properties.ToBytes(), Svm.Create.SuccessCallback(callback, Refusals.NoCause));

    public void JoinTeam(int lobbyId, string teamName, SuccessCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.JoinLobbyTeam,
            new LobbyJoinTeamPacket { LobbyId = lobbyId, TeamName = teamName },
            Svm.Create.SuccessCallback(callback, Refusals.NoCause));

    public void SendChatMessage(string message, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(SvmOpCodes.LobbySendChatMessage, message);

    public void StartGame(SuccessCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.LobbyStartGame, Svm.Create.SuccessCallback(callback, Refusals.NoReason));

    /// <summary>
    /// Asks for access to the room of the lobby's game. The request carries the properties but no
    /// lobby id.
    /// </summary>
    public void GetLobbyRoomAccess(
        Dictionary<string, string> properties, RoomAccessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        socket.SendMessage(SvmOpCodes.GetLobbyRoomAccess, properties.ToBytes(), (status, response) =>
        {
            // Read yields either an access or a refusal. The event for a received access is
            // triggered before the callback, and not at all after a refusal.
            var access = Svm.Client.Rooms.Read(status, response, out var refusal);
            if (access is not null)
                Svm.Client.Rooms.TriggerAccessReceivedEvent(access);
            callback(access, refusal);
        });
    }

    /// <summary>
    /// The peer's id separates joins of the same lobby over different connections: lobby 7 on peer
    /// 3 has the key "7:3".
    /// </summary>
    private static string KeyOf(int lobbyId, IClientSocket socket) => $"{lobbyId}:{socket.Peer.Id}";
}
