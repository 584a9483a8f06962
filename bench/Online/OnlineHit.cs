namespace Ironvale.Bench.Online;

/// <summary>A shot that has hit a tank, with the net ids of both tanks.</summary>
internal sealed record OnlineHit(double Time, uint Shooter, uint Victim, bool IsDeath, string What);
