namespace Ironvale.Profile;

/// <summary>The names of the leaderboards at the online-games service, which isn't the game's own server.</summary>
public static class Leaderboards
{
    public const string Coins = "coins";
    public const string Score = "score";
    public const string SinglePlayer = "single_player";
    public const string Kills = "kills";

    public static IReadOnlySet<string> All { get; } = new HashSet<string> { Coins, Score, SinglePlayer, Kills };
}
