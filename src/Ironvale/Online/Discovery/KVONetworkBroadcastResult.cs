using Ironvale.Match;

namespace Ironvale.Online.Discovery;

/// <summary>A game that was announced on the local network.</summary>
/// <param name="time">The real time of the last announcement, in seconds since the game loop began.</param>
/// <param name="matchGame">The game, with the sender's address.</param>
public readonly record struct KVONetworkBroadcastResult(double time, MatchGame matchGame);
