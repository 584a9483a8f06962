namespace Ironvale.Match;

/// <summary>One row of the leaderboard, which the server sends whole after each change.</summary>
/// <param name="NetId">The tank's; 0 for a team.</param>
/// <param name="Description">The name of the player or team.</param>
/// <param name="Color">The player's or team's.</param>
/// <param name="position">From 1 on.</param>
/// <param name="Score">May be negative.</param>
/// <param name="sufix">Key of the text that follows the score.</param>
public record struct LeaderboardElement(uint NetId, string Description, Color Color, int position, int Score, string sufix)
{
    public override readonly string ToString() =>
        $"netid {NetId}, Description = {Description}, Color  = {Color}, Score = {Score}, sufix = {sufix}, position = {position}";
}
