using Ironvale.Engine.Multiplayer;

namespace Ironvale.Online.Rooms;

/// <summary>A player whom the master server has confirmed, in a game server's room.</summary>
/// <param name="Connection">The connection to the player's device.</param>
/// <param name="userID">The player's secret id. Whoever sends it gets the player's tank.</param>
/// <param name="PeerId">The id of the player's connection at the master server.</param>
public sealed record LanvexSvmPlayer(NetConnection Connection, string Username, string userID, int PeerId);
