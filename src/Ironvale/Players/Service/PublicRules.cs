namespace Ironvale.Players;

/// <summary>What a service that anybody can reach allows, so that nobody can fill its disk or guess passwords.</summary>
internal sealed class PublicRules
{
    /// <summary>The most bytes of a request on its way, where it is compressed.</summary>
    public const int LongestRequest = 512 * 1024;

    /// <summary>The most bytes of a player's profile with its ledger, and of all the player's saved games.</summary>
    public const int LargestProfile = 8 * 1024 * 1024;
    public const int LargestGames = 2 * 1024 * 1024;

    /// <summary>The most bytes of a device's settings. The usual ones have 500; those for the keys of four players come on top.</summary>
    public const int LargestDevice = 16 * 1024;

    public const int MostGames = 20;

    private const double Megabyte = 1024 * 1024;

    private readonly Limits m_accounts = new(most: 50, perHour: 50);
    private readonly Limits m_growth = new(most: 50 * Megabyte, perHour: 50 * Megabyte);

    public PasswordGuesses Guesses { get; } = new();

    /// <summary>The ids of the leaderboards, with the highest score of each. Others are refused.</summary>
    public IReadOnlyDictionary<string, long> Boards { get; init; } = new Dictionary<string, long>();

    /// <summary>Whether a player can have reached a score.</summary>
    public bool IsPossible(string board, long score) =>
        score >= 0 && (!Boards.TryGetValue(board, out var highest) || score <= highest);

    /// <summary>
    /// Whether another account may be created from the visitor's address. Schools and mobile networks share one, so there are
    /// many an hour.
    /// </summary>
    public bool MayCreateAccount(PlayersFile file, Visitor visitor) =>
        file.HasRoom && (visitor.IsLocal || m_accounts.Take(visitor.Address));

    /// <summary>
    /// Throws if an account may not grow by so many bytes: if the disk is almost full, or if too much has come from the visitor's
    /// address lately. Data that doesn't grow is always accepted.
    /// </summary>
    public void PayForGrowth(PlayersFile file, Visitor visitor, long bytes)
    {
        if (bytes <= 0)
            return;
        if (!file.HasRoom)
            throw new CloudException(CloudError.TooMany, "The disk is almost full.");
        if (!visitor.IsLocal && !m_growth.Take(visitor.Address, bytes))
            throw new CloudException(CloudError.TooMany, "Too much was stored from this address within an hour.");
    }
}
