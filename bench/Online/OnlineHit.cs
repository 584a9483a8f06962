namespace Ironvale.Bench.Online;

/// <summary>A shot that has hit somebody, by the net ids of both.</summary>
internal sealed record OnlineHit(double Time, uint Shooter, uint Victim, bool IsDeath, string What);
