namespace Ironvale.Bench.Matches;

/// <summary>The result of one match. Kills, deaths, coins, points and wear are the player's.</summary>
internal sealed record MatchRecord(string Mode, string Map, double Start)
{
    public double Seconds { get; set; }

    /// <summary>The seconds in which bots were alive and able to move, added up over all bots.</summary>
    public int BotSeconds { get; set; }

    public int StillSeconds { get; set; }

    /// <summary>How many tanks, of the player and of bots, were destroyed by their own team.</summary>
    public int TeamKills { get; set; }

    public int Kills { get; set; }

    public int Deaths { get; set; }

    /// <summary>The share of the bots that have more kills than the player. Bots with as many count half.</summary>
    public float Ahead { get; set; }

    /// <summary>The seconds that the player was alive.</summary>
    public int Alive { get; set; }

    /// <summary>The seconds in which the match went on while the player was dead.</summary>
    public int Watching { get; set; }

    /// <summary>The longest time in seconds that the player was dead at once.</summary>
    public int LongestWatch { get; set; }

    /// <summary>
    /// The greatest number of seconds that one tank spent where no enemy could reach it or be reached (<see cref="Contact"/>).
    /// </summary>
    public int OutOfReach { get; set; }

    public int Coins { get; set; }

    public long Points { get; set; }

    /// <summary>The points of durability that the match has cost.</summary>
    public float Wear { get; set; }
}
