namespace Ironvale.Match;

/// <summary>A rank, with the points at which it and the next rank are reached.</summary>
public readonly record struct LevelItemDetail(uint level, uint minScore, uint maxScore);
