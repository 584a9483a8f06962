using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A piece of equipment as "Catalogue/artefacts.json" describes it.</summary>
/// <param name="Id">For people.</param>
/// <param name="Kind">Each has at most one entry.</param>
/// <param name="Family">In whose slots it goes.</param>
/// <param name="Weapon">What it is, if it has no gun.</param>
/// <param name="View">How far it notices others, in metres.</param>
/// <param name="Template">What is placed. Mines need none: they are laid as the projectile of their weapon.</param>
/// <param name="Model">The template of its look, for those that can have several and for pick-ups.</param>
/// <param name="Carried">Whether the player fires it as a secondary weapon.</param>
/// <param name="Speed">Metres per second.</param>
/// <param name="Armor">Percent of the damage that it doesn't take.</param>
/// <param name="Gun">If it shoots.</param>
/// <param name="Extra">How many more are in stock, or placed at once.</param>
/// <param name="Limit">How many a player can have at once; 0 for any number.</param>
/// <param name="Points">Score for destroying one.</param>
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
