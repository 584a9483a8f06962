namespace Ironvale.Bench.Matches;

/// <summary>
/// The result of one play of a level. The first star is the victory, and the coins are those that the player picked up.
/// </summary>
internal sealed record LevelResult(
    int Number, string Level, string Player, bool IsWon, double Seconds, int Deaths, int Kills, int Coins, bool[] Stars);
