namespace Ironvale.Players;

/// <param name="User">The player.</param>
/// <param name="Score">The player's best score.</param>
/// <param name="Place">The position, from 1. Players with equal scores share it.</param>
public sealed record LeaderboardEntry(GamesUser User, long Score, int Place);
