using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>The sums of all upgrades in the catalogue. A match server accepts no greater upgrades from clients.</summary>
public static class BestUpgrades
{
    private static readonly Dictionary<(itemFamily, ArtefactType), NonConsumableItem> Sums = [];
    private static NonConsumableList? summedUp;

    /// <summary>The sum of all upgrades of a vehicle.</summary>
    public static NonConsumableItem OfVehicles => Sum(itemFamily.Vehicle, ArtefactType.none);

    /// <summary>The sum of all upgrades of one kind of equipment.</summary>
    public static NonConsumableItem Of(ArtefactType kind) => Sum(ArtefactLibrary.DefinitionOf(kind).familyType, kind);

    private static NonConsumableItem Sum(itemFamily family, ArtefactType kind)
    {
        if (summedUp != UpgradeLibrary.nonConsumableList)
        {
            summedUp = UpgradeLibrary.nonConsumableList;
            Sums.Clear();
        }
        if (Sums.TryGetValue((family, kind), out var known))
            return known;
        var sum = new NonConsumableItem();
        foreach (var item in summedUp.GetFamily(family)?.m_itemList ?? [])
        {
            if (family == itemFamily.Vehicle
                || (ItemUpgradeBase.GetFirstSelectItem(item) is ItemUpgradeArtefact root && root.artefactType == kind))
                NonConsumableItem.ApplyAddOn(sum, item);
        }
        return Sums[(family, kind)] = sum;
    }
}
