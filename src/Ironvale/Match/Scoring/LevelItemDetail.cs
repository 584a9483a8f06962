namespace Ironvale.Match;

/// <summary>A rank and the points from which it, and the one after it, is reached.</summary>
public readonly record struct LevelItemDetail(uint level, uint minScore, uint maxScore);
