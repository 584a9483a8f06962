using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// The lobby that the player has joined. It is kept up to date by messages of the master server, and notifies a listener. If
/// there are several such objects for a connection, only the newest is updated.
/// </summary>
public sealed partial class JoinedLobby
{
    private static readonly SuccessCallback Ignore = static (_, _) => { };

    internal JoinedLobby(LobbyDataPacket data, IClientSocket connection)
    {
        Data = data;
        Connection = connection;
        ListenTo(connection);
    }

    /// <summary>The lobby's data. Messages of the master server keep it up to date.</summary>
    public LobbyDataPacket Data { get; }

    public IClientSocket Connection { get; }

    public ILobbyListener? Listener { get; private set; }

    public string LobbyName => Data.LobbyName;

    public int Id => Data.LobbyId;

    public LobbyState State => Data.LobbyState;

    public Dictionary<string, string> Properties => Data.LobbyProperties;

    /// <summary>The members by username.</summary>
    public Dictionary<string, LobbyMemberData> Members => Data.Players;

    /// <summary>The teams by name.</summary>
    public Dictionary<string, LobbyTeamData> Teams => Data.Teams;

    /// <summary>
    /// Whether the master server has reported that the player is no longer in the lobby. It stays false if the connection is
    /// lost.
    /// </summary>
    public bool HasLeft { get; private set; }

    /// <summary>Sets the listener and calls its <see cref="ILobbyListener.Initialize"/>.</summary>
    public void SetListener(ILobbyListener? listener)
    {
        Listener = listener;
        Listener?.Initialize(this);
    }

    public void Leave() => Leave(static () => { });

    public void Leave(Action callback) => Svm.Client.Lobbies.LeaveLobby(Id, callback, Connection);

    public void SetLobbyProperty(string key, string value, SuccessCallback? callback = null) =>
        SetLobbyProperties(new Dictionary<string, string> { [key] = value }, callback ?? Ignore);

    public void SetLobbyProperties(Dictionary<string, string> properties, SuccessCallback callback) =>
        Svm.Client.Lobbies.SetLobbyProperties(Id, properties, callback, Connection);

    public void SetMyProperty(string key, string value, SuccessCallback? callback = null) =>
        SetMyProperties(new Dictionary<string, string> { [key] = value }, callback ?? Ignore);

    public void SetMyProperties(Dictionary<string, string> properties, SuccessCallback callback) =>
        Svm.Client.Lobbies.SetMyProperties(properties, callback, Connection);

    public void SetReadyStatus(bool isReady, SuccessCallback? callback = null) =>
        Svm.Client.Lobbies.SetReadyStatus(isReady, callback ?? Ignore, Connection);

    public void JoinTeam(string teamName, SuccessCallback callback) =>
        Svm.Client.Lobbies.JoinTeam(Id, teamName, callback, Connection);

    public void SendChatMessage(string message) => Svm.Client.Lobbies.SendChatMessage(message, Connection);

    public void StartGame(SuccessCallback callback) => Svm.Client.Lobbies.StartGame(callback, Connection);

    public void GetLobbyRoomAccess(RoomAccessCallback callback) => GetLobbyRoomAccess([], callback);

    public void GetLobbyRoomAccess(Dictionary<string, string> properties, RoomAccessCallback callback) =>
        Svm.Client.Lobbies.GetLobbyRoomAccess(properties, callback, Connection);
}
