namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A waiting room as the lobbies module drives it.</summary>
public interface ILobby
{
    event Action<ILobby>? Destroyed;

    int Id { get; }

    /// <summary>The id of the factory that made it.</summary>
    string Type { get; set; }

    string GameIp { get; }

    int GamePort { get; }

    int MaxPlayers { get; }

    string Name { get; set; }

    int PlayerCount { get; }

    Dictionary<string, string> GetPublicProperties(IPeer peer);

    bool AddPlayer(LobbyUserExtension playerExt, out string? error);

    void RemovePlayer(LobbyUserExtension playerExt);

    /// <summary>As a member; false when the rules don't let him.</summary>
    bool SetProperty(LobbyUserExtension setter, string key, string value);

    bool SetProperty(string key, string value);

    LobbyMember? GetMember(LobbyUserExtension playerExt);

    LobbyMember? GetMember(string username);

    LobbyMember? GetMemberByPeerId(int peerId);

    void SetReadyState(LobbyMember member, bool isReady);

    bool SetPlayerProperty(LobbyMember player, string key, string value);

    bool TryJoinTeam(string teamName, LobbyMember member);

    /// <summary>For this player.</summary>
    LobbyDataPacket GenerateLobbyData(LobbyUserExtension user);

    LobbyDataPacket GenerateLobbyData();

    /// <summary>The reason of a refusal goes to the player as a chat message.</summary>
    bool StartGameManually(LobbyUserExtension user);

    void HandleChatMessage(LobbyMember member, IIncommingMessage message);

    /// <summary>Answers the message.</summary>
    void HandleGameAccessRequest(IIncommingMessage message);
}
