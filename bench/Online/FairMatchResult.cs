namespace Ironvale.Bench.Online;

/// <summary>The results of a match between simulated players who don't cheat.</summary>
internal sealed class FairMatchResult
{
    public double Minutes { get; set; }

    /// <summary>Wrong messages for which the server blamed a player.</summary>
    public int Faults { get; set; }

    /// <summary>
    /// Direct hits on enemies, as the shooters saw them. Hits on shields, and on tanks that another player has just destroyed,
    /// are left out.
    /// </summary>
    public int Seen { get; set; }

    /// <summary>The number of these hits that damaged the enemy on the server.</summary>
    public int Counted { get; set; }

    /// <summary>How many pieces of equipment the players placed.</summary>
    public int Placed { get; set; }

    public List<string> Complaints { get; } = [];

    public void Add(FairMatchResult other)
    {
        Minutes += other.Minutes;
        Faults += other.Faults;
        Seen += other.Seen;
        Counted += other.Counted;
        Placed += other.Placed;
    }

    public override string ToString() =>
        $"{Minutes,6:0.0} minutes, {Faults,3} faults, {Placed,4} things placed, {Counted,4} of {Seen,4} hits counted "
            + $"({100.0 * Counted / Math.Max(Seen, 1):0.0} %)";
}
