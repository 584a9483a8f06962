using Ironvale.Players;

namespace Ironvale.Profile;

/// <summary>The names of the leaderboards, and players' scores on them.</summary>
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

    /// <summary>A player's scores that are above 0, by the names of the leaderboards.</summary>
    public static Dictionary<string, long> ScoresOf(DataStoreItem player)
    {
        var roundCoins = 0L;
        var singlePlayerScore = 0L;
        foreach (var entry in player.coinsTransactions)
        {
            if (entry.source.CustomStartsWith(GameConsts.k_souceRound)
                || entry.source.CustomStartsWith(GameConsts.k_souceLevelUP))
                roundCoins += entry.coins;
            if (entry.source == GameConsts.k_souceRound_S)
                singlePlayerScore += entry.score;
        }
        return new Dictionary<string, long>
        {
            [Coins] = roundCoins, [Score] = player.Points, [SinglePlayer] = singlePlayerScore, [Kills] = player.scoreKilled,
        }.Where(static one => one.Value > 0).ToDictionary();
    }

    /// <summary>The scores of all players who have a profile on this device, the best first.</summary>
    public static List<LeaderboardEntry> OnThisDevice(string leaderboard)
    {
        var scores = (PlayerDataManager.Instance?.m_Data.m_DataStoreItem ?? [])
            .Select(player => (Player: player, Score: ScoresOf(player).GetValueOrDefault(leaderboard)))
            .Where(static one => one.Score > 0)
            .OrderByDescending(static one => one.Score)
            .ToList();
        return scores.ConvertAll(one => new LeaderboardEntry(
            new GamesUser(one.Player.UserID, one.Player.playerName), one.Score, 1 + scores.Count(other => other.Score > one.Score)));
    }
}
