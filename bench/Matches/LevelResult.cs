namespace Ironvale.Bench.Matches;

/// <summary>
/// What came of one play of a level. Its first star is the victory, and its coins are those that were picked up.
/// </summary>
internal sealed record LevelResult(
    int Number, string Level, string Player, bool IsWon, double Seconds, int Deaths, int Kills, int Coins, bool[] Stars);
