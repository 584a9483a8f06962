using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>The values by which players compare vehicles.</summary>
/// <param name="Damage">The damage of a direct hit.</param>
/// <param name="Speed">The speed in metres per second.</param>
/// <param name="Armor">The percentage of damage that the armour absorbs.</param>
/// <param name="FireRate">The number of shots in a second.</param>
/// <param name="Reach">The range in metres.</param>
public readonly record struct VehicleFacts(float Damage, float Speed, float Armor, float FireRate, float Reach)
{
    private static (TankLibrary? Library, VehicleFacts Facts) s_best;

    /// <summary>For each value, the highest one that any vehicle reaches with all upgrades.</summary>
    public static VehicleFacts Best
    {
        get
        {
            if (s_best.Library != TankLibrary.Instance)
                s_best = (TankLibrary.Instance, FindBest());
            return s_best.Facts;
        }
    }

    /// <summary>The values of a vehicle in perfect repair, with its upgrades.</summary>
    public static VehicleFacts Of(TankTypeDefinition vehicle, UnlockTank owned)
    {
        var upgraded = owned.ApplyAddOn(vehicle, applyDebuffer: false);
        var weapon = upgraded.primaryWeapon;
        var damage = InventoryManager.Instance?.GetItem(weapon.weapon).m_MaxDamage ?? 0;
        var reach = vehicle.displayPrefab?.Original.Get<TurretBaseRender>()?.CalcMaxDist(weapon.maxLaunchForce) ?? 0;
        return new VehicleFacts(owned.ApplyAddOnDamage(damage), upgraded.speed, upgraded.armor, weapon.firesPerSecond, reach);
    }

    private static VehicleFacts FindBest()
    {
        var complete = new UnlockTank();
        foreach (var item in UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Vehicle)?.m_itemList ?? [])
            complete = item.ApplyAddOn(complete, pSimulate: true);
        var best = default(VehicleFacts);
        for (var i = 0; i < TankLibrary.GetNumberOfDefinitions(); i++)
        {
            var facts = Of(TankLibrary.GetTankDataForIndex(i), complete);
            best = new VehicleFacts(
                MathF.Max(best.Damage, facts.Damage), MathF.Max(best.Speed, facts.Speed), MathF.Max(best.Armor, facts.Armor),
                MathF.Max(best.FireRate, facts.FireRate), MathF.Max(best.Reach, facts.Reach));
        }
        return best;
    }
}
