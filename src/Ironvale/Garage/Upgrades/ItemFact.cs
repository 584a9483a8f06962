using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>One value of a vehicle or of a piece of equipment.</summary>
/// <param name="Key">The key of the value's name in the texts.</param>
/// <param name="Icon">The value's icon, from <see cref="Icons"/>.</param>
/// <param name="Format">The number format with the unit.</param>
/// <param name="Value">The value in that unit, with the upgrades.</param>
/// <param name="AddOn">The share that upgrades add to the value: 0.2 adds a fifth.</param>
public readonly record struct ItemFact(string Key, string Icon, string Format, float Value, float AddOn)
{
    private const float k_kilometresPerHour = 3.6f;

    /// <summary>The values of a piece of equipment with its upgrades; empty for the family Radar.</summary>
    public static List<ItemFact> Of(NonConsumableItem item)
    {
        var artefact = ArtefactLibrary.Instance?.GetDataForId(item.artefactType) ?? new ArtefactDefinition();
        if (artefact.artefactType == ArtefactType.none)
        {
            Log.Error($"no ArtefactID {item.artefactType} found for NonConsumableItem {item.itemName}");
            return [];
        }
        var upgraded = item.ApplyAddOn(artefact);
        var weapon = InventoryManager.Instance?.GetItem(artefact.weapon) ?? WeaponDefItem.Empty;
        var damage = new ItemFact(
            "UpgradePanel.tx_damage", Icons.Explosion, "{0:N1}", item.ApplyAddOnDamage(weapon.m_MaxDamage),
            item.addOnExplosionForce);
        var speed = new ItemFact(
            "UpgradePanel.tx_speed", Icons.Gauge, "{0:N0} km/h", upgraded.speed * k_kilometresPerHour, item.addOnSpeed);
        var fire = new ItemFact(
            "UpgradePanel.tx_fire", Icons.Gears, "{0:N2}/s", upgraded.firesPerSecond, item.addOnFiresPerSecond);
        return item.family switch
        {
            itemFamily.Drone =>
            [
                damage, speed, new("UpgradePanel.tx_amor", Icons.Shield, "{0:N1}", upgraded.armor, item.addOnArmor), fire,
                Distance(upgraded.rangeView, item.addOnRangeView),
            ],
            itemFamily.MgStand => [damage, fire, Distance(MathF.Min(upgraded.rangeView, ReachOf(upgraded)), item.addOnRangeView)],
            itemFamily.Mine when upgraded.speed > 0 => [damage, speed, Blast()],
            itemFamily.Mine => [damage, Blast()],
            _ => [],
        };

        ItemFact Blast() => Distance(item.ApplyAddOnExplosionRadius(weapon.m_ExplosionRadius), item.addOnRangeInpact);
    }

    /// <summary>For each value, the highest one that any item of the family reaches with all upgrades.</summary>
    public static Dictionary<string, float> BestOf(IFamilyUpgrade family)
    {
        var best = new Dictionary<string, float>();
        foreach (var item in family.itemList.OfType<NonConsumableItem>().Where(static item =>
            item is { isSelect: true, Enabled: true }))
        {
            var complete = (NonConsumableItem)item.Clone()!;
            foreach (var upgrade in family.itemList.OfType<NonConsumableItem>())
            {
                if (upgrade.itemName != item.itemName && ItemUpgradeBase.GetFirstSelectItem(upgrade)?.itemName == item.itemName)
                    NonConsumableItem.ApplyAddOn(complete, upgrade);
            }
            foreach (var fact in Of(complete))
                best[fact.Key] = MathF.Max(fact.Value, best.GetValueOrDefault(fact.Key));
        }
        return best;
    }

    private static ItemFact Distance(float metres, float addOn) =>
        new("UpgradePanel.tx_distance", Icons.Bullseye, "{0:N0} m", metres, addOn);

    /// <summary>
    /// The distance that the gun could reach, regardless of how far it sees. It is computed from the model in the match, because
    /// the model in the garage has no muzzle.
    /// </summary>
    private static float ReachOf(ArtefactDefinition gun) =>
        gun.GameObjectPrefab?.Original.Get<RenderBase>()?.m_PrefabRender?.Original.Get<TurretBaseRender>()
            ?.CalcMaxDist(gun.maxLaunchForce) ?? 0;
}
