using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

// Computes what the player's upgrades add to vehicles and equipment.
public sealed partial class DataStoreItem
{
    /// <summary>
    /// Removes repeated upgrades, and computes again what the remaining ones add. Older versions of the game could grant an
    /// upgrade twice, and copied its double effect to the player's other devices.
    /// </summary>
    internal void CountUpgradesOnce()
    {
        for (var i = 0; i < unlockedTanks2.Count; i++)
        {
            if (unlockedTanks2[i].UpgradeItem is { Count: > 0 } upgrades)
                unlockedTanks2[i] = Upgrade(unlockedTanks2[i], [.. upgrades.DistinctBy(static item => item.itemName)]);
        }
        nonConsumableItem = [.. nonConsumableItem.DistinctBy(static item => item.itemName)];
        UpgradeEquipment();
    }

    private static UnlockTank Upgrade(UnlockTank tank, List<NonConsumableItem> upgrades)
    {
        var plain = tank with
        {
            addOnSpeed = 0,
            addOnArmor = 0,
            addOnExplosion = 0,
            addOnFireLaucher = 0,
            addOnFiresPerSecond = 0,
            UpgradeItem = upgrades,
        };
        return upgrades.Aggregate(plain, static (sum, upgrade) => upgrade.ApplyAddOn(sum, pSimulate: true));
    }

    private void UpgradeEquipment()
    {
        // Only the catalogue's upgrades have links to the items that they improve.
        var catalogue = UpgradeLibrary.nonConsumableList;
        foreach (var item in nonConsumableItem)
        {
            if (catalogue.FindByName(item.itemName) is { isSelect: true } authored)
                item.ResetAddOns(authored);
        }
        foreach (var upgrade in nonConsumableItem)
        {
            if (catalogue.FindByName(upgrade.itemName) is { isSelect: false } authored
                && ItemUpgradeBase.GetFirstSelectItem(authored) is { } root
                && GetNonConsumableItem(root.itemName) is { } improved)
                NonConsumableItem.ApplyAddOn(improved, upgrade);
        }
    }
}
