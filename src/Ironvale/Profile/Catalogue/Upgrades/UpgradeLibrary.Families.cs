namespace Ironvale.Profile.Catalogue;

public sealed partial class UpgradeLibrary
{
    /// <summary>Returns what the garage shows for one kind of items.</summary>
    /// <param name="pVehicleId">
    /// The vehicle whose upgrades to return; only used if the kind is <see cref="itemFamily.Vehicle"/>.
    /// </param>
    /// <param name="pFamilyId">The kind of items.</param>
    /// <param name="pFamily">The family, which has the catalogue's items of this kind; null if the catalogue has none.</param>
    /// <param name="pMyItems">
    /// The items of this kind that the player owns. For a kind of equipment, such as mines, they are the player's equipment of
    /// all kinds with its upgrades.
    /// </param>
    /// <param name="pMyTitle">The title in the player's language.</param>
    /// <param name="pFilterItem">
    /// The names of the items to return; empty for all. Filtered items are returned in reverse order.
    /// </param>
    public static void GetFamilyUpgrade(
        string pVehicleId, itemFamily pFamilyId, out IFamilyUpgrade? pFamily, out IItemUpgrade[]? pMyItems, out string pMyTitle,
        params IReadOnlyCollection<string> pFilterItem)
    {
        pFamily = FindFamily(pVehicleId, pFamilyId);
        pMyItems = null;
        pMyTitle = "";
        if (pFamily is null)
            return;
        pMyItems = GetMyItems(pVehicleId, pFamilyId);
        pMyTitle = pFamilyId == itemFamily.Vehicle
            ? Strings.GetValue(TankLibrary.GetTankDataForId(pVehicleId).name)
            : Strings.GetUpgradeText(pFamily.name);
        if (pFilterItem.Count == 0)
            return;
        pMyItems = [.. pMyItems.Where(item => pFilterItem.Contains(item.itemName)).Reverse()];
        pFamily = pFamily switch
        {
            NonConsumableFamily family => Filter(family, pFilterItem),
            ConsumableFamily family => Filter(family, pFilterItem),
            DecalFamily family => Filter(family, pFilterItem),
            SkinFamily family => Filter(family, pFilterItem),
            _ => pFamily,
        };
    }

    private static IFamilyUpgrade? FindFamily(string vehicle, itemFamily kind) => kind switch
    {
        itemFamily.Vehicle => FindVehicleFamily(vehicle),
        itemFamily.Decal => DecalList.GetFamily(kind),
        itemFamily.Consumable => ConsumableList.GetFamily(kind),
        itemFamily.Skin => skinList.GetFamily(kind),
        _ => nonConsumableList.GetFamily(kind),
    };

    /// <summary>
    /// Returns the upgrades of a vehicle. They are the same for all, but a vehicle with a fixed gun can't have the drive that
    /// turns the turret.
    /// </summary>
    private static NonConsumableFamily? FindVehicleFamily(string vehicle)
    {
        var family = nonConsumableList.GetFamily(itemFamily.Vehicle);
        if (family is null || !Numbers.AreClose(TankLibrary.GetTankDataForId(vehicle).turretSpeed, 0))
            return family;
        family = family.Clone();
        family.RemoveItemUpgrade(GameConsts.k_INC_TurretTurnN2);
        return family;
    }

    private static IItemUpgrade[] GetMyItems(string vehicle, itemFamily kind)
    {
        if (PlayerDataManager.Instance is not { } data)
            return [];
        return kind switch
        {
            itemFamily.Vehicle => [.. data.GetUnlockedTank(vehicle).UpgradeItem ?? []],
            itemFamily.Decal => [.. data.GetMyDecalItems()],
            itemFamily.Consumable => [.. data.GetMyConsumableItems()],
            itemFamily.Skin => [.. data.GetMySkinItems()],
            _ => [.. data.GetMyNonConsumableItems()],
        };
    }

    private static FamilyUpgrade<T> Filter<T>(
        FamilyUpgrade<T> family, IReadOnlyCollection<string> names) where T : ItemUpgradeBase =>
        family.With([.. family.m_itemList.Where(item => names.Contains(item.itemName)).Reverse()]);
}
