namespace Ironvale.Bench.Online;

/// <summary>A hit on a tank, with the network ids of the shooter and the victim.</summary>
internal sealed record OnlineHit(double Time, uint Shooter, uint Victim, bool IsDeath, string What);
