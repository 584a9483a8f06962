namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Receives the result of a request about lobbies, as do the next three delegates. It is called at most once, and either the
/// value or the error is null.
/// </summary>
public delegate void CreateLobbyCallback(int? lobbyId, string? error);

public delegate void JoinLobbyCallback(JoinedLobby? lobby, string? error);

public delegate void LobbyMemberDataCallback(LobbyMemberData? memberData, string? error);

public delegate void LobbyInfoCallback(LobbyDataPacket? info, string? error);
