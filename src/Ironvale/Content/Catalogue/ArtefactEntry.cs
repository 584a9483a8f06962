using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a piece of equipment, as "Catalogue/artefacts.json" has them.</summary>
/// <param name="Id">The name for readers of the file and of error messages.</param>
/// <param name="Kind">The kind of equipment. Each kind has at most one entry.</param>
/// <param name="Family">
/// The family to which the equipment and its upgrades belong. Some vehicles carry more pieces of one family than others do.
/// </param>
/// <param name="Weapon">The weapon that the equipment itself is, such as a mine. Equipment with a gun has none.</param>
/// <param name="View">The distance at which the equipment notices enemies, in metres.</param>
/// <param name="Template">
/// The template that is placed. Mines have none: the game places the projectile of their weapon instead.
/// </param>
/// <param name="Model">
/// The template of the model that pick-ups with this equipment show, and the equipment itself if its template has no model.
/// </param>
/// <param name="Carried">Whether the player uses it as a secondary weapon.</param>
/// <param name="Speed">Its speed in metres per second.</param>
/// <param name="Armor">The percentage of the damage by shots and explosions that it is spared.</param>
/// <param name="Gun">Its gun, if it has one.</param>
/// <param name="Extra">How many pieces a vehicle has besides the first one.</param>
/// <param name="Limit">How many a player can have on the map at the same time, or 0 for any number.</param>
/// <param name="Points">The score for destroying one.</param>
public sealed record ArtefactEntry(
    [MinLength(1)] string Id,
    ArtefactType Kind,
    itemFamily Family,
    Weapon Weapon = Weapon.none,
    [Range(0, 100)] float View = 0,
    string Template = "",
    string Model = "",
    bool Carried = true,
    [Range(0, 40)] float Speed = 0,
    [Range(0, 100)] float Armor = 0,
    GunEntry? Gun = null,
    [Range(0, 50)] int Extra = 0,
    [Range(0, 50)] int Limit = 0,
    [Range(0, 1000)] int Points = 0)
{
    private const string File = "Catalogue/artefacts.json";

    public static ArtefactDefinitionList ReadAll()
    {
        var entries = ContentFile.ReadList<ArtefactEntry>(File);
        foreach (var kind in entries.GroupBy(static entry => entry.Kind))
        {
            if (kind.Key == ArtefactType.none || kind.Count() > 1)
                throw ContentFile.Fail(
                    File,
                    kind.Last().Id,
                    kind.Key == ArtefactType.none ? "it needs a kind." : $"{kind.Key} has an entry already.");
        }
        return new([.. entries.Select(static entry => entry.ToDefinition())]);
    }

    private ArtefactDefinition ToDefinition() => new()
    {
        id = Id,
        artefactType = Kind,
        ActiveOnSecondaryWeapon = Carried,
        familyType = Family,
        weapon = Gun?.Weapon ?? Weapon,
        rangeView = View,
        speed = Speed,
        armor = Armor,
        firesPerSecond = Gun?.FiresPerSecond ?? 0,
        minLaunchForce = Gun?.MinForce ?? 0,
        maxLaunchForce = Gun?.MaxForce ?? 0,
        chargeTime = Gun?.ChargeTime ?? 0,
        countAmmo = Gun?.Ammunition ?? 0,
        texture = ArtefactIcons.Of(Kind),
        displayPrefab = GameTemplates.Require(File, Id, Model),
        GameObjectPrefab = GameTemplates.Require(File, Id, Template),
        addCount = Extra,
        maxPerItem = Limit,
        poins = Points,
    };
}
