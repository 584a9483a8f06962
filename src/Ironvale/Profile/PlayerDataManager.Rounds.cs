using Ironvale.Match;

namespace Ironvale.Profile;

// Coins and score of the running round. When the round ends or the player leaves it, they are booked: added to the player's
// balance and to the ledger, the list of all such changes.
public sealed partial class PlayerDataManager
{
    private const int k_RoundCoinsForAchievement = 100;

    public uint roundScore => Current.roundScore;

    public int roundCurrency => Current.roundCurrency;

    /// <summary>The coins that the menus show. Those of the running round can't be spent before they are booked.</summary>
    public int CurrencyWithRound => Currency + roundCurrency;

    public uint ScoreWithRound => Score + roundScore;

    public uint lastRoundScore => Current.lastRoundScore;

    public int lastRoundCurrency => Current.lastRoundCurrency;

    /// <summary>The coins and score that the player got for the last round, with the shares of boosters.</summary>
    public (int Coins, uint Score) LastBooked { get; private set; }

    public void AddRoundCurrency(string pUserID, int pCoins)
    {
        if (RequirePlayer(pUserID) is not { } player)
            return;
        player.roundCurrency += pCoins;
        OnCurrencyChanged?.Invoke(pUserID, player.currency + player.roundCurrency);
    }

    /// <summary>
    /// Takes coins of the running round from a player; at most those collected in it. Returns the number of coins taken.
    /// </summary>
    public int RemoveRoundCurrency(string pUserID, int pCoins)
    {
        if (RequirePlayer(pUserID) is not { roundCurrency: > 0 } player)
            return 0;
        var taken = Math.Min(player.roundCurrency, pCoins);
        player.roundCurrency -= taken;
        OnCurrencyChanged?.Invoke(pUserID, player.currency + player.roundCurrency);
        return taken;
    }

    public void AddRoundPoints(string pUserID, uint pPoints)
    {
        if (RequirePlayer(pUserID) is not { } player)
            return;
        player.roundScore += pPoints;
        OnScoreChanged?.Invoke(pUserID, player.Points + player.roundScore);
    }

    public void CountKill(string userId)
    {
        if (GetPlayerData(userId) is { } player)
            player.scoreKilled++;
    }

    /// <summary>
    /// Books and saves the coins and score that all players of this device have collected in the round.
    /// </summary>
    public void CommitRoundCollecteds(string source)
    {
        foreach (var player in m_Data.m_DataStoreItem)
        {
            player.lastRoundScore = player.roundScore;
            player.lastRoundCurrency = player.roundCurrency;
            if (player == Current)
                LastBooked = Boost(player.lastRoundCurrency, player.lastRoundScore);
            if (player is { roundCurrency: <= 0, roundScore: 0 })
                continue;
            player.roundScore = 0;
            player.roundCurrency = 0;
            if (player.lastRoundCurrency >= k_RoundCoinsForAchievement)
                ReportDeed(player.UserID, Deed.EarnHundredCoins);
            AddCurrencyAndScore(
                player, player.lastRoundCurrency, player.lastRoundScore, source, Guid.NewGuid().ToString(), autoSave: true);
        }
    }

    /// <summary>Books the running round. The ledger names the kind of match as the source.</summary>
    public void CommitRound() =>
        CommitRoundCollecteds(GameManager.IsMultiPlayerMode ? GameConsts.k_souceRound_M : GameConsts.k_souceRound_S);

    private void EventGameRoundEnd(object? payload)
    {
        CommitRound();
        SaveDataAsync();
    }

    private DataStoreItem? RequirePlayer(string userId)
    {
        var player = GetPlayerData(userId);
        if (player is null)
            Log.Error($"UserID not found {userId}");
        return player;
    }
}
