namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Receives the result of a request about lobbies. The next three delegates do the same. Each is called at most once, and either
/// its first argument or the error is null.
/// </summary>
public delegate void CreateLobbyCallback(int? lobbyId, string? error);

public delegate void JoinLobbyCallback(JoinedLobby? lobby, string? error);

public delegate void LobbyMemberDataCallback(LobbyMemberData? memberData, string? error);

public delegate void LobbyInfoCallback(LobbyDataPacket? info, string? error);
