namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A lobby, in which players gather before a game, as the lobbies module sees it.</summary>
public interface ILobby
{
    event Action<ILobby>? Destroyed;

    int Id { get; }

    /// <summary>The id of the factory that created the lobby.</summary>
    string Type { get; set; }

    string GameIp { get; }

    int GamePort { get; }

    int MaxPlayers { get; }

    string Name { get; set; }

    int PlayerCount { get; }

    Dictionary<string, string> GetPublicProperties(IPeer peer);

    bool AddPlayer(LobbyUserExtension playerExt, out string? error);

    void RemovePlayer(LobbyUserExtension playerExt);

    /// <summary>Sets a property on behalf of a member. Returns false if that isn't allowed.</summary>
    bool SetProperty(LobbyUserExtension setter, string key, string value);

    bool SetProperty(string key, string value);

    LobbyMember? GetMember(LobbyUserExtension playerExt);

    LobbyMember? GetMember(string username);

    LobbyMember? GetMemberByPeerId(int peerId);

    void SetReadyState(LobbyMember member, bool isReady);

    bool SetPlayerProperty(LobbyMember player, string key, string value);

    bool TryJoinTeam(string teamName, LobbyMember member);

    /// <summary>The lobby's data to send to one player. It also tells which member that player is.</summary>
    LobbyDataPacket GenerateLobbyData(LobbyUserExtension user);

    LobbyDataPacket GenerateLobbyData();

    /// <summary>
    /// Starts the game on behalf of a member. If that isn't possible, the player gets the reason as a chat message.
    /// </summary>
    bool StartGameManually(LobbyUserExtension user);

    void HandleChatMessage(LobbyMember member, IIncommingMessage message);

    /// <summary>Handles a request to join the game, and responds to it.</summary>
    void HandleGameAccessRequest(IIncommingMessage message);
}
