using Ironvale.Match;

namespace Ironvale.Online.Discovery;

/// <summary>A game that was heard on the local network.</summary>
/// <param name="time">Seconds of real time when it was heard last.</param>
/// <param name="matchGame">With the sender's address.</param>
public readonly record struct KVONetworkBroadcastResult(double time, MatchGame matchGame);
