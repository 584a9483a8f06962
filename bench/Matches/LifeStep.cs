namespace Ironvale.Bench.Matches;

/// <summary>A rank or purchase that a player reached after so many matches and hours of play.</summary>
internal readonly record struct LifeStep(string What, int Matches, double Hours);
