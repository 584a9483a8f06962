namespace Ironvale.Profile;

/// <summary>What the online-games service calls its leaderboards.</summary>
public static class Leaderboards
{
    public const string Coins = "coins";
    public const string Score = "score";
    public const string SinglePlayer = "single_player";
    public const string Kills = "kills";
}
