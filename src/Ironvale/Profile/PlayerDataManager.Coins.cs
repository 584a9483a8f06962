using Ironvale.Services;

namespace Ironvale.Profile;

// Every change of coins or score adds an entry to the ledger, the list of all changes. What the player's boosters add to the
// amount gets a second entry. Coins that are collected in a match, such as those that destroyed enemies drop, are added here
// when the round ends or the player leaves it.
public sealed partial class PlayerDataManager
{
    private const int k_CoinsForAchievement = 1000;

    // Marks the entries for what boosters added: the end of their id and the beginning of their source.
    private const string k_Bonus = "Booster";

    public int Currency => Current.currency;

    public uint Score => Current.Points;

    public bool CanPlayerAffordPurchase(int cost) => Currency >= cost;

    public void AddCurrency(int pCurrencyToAdd, string pSource, string pTransactionID, bool pAutoSave) =>
        AddCurrency(CurrentUserID, pCurrencyToAdd, pSource, pTransactionID, pAutoSave);

    public void AddCurrency(string pUserID, int pCurrencyToAdd, string pSource, string pTransactionID, bool pAutoSave)
    {
        if (pCurrencyToAdd >= 0 && GetPlayerData(pUserID) is { } player)
            AddCurrencyAndScore(player, pCurrencyToAdd, 0, pSource, pTransactionID, pAutoSave);
    }

    /// <summary>Gives coins and score to every player of this device.</summary>
    public void AddCurrencyAndScore(int pCurrencyToAdd, uint pScore, string pSource, string pTransactionID, bool pAutoSave)
    {
        foreach (var player in m_Data.m_DataStoreItem)
            AddCurrencyAndScore(player, pCurrencyToAdd, pScore, pSource, pTransactionID, pAutoSave);
    }

    public void AddCurrencyAndScore(
        DataStoreItem player, int coins, uint score, string source, string transactionId, bool autoSave)
    {
        if (coins < 0 && score == 0)
        {
            Log.Info("<color=red>Attempting to add negative currency. Please use RemoveCurrency for </color>");
            return;
        }
        var (boostedCoins, boostedScore) = Boost(coins, score);
        player.currency += boostedCoins;
        player.Points += boostedScore;
        if (coins >= 0)
            AnalyticsManager.CurrencyAcquired(source, coins, player.currency, transactionId);
        if (score != 0)
            AnalyticsManager.ScoreAcquired(source, score, player.Points, transactionId);
        AddToLedger(player, new Transactions { transactionID = transactionId, coins = coins, score = score, source = source });
        if (boostedCoins != coins || boostedScore != score)
        {
            AddToLedger(player, new Transactions
            {
                transactionID = $"{transactionId}_{k_Bonus}",
                coins = boostedCoins - coins,
                score = boostedScore - score,
                source = $"{k_Bonus} - {source}",
            });
        }
        reportCoinsScore(player);
        if (autoSave)
            SaveDataAsync();
        if (score != 0)
            Guard.Call(() => OnScoreChanged?.Invoke(player.UserID, player.Points + player.roundScore));
        if (coins >= 0)
            TellCurrency(player);
    }

    /// <summary>The coins and score that the player gets with the active boosters.</summary>
    public (int Coins, uint Score) Boost(int coins, uint score)
    {
        var (coinFactor, scoreFactor) = GetBoosterFactors();
        return ((int)MathF.Round(coinFactor * coins), (uint)MathF.Round(scoreFactor * score));
    }

    public void RemoveCurrency(int pCurrencyToRemove, string pSource, string pTransactionID, bool pAutoSave) =>
        RemoveCurrency(Current, pCurrencyToRemove, pSource, pTransactionID, pAutoSave);

    public void RemoveCurrency(string pUserID, int pCurrencyToRemove, string pSource, string pTransactionID, bool pAutoSave)
    {
        if (pCurrencyToRemove >= 0 && GetPlayerData(pUserID) is { } player)
            RemoveCurrency(player, pCurrencyToRemove, pSource, pTransactionID, pAutoSave);
    }

    /// <summary>Takes coins from a player. The balance never falls below 0, but the ledger's entry has the full amount.</summary>
    public void RemoveCurrency(DataStoreItem player, int coins, string source, string transactionId, bool autoSave)
    {
        if (coins < 0)
        {
            Log.Info("<color=red>Attempting to remove negative currency. Please use AddCurrency for </color>");
            return;
        }
        AnalyticsManager.CurrencySpent(source, coins, player.currency - coins, transactionId);
        AddToLedger(player, new Transactions { transactionID = transactionId, coins = -coins, source = source });
        player.currency = Math.Max(0, player.currency - coins);
        if (autoSave)
            SaveDataAsync();
        TellCurrency(player);
    }

    /// <summary>Adds score that boosters don't multiply.</summary>
    public void AddScore(DataStoreItem player, uint score, string source, string transactionId, bool autoSave)
    {
        player.Points += score;
        AnalyticsManager.ScoreAcquired(source, score, player.Points, transactionId);
        AddToLedger(player, new Transactions { transactionID = transactionId, score = score, source = source });
        if (autoSave)
            SaveDataAsync();
        Guard.Call(() => OnScoreChanged?.Invoke(player.UserID, player.Points + player.roundScore));
    }

    private static void AddToLedger(DataStoreItem player, Transactions entry) =>
        player.coinsTransactions.Add(entry with { dateTime = Transactions.GenerateDateTime(), isNew = true });

    private void TellCurrency(DataStoreItem player) =>
        Guard.Call(() => OnCurrencyChanged?.Invoke(player.UserID, player.currency + player.roundCurrency));

    private void reportCoinsScore(DataStoreItem player)
    {
        if (player.currency >= k_CoinsForAchievement
            && Leaderboards.ScoresOf(player).GetValueOrDefault(Leaderboards.Coins) >= k_CoinsForAchievement)
            ReportDeed(player.UserID, Deed.SaveThousandCoins);
    }
}
