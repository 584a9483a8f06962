namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Receives the result of a request about rooms, as do the next two delegates. It is called at most once, and either the value or
/// the error is null.
/// </summary>
public delegate void RoomCreationCallback(RoomController? controller, string? error);

public delegate void RoomAccessCallback(RoomAccessPacket? access, string? error);

public delegate void RoomAccessValidateCallback(UsernameAndPeerIdPacket? player, string? error);

public delegate void RoomAccessReceivedHandler(RoomAccessPacket access);

/// <summary>Runs on a game server and decides, immediately or later, whether a player may enter.</summary>
public delegate void RoomAccessProvider(UsernameAndPeerIdPacket requester, RoomAccessProviderCallback giveAccess);

public delegate void RoomAccessProviderCallback(RoomAccessPacket? access, string? error);
