namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>How requests about lobbies end, once each. Of a value and an error, one is null.</summary>
public delegate void CreateLobbyCallback(int? lobbyId, string? error);

public delegate void JoinLobbyCallback(JoinedLobby? lobby, string? error);

public delegate void LobbyMemberDataCallback(LobbyMemberData? memberData, string? error);

public delegate void LobbyInfoCallback(LobbyDataPacket? info, string? error);
