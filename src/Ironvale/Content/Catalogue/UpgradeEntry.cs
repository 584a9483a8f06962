using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items.Goods;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The settings of an item in the garage: an upgrade of a vehicle, a piece of equipment, or an upgrade of such a piece.
/// </summary>
/// <param name="Id">
/// The item's name in profiles, in prices, and in links that open the item. "upgrade." and this name are the translation key of
/// its text.
/// </param>
/// <param name="Picture">The name of its picture, one of <see cref="GoodsPictures"/>.</param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">
/// The price in coins. For mines, gun stands, drones and radars it doubles with each item of the family that the player owns, up
/// to a limit.
/// </param>
/// <param name="Needs">The items of which the player must own at least one first.</param>
/// <param name="Select">
/// Whether the item can be equipped. An item that can't be equipped improves one that can: the item that it needs or, if that
/// can't be equipped either, the one that the needed item improves.
/// </param>
/// <param name="Artefact">
/// The equipment that the item places. The item and its upgrades are offered only if that equipment exists.
/// </param>
/// <param name="Auto">Whether the equipment appears by itself in a match, so that the player needn't place it.</param>
/// <param name="Steps">The number of marks on the picture, which tell the steps of an upgrade apart.</param>
/// <param name="Speed">The share that it adds to the speed: 0.1 is a tenth more.</param>
/// <param name="Armor">The share that it adds to the armour.</param>
/// <param name="FireRate">The share that it adds to the rate of fire.</param>
/// <param name="Reach">The share that it adds to the speed of shots, and so to the range.</param>
/// <param name="View">The share that it adds to the distance at which the equipment notices enemies.</param>
/// <param name="Blast">The share that it adds to the radius of explosions.</param>
/// <param name="Count">How many more pieces of the equipment, such as mines, a vehicle carries.</param>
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
    /// <summary>
    /// Whether the equipment that an item is or improves exists in matches. Also true for items that have nothing to do with
    /// equipment.
    /// </summary>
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
