namespace Ironvale.Profile;

/// <summary>The names of the leaderboards at the online-games service, which isn't the game's own server.</summary>
public static class Leaderboards
{
    public const string Coins = "coins";
    public const string Score = "score";
    public const string SinglePlayer = "single_player";
    public const string Kills = "kills";

    /// <summary>
    /// All leaderboards, each with a score that nobody reaches in years of play. The master server refuses higher ones, with which
    /// a changed game would be first for good.
    /// </summary>
    public static IReadOnlyDictionary<string, long> All { get; } = new Dictionary<string, long>
    {
        [Coins] = 1_000_000_000, [Score] = 1_000_000_000, [SinglePlayer] = 1_000_000_000, [Kills] = 10_000_000,
    };
}
