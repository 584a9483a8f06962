using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

// Merges two versions of a player's data. The ledgers, which are the lists of all transactions, are joined, and the balances are
// computed from them. The merged profile has everything that either version owns or has achieved, and the player's latest choices.
public sealed partial class DataStore
{
    /// <summary>Merges the current profile of another store into this store's current profile. Main thread only.</summary>
    /// <param name="other">The other store. Don't use it afterwards, because its objects now belong to this one.</param>
    /// <param name="replace">
    /// Whether the other store has priority, as that of the player's account has. Then its equipped items, decals, paint and wear
    /// replace those of this one unless these are known to be later.
    /// </param>
    /// <param name="join">
    /// Whether the other store comes from another account, so that its ledger must be sent to the cloud.
    /// </param>
    /// <param name="sameDataUser">
    /// Whether the other store is the cloud's copy of this profile, so that entries missing there must be sent to the cloud.
    /// </param>
    public void Marge(DataStore other, bool replace, bool join, bool sameDataUser) =>
        Marge(other.playerDataStore, replace, join, sameDataUser);

    /// <summary>
    /// Merges the profile under an id that the player used before into the current one, and removes the old profile.
    /// </summary>
    public void TakeOver(string obsoleteUserId)
    {
        var left = GetPlayerDataStore(obsoleteUserId)!;
        m_DataStoreItem.Remove(left);
        // What the player chose there doesn't replace what the account has.
        left.choices.Clear();
        Marge(left, replace: false, join: true, sameDataUser: false);
    }

    private void Marge(DataStoreItem theirs, bool replace, bool join, bool sameDataUser)
    {
        var mine = playerDataStore;
        var started = theirs.coinsTransactions.ExceptBy(
            mine.coinsTransactions.Select(static entry => entry.transactionID), static entry => entry.transactionID).ToList();
        mine.MergeWayToFreeBox(theirs);
        MergeLedger(mine.coinsTransactions, theirs.coinsTransactions, join, sameDataUser);
        SumUp(mine);
        mine.Level = Math.Max(mine.Level, theirs.Level);
        mine.scoreKilled = Math.Max(mine.scoreKilled, theirs.scoreKilled);
        if (mine.playerName.Length == 0)
            mine.playerName = theirs.playerName;
        if (mine.selectedTank.Length == 0)
            mine.selectedTank = theirs.selectedTank;
        foreach (var tank in theirs.unlockedTanks2.ToArray())
            MergeTank(mine.unlockedTanks2, tank);
        mine.MergeChoices(theirs, replace);
        Unite(mine.unlockedMultiplayerMaps, theirs.unlockedMultiplayerMaps, static map => map);
        new Achievements(mine.gameAchievement).Merge(theirs.gameAchievement);
        Unite(mine.nonConsumableItem, theirs.nonConsumableItem, static item => item.itemName);
        Unite(mine.consumableItem, theirs.consumableItem, static item => item.itemName);
        foreach (var booster in mine.consumableItem)
            mine.CountBooster(booster);
        mine.JoinBoosters(started);
        Unite(mine.decalItem, theirs.decalItem, static item => item.itemName);
        Unite(mine.skinItem, theirs.skinItem, static item => item.itemName);
        mine.MergeLevels(theirs);
        if (onLoadData is { } loaded)
            GameLoop.Post(() => loaded(this, true));
    }

    private static void MergeLedger(List<Transactions> mine, List<Transactions> theirs, bool join, bool sameDataUser)
    {
        var places = Keys(mine).Select(static (key, place) => KeyValuePair.Create(key, place)).ToDictionary();
        var received = Keys(theirs);
        for (var i = 0; i < received.Length; i++)
        {
            if (places.TryGetValue(received[i], out var place))
                mine[place] = theirs[i] with { };
            else
                mine.Add(theirs[i] with { isNew = join || theirs[i].isNew });
        }
        if (!sameDataUser)
            return;
        foreach (var (_, place) in places.ExceptBy(received, static known => known.Key))
            mine[place].isNew = true;
    }

    /// <summary>
    /// The keys that identify ledger entries. Several entries can have the same id, so the occurrences of an id are numbered.
    /// </summary>
    internal static (string Id, int Time)[] Keys(List<Transactions> ledger)
    {
        var times = new Dictionary<string, int>();
        var keys = new (string Id, int Time)[ledger.Count];
        for (var i = 0; i < keys.Length; i++)
        {
            var id = ledger[i].transactionID;
            times[id] = times.GetValueOrDefault(id) + 1;
            keys[i] = (id, times[id]);
        }
        return keys;
    }

    private static void SumUp(DataStoreItem player)
    {
        player.currency = 0;
        player.Points = 0;
        player.WoodBox = 0;
        player.SteelBox = 0;
        player.IronBox = 0;
        foreach (var entry in player.coinsTransactions)
        {
            player.currency += entry.coins;
            player.Points += entry.score;
            player.WoodBox += entry.woodBox;
            player.SteelBox += entry.steelBox;
            player.IronBox += entry.ironBox;
        }
    }

    private static void MergeTank(List<UnlockTank> mine, UnlockTank theirs)
    {
        var index = mine.GetIndex(theirs.tankID);
        if (index < 0)
            mine.Add(theirs);
        else if (theirs.UpgradeItem is { } bought)
        {
            List<NonConsumableItem> upgrades = [.. mine[index].UpgradeItem ?? []];
            Unite(upgrades, bought, static item => item.itemName);
            mine[index] = mine[index] with { UpgradeItem = upgrades };
        }
    }

    private static void Unite<T>(List<T> mine, List<T> theirs, Func<T, string> nameOf)
    {
        var names = mine.Select(nameOf).ToHashSet();
        mine.AddRange(theirs.Where(item => names.Add(nameOf(item))));
    }
}
