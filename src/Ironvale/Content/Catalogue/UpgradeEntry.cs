using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items.Goods;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>An upgrade of a vehicle, a piece of equipment, or an upgrade of one. Its text is "upgrade.ID".</summary>
/// <param name="Id">Names it in profiles, prices and links.</param>
/// <param name="Picture">One of <see cref="GoodsPictures"/>.</param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">Coins. Equipment costs twice as much for each thing of its family that the player has.</param>
/// <param name="Needs">What must be owned first.</param>
/// <param name="Select">Whether it can be equipped; else it improves the first thing among its needs that can.</param>
/// <param name="Artefact">What it places. Until that exists, neither it nor its upgrades are offered.</param>
/// <param name="Auto">Whether that appears by itself.</param>
/// <param name="Steps">Dots on its picture.</param>
/// <param name="Speed">A share, 0.1 being a tenth more; so are the following ones.</param>
/// <param name="Armor">Of the armour.</param>
/// <param name="FireRate">Of the shots per second.</param>
/// <param name="Reach">Of the speed with which shots leave.</param>
/// <param name="View">Of the distance at which it notices others.</param>
/// <param name="Blast">Of the blast's radius.</param>
/// <param name="Count">How many more of them.</param>
public sealed record UpgradeEntry(
    [MinLength(1)] string Id,
    string Picture,
    [Range(1, 6)] int Level,
    [Range(0, 10_000)] int Cost,
    List<string>? Needs = null,
    bool Select = false,
    ArtefactType Artefact = ArtefactType.none,
    bool Auto = false,
    [Range(0, 4)] int Steps = 0,
    [Range(0, 1)] float Speed = 0,
    [Range(0, 1)] float Armor = 0,
    [Range(0, 1)] float FireRate = 0,
    [Range(0, 1)] float Reach = 0,
    [Range(0, 2)] float View = 0,
    [Range(0, 2)] float Blast = 0,
    [Range(0, 10)] int Count = 0)
{
    /// <summary>Whether matches know the equipment that the item is, or improves.</summary>
    public static bool CanBeUsed(ItemUpgradeArtefact item, ArtefactDefinitionList artefacts) =>
        ItemUpgradeBase.GetFirstSelectItem(item) is not ItemUpgradeArtefact { artefactType: not ArtefactType.none and var kind }
        || artefacts.Find(kind) is not null;

    internal NonConsumableItem ToItem(FamilyEntry family, ArtefactDefinitionList artefacts) => new()
    {
        itemName = Id,
        img = GoodsPictures.Require("Catalogue/upgrades.json", Id, Picture, Steps),
        isSelect = Select,
        m_cost = Cost,
        minLevel = Level,
        showDesc = true,
        showTankDatasheet = family.Kind == itemFamily.Vehicle,
        showMyDatasheet = family.Kind is itemFamily.Mine or itemFamily.MgStand or itemFamily.Drone,
        preReqStr = Needs,
        artefactType = Artefact,
        autoCreateFrefab = Auto,
        weaponID = artefacts.Find(Artefact)?.weapon ?? Weapon.none,
        addOnSpeed = Speed,
        addOnArmor = Armor,
        addOnFiresPerSecond = FireRate,
        addOnFireLaucher = Reach,
        addOnRangeView = View,
        addOnRangeInpact = Blast,
        addCount = Count,
    };
}
