using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Rewards;

/// <summary>Tells players what they can buy from a rank on.</summary>
internal static class RankGoods
{
    /// <summary>One line for the vehicles that the player doesn't own and one for the other things; none for a rank that brings only coins.</summary>
    public static List<string> Describe(int rank)
    {
        var vehicles = Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions())
            .Select(TankLibrary.GetTankDataForIndex)
            .Where(vehicle => vehicle.enabled && vehicle.minLevel == rank
                && !PlayerDataManager.Instance!.IsTankUnlocked(vehicle.id))
            .Select(static vehicle => Strings.GetValue(vehicle.name))
            .ToList();
        IEnumerable<IFamilyUpgrade> families =
        [
            .. UpgradeLibrary.nonConsumableList.familyList, .. UpgradeLibrary.ConsumableList.familyList,
            .. UpgradeLibrary.DecalList.familyList, .. UpgradeLibrary.skinList.familyList,
        ];
        var items = families.SelectMany(static family => family.itemList).Count(item => item.Enabled && item.minLevel == rank);
        var lines = new List<string>();
        if (vehicles.Count > 0)
            lines.Add(Strings.GetValue("CareerPanel.tx_vehicles", string.Join(", ", vehicles)));
        if (items > 0)
            lines.Add(Strings.GetValue("CareerPanel.tx_items", items));
        return lines;
    }
}
