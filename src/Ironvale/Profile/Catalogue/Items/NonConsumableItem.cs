using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// A piece of equipment, or a permanent upgrade of a vehicle or of equipment. The properties whose names begin with "addOn" are
/// shares: 0.2 adds a fifth.
/// </summary>
public sealed partial class NonConsumableItem : ItemUpgradeArtefact
{
    /// <summary>For equipment: its weapon, such as a turret's gun. A mine is itself the weapon.</summary>
    public Weapon weaponID { get; set; }

    public float addOnRangeView { get; set; }

    /// <summary>The share that is added to the explosion's radius.</summary>
    public float addOnRangeInpact { get; set; }

    public float addOnFireLaucher { get; set; }
    public float addOnLife { get; set; }
    public float addOnExplosionForce { get; set; }
    public float addOnSpeed { get; set; }
    public float addOnArmor { get; set; }
    public float addOnFiresPerSecond { get; set; }

    /// <summary>How many more pieces of the equipment, such as mines, the vehicle carries because of this item.</summary>
    public int addCount { get; set; }

    public override bool Enabled => KvRemoteSettings.NonConsumableEnable(itemName, m_enable);

    public override ArtefactDefinition ApplyAddOn(ArtefactDefinition definition) => definition with
    {
        rangeView = definition.rangeView * (1 + addOnRangeView),
        speed = definition.speed * (1 + addOnSpeed),
        armor = definition.armor * (1 + addOnArmor),
        firesPerSecond = definition.firesPerSecond * (1 + addOnFiresPerSecond),
        maxLaunchForce = definition.maxLaunchForce * (1 + addOnFireLaucher),
        addCount = definition.addCount + addCount,
        addOnExplosionForce = definition.addOnExplosionForce + addOnExplosionForce,
        addOnRangeInpact = definition.addOnRangeInpact + addOnRangeInpact,
    };

    /// <summary>
    /// Returns the vehicle with this upgrade. Unless <paramref name="pSimulate"/> is true, it counts towards the player's
    /// achievements.
    /// </summary>
    public UnlockTank ApplyAddOn(UnlockTank pUsertank, bool pSimulate)
    {
        var upgraded = pUsertank with { UpgradeItem = [.. pUsertank.UpgradeItem ?? [], this] };
        // Upgrades that cost nothing come with every vehicle, so they don't count for the achievement.
        if (!pSimulate && upgraded.UpgradeItem.Count(static item => item.m_cost > 0) > 2
            && PlayerDataManager.Instance is { } data)
            data.ReportDeed(data.CurrentUserID, Deed.UpgradeVehicleThrice);
        return upgraded;
    }

    /// <summary>Adds the add-ons of the second item to those of the first.</summary>
    public static void ApplyAddOn(NonConsumableItem pItem, NonConsumableItem itemRef)
    {
        pItem.addOnArmor += itemRef.addOnArmor;
        pItem.addOnExplosionForce += itemRef.addOnExplosionForce;
        pItem.addOnFireLaucher += itemRef.addOnFireLaucher;
        pItem.addOnFiresPerSecond += itemRef.addOnFiresPerSecond;
        pItem.addOnLife += itemRef.addOnLife;
        pItem.addOnRangeInpact += itemRef.addOnRangeInpact;
        pItem.addOnRangeView += itemRef.addOnRangeView;
        pItem.addOnSpeed += itemRef.addOnSpeed;
        pItem.addCount += itemRef.addCount;
    }

    /// <summary>Returns a copy of this equipment with what the player's upgrades add to it.</summary>
    /// <param name="mine">The player's equipment and upgrades.</param>
    internal NonConsumableItem With(IEnumerable<IItemUpgrade> mine)
    {
        // Only the catalogue's items have links to what they need. Its equipment also has no add-ons of upgrades, which older
        // versions of the game have saved with the player's own.
        var catalogue = UpgradeLibrary.nonConsumableList;
        var improved = (NonConsumableItem)(catalogue.FindByName(itemName) ?? this).Snapshot();
        improved.m_enable = true;
        foreach (var upgrade in mine.OfType<NonConsumableItem>().DistinctBy(static item => item.itemName))
        {
            if (catalogue.FindByName(upgrade.itemName) is { isSelect: false } authored
                && GetFirstSelectItem(authored)?.itemName == itemName)
                ApplyAddOn(improved, upgrade);
        }
        return improved;
    }

    public float ApplyAddOnDamage(float damage) => (1 + addOnExplosionForce) * damage;

    public float ApplyAddOnExplosionRadius(float radius) => (1 + addOnRangeInpact) * radius;

    /// <summary>
    /// Adds to a piece of equipment the add-ons that it would gain if the player bought an item and everything that the item
    /// needs.
    /// </summary>
    /// <param name="pMyItem">A copy of the owned equipment; this method changes it.</param>
    /// <param name="pSimuItem">The item to buy.</param>
    /// <param name="pMyItens">The items that the player owns; their add-ons are counted already.</param>
    public static void SimulateAddOnRecursive(
        NonConsumableItem pMyItem, NonConsumableItem pSimuItem, IReadOnlyList<IItemUpgrade> pMyItens)
    {
        if (FamilyUpgradeBase.getItemInList(pSimuItem, pMyItens) is null
            && GetFirstSelectItem(pSimuItem)?.itemName == pMyItem.itemName)
            ApplyAddOn(pMyItem, pSimuItem);
        foreach (var needed in pSimuItem.preReq ?? [])
            SimulateAddOnRecursive(pMyItem, (NonConsumableItem)needed, pMyItens);
    }
}
