namespace Ironvale.Bench.Matches;

/// <summary>What came of one match. Kills, deaths, coins, points and wear are the player's.</summary>
internal sealed record MatchRecord(string Mode, string Map, double Start)
{
    public double Seconds { get; set; }

    /// <summary>Of all living bots together.</summary>
    public int BotSeconds { get; set; }

    public int StillSeconds { get; set; }

    public int TeamKills { get; set; }

    public int Kills { get; set; }

    public int Deaths { get; set; }

    /// <summary>Seconds for which the player lived.</summary>
    public int Alive { get; set; }

    public int Coins { get; set; }

    public long Points { get; set; }

    /// <summary>Points of durability that the match has cost.</summary>
    public float Wear { get; set; }
}
