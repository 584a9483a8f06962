using Ironvale.Engine.Multiplayer;

namespace Ironvale.Online.Rooms;

/// <summary>A player whom the master has vouched for, in a game server's room.</summary>
/// <param name="Connection">The way to the player's device.</param>
/// <param name="Username">Of the account.</param>
/// <param name="userID">
/// Secret and new at each start of the player's program: whoever shows it gets the tank that is kept for that player.
/// </param>
/// <param name="PeerId">The player's number at the master.</param>
public sealed record LanvexSvmPlayer(NetConnection Connection, string Username, string userID, int PeerId);
