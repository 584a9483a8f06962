namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Receives the result of a request about rooms, which are matches on game servers. The next two delegates do the same. Each is
/// called at most once, and either its first argument or the error is null.
/// </summary>
public delegate void RoomCreationCallback(RoomController? controller, string? error);

public delegate void RoomAccessCallback(RoomAccessPacket? access, string? error);

public delegate void RoomAccessValidateCallback(UsernameAndPeerIdPacket? player, string? error);

public delegate void RoomAccessReceivedHandler(RoomAccessPacket access);

/// <summary>
/// A game server's function that decides whether a player may enter. It passes the answer to <paramref name="giveAccess"/>,
/// immediately or later.
/// </summary>
public delegate void RoomAccessProvider(UsernameAndPeerIdPacket requester, RoomAccessProviderCallback giveAccess);

public delegate void RoomAccessProviderCallback(RoomAccessPacket? access, string? error);
