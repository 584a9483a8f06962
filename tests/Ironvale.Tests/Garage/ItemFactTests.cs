/*
 * Checks the garage's texts against the numbers that the game's data yields. One test compares a
 * turret's distance fact with a fixed value. The other walks the whole upgrade library, reads the
 * percentage in each text and looks for it among the growth factors from GainsOf, which applies
 * the upgrade and divides the new values by the old ones.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Weapons;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.UI;

namespace Ironvale.Tests.Garage;

/// <summary>The garage's texts about equipment and upgrades are true.</summary>
public class ItemFactTests : ScreenTest
{
    /// <summary>The item's description in the garage names how far the turret sees. Its gun may reach farther.</summary>
    [Theory]
    [InlineData("INC_mgStand", 24)]
    [InlineData("INC_TurretMissile4", 30)]
    [InlineData("INC_TurretMissileTwin6", 34)]
    public void The_card_of_a_turret_names_the_distance_at_which_it_is_dangerous(string item, float metres)
    {
        // Single also fails when the distance is missing or listed twice.
        var facts = ItemFact.Of(UpgradeLibrary.nonConsumableList.FindByName(item)!);
        Assert.Equal(metres, Assert.Single(facts, static fact => fact.Key == "UpgradePanel.tx_distance").Value, 0.1f);
    }

    [Fact]
    public void An_upgrade_adds_the_share_that_its_text_names()
    {
        new SceneObject("Weapons").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        var wrong = new List<string>();
        foreach (var item in UpgradeLibrary.nonConsumableList.familyList.SelectMany(static family => family.m_itemList))
        {
            var text = Strings.GetUpgradeText(item.itemName);
            // This upgrade lets a seeking mine notice enemies from farther away. The garage doesn't show that distance.
            if (Regex.Match(text, @"(\d+)%") is not { Success: true } share || item.itemName == "INC_MineSeekSpeed6")
                continue;
            // A text with "25%" promises the factor 1.25. Only the first percentage in a text
            // counts, and texts without one were skipped above.
            var promised = 1 + int.Parse(share.Groups[1].Value, CultureInfo.InvariantCulture) / 100f;
            // One matching factor is enough, whichever value it belongs to. A 0/0 ratio is NaN and
            // never matches.
            if (!GainsOf(item).Any(gain => MathF.Abs(gain - promised) < 0.001f))
                wrong.Add($"{text}: {string.Join(", ", GainsOf(item))}");
        }
        // Mismatches are collected first, so one run reports them all.
        Assert.Empty(wrong);
    }

    /// <summary>Returns the factor by which each value grows.</summary>
    private static IEnumerable<float> GainsOf(NonConsumableItem item)
    {
        if (item.family == itemFamily.Vehicle)
        {
            var own = PlayerDataManager.Instance!.SelectedTank;
            var vehicle = TankLibrary.GetTankDataForId(own);
            var upgraded = item.ApplyAddOn(new UnlockTank { tankID = own }, pSimulate: true);
            // Both sides start from the same vehicle data, and the blank UnlockTank serves as the
            // baseline without upgrades.
            var (now, then) = (VehicleFacts.Of(vehicle, new UnlockTank()), VehicleFacts.Of(vehicle, upgraded));
            var force = upgraded.ApplyAddOn(vehicle, applyDebuffer: false).primaryWeapon.maxLaunchForce;
            return
            [
                then.Speed / now.Speed, then.Armor / now.Armor, then.FireRate / now.FireRate,
                force / vehicle.primaryWeapon.maxLaunchForce,
            ];
        }
        var equipment = (NonConsumableItem)ItemUpgradeBase.GetFirstSelectItem(item)!;
        // ApplyAddOn changes its first argument, so a clone takes the upgrade and the equipment
        // keeps the old values.
        var better = (NonConsumableItem)equipment.Clone()!;
        NonConsumableItem.ApplyAddOn(better, item);
        // Zip pairs facts by position, so both lists must have the same order.
        return ItemFact.Of(equipment).Zip(ItemFact.Of(better), static (now, then) => then.Value / now.Value);
    }
}
