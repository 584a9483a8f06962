namespace Ironvale.Profile;

// Corrects a profile after it was read from a file.
public sealed partial class DataStoreItem
{
    /// <summary>Corrects values that older versions of the game have written.</summary>
    internal void OnLoaded()
    {
        DefaultValues();
        if (selectedTank == "0")
            selectedTank = "";
        if (selectedTank.Length == 0 && unlockedTanks2.Count > 0)
            selectedTank = unlockedTanks2[0].tankID;
        for (var i = 0; i < unlockedTanks2.Count; i++)
        {
            if (unlockedTanks2[i].durability > GameConsts.k_maxDurability)
                unlockedTanks2[i] = unlockedTanks2[i] with { durability = GameConsts.k_maxDurability };
        }
        EnterBoosters();
        LevelDataDeserialize();
    }

    /// <summary>
    /// Adds missing entries for the player's boosters to the ledger, the list of all transactions. Older versions of the game
    /// didn't enter boosters there. Because the entries' ids are fixed, merged profiles count them only once.
    /// </summary>
    private void EnterBoosters()
    {
        foreach (var item in consumableItem)
        {
            if (item.count == 0 || coinsTransactions.Exists(entry => entry.booster == item.itemName))
                continue;
            coinsTransactions.Add(new Transactions
            {
                transactionID = $"Stock - {item.itemName}",
                dateTime = Transactions.GenerateDateTime(),
                source = $"Stock - {item.itemName}",
                booster = item.itemName,
                boosterCount = item.count,
                isNew = true,
            });
        }
    }
}
