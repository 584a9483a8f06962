using Ironvale.Engine.Multiplayer;

namespace Ironvale.Online.Rooms;

/// <summary>A player whom the master server has confirmed, in a game server's room.</summary>
/// <param name="Connection">The connection to the player's device.</param>
/// <param name="Username">The name of the player's account.</param>
/// <param name="userID">
/// An id that is secret and new at each start of the player's program. After a lost connection, a client that sends it gets the
/// player's tank back, if the server still keeps it.
/// </param>
/// <param name="PeerId">The id of the player's connection at the master server.</param>
public sealed record LanvexSvmPlayer(NetConnection Connection, string Username, string userID, int PeerId);
