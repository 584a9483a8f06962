namespace Ironvale.Bench.Matches;

/// <summary>
/// The result of one try at a level of the campaign. The first of the stars is the one for winning, and the coins are those that
/// the player gained during the level.
/// </summary>
internal sealed record LevelResult(
    int Number, string Level, string Player, bool IsWon, double Seconds, int Deaths, int Kills, int Coins, bool[] Stars);
