namespace Ironvale.Bench.Matches;

/// <summary>Something that a player had reached after so many matches and hours of play.</summary>
internal readonly record struct LifeStep(string What, int Matches, double Hours);
