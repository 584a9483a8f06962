using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// An upgrade that stays: of a vehicle, or of the equipment that vehicles carry. Add-ons are shares, 0.2 being a fifth more.
/// </summary>
public sealed partial class NonConsumableItem : ItemUpgradeArtefact
{
    /// <summary>Of the item's artefact.</summary>
    public Weapon weaponID { get; set; }

    public float addOnRangeView { get; set; }

    /// <summary>The explosion's radius.</summary>
    public float addOnRangeInpact { get; set; }

    public float addOnFireLaucher { get; set; }
    public float addOnLife { get; set; }
    public float addOnExplosionForce { get; set; }
    public float addOnSpeed { get; set; }
    public float addOnArmor { get; set; }
    public float addOnFiresPerSecond { get; set; }

    /// <summary>How many more of the artefact.</summary>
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

    /// <summary>The vehicle with this upgrade. Simulated, only its sums change: it doesn't own the item.</summary>
    public UnlockTank ApplyAddOn(UnlockTank pUsertank, bool pSimulate)
    {
        var upgraded = pUsertank with
        {
            addOnArmor = pUsertank.addOnArmor + addOnArmor,
            addOnExplosion = pUsertank.addOnExplosion + addOnExplosionForce,
            addOnFireLaucher = pUsertank.addOnFireLaucher + addOnFireLaucher,
            addOnFiresPerSecond = pUsertank.addOnFiresPerSecond + addOnFiresPerSecond,
            addOnSpeed = pUsertank.addOnSpeed + addOnSpeed,
        };
        if (pSimulate)
            return upgraded;
        upgraded = upgraded with { UpgradeItem = [.. pUsertank.UpgradeItem ?? [], this] };
        // What costs nothing came with the vehicle.
        if (upgraded.UpgradeItem.Count(static item => item.m_cost > 0) > 2 && PlayerDataManager.Instance is { } data)
            data.ReportAchievement(data.CurrentUserID, GameConsts.achievement_reinforced_tank, pSilent: false);
        return upgraded;
    }

    /// <summary>Adds an upgrade's add-ons to the equipment that it improves.</summary>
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

    public float ApplyAddOnDamage(float damage) => (1 + addOnExplosionForce) * damage;

    public float ApplyAddOnExplosionRadius(float radius) => (1 + addOnRangeInpact) * radius;

    /// <summary>Adds to an owned piece of equipment what it would gain by buying an item with all that the item needs.</summary>
    /// <param name="pMyItem">A copy that may be changed.</param>
    /// <param name="pSimuItem">The item to buy.</param>
    /// <param name="pMyItens">What the player owns: it counts already.</param>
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
