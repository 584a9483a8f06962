using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Items;

/// <summary>
/// The properties of one kind of equipment (an artefact in the code's names). To apply an owner's upgrades, copy it with
/// <c>with</c>.
/// </summary>
public sealed record ArtefactDefinition
{
    public string id { get; init; } = "";

    public ArtefactType artefactType { get; init; }

    /// <summary>Whether the vehicle carries the equipment as a secondary weapon.</summary>
    public bool ActiveOnSecondaryWeapon { get; init; }

    public itemFamily familyType { get; init; }

    /// <summary>The weapon that the equipment fires, or that it is itself, like a mine.</summary>
    public Weapon weapon { get; init; }

    /// <summary>The range of view in metres.</summary>
    public float rangeView { get; init; }

    /// <summary>The speed in metres per second.</summary>
    public float speed { get; init; }

    /// <summary>The percentage of the damage by shots and explosions that the equipment doesn't take.</summary>
    public float armor { get; init; }

    public float firesPerSecond { get; init; }

    /// <summary>The speed of the weakest shot in metres per second.</summary>
    public float minLaunchForce { get; init; }

    public float maxLaunchForce { get; init; }

    /// <summary>Seconds for which the trigger must be held until the shot has its greatest speed.</summary>
    public float chargeTime { get; init; }

    /// <summary>The ammunition; negative for endless ammunition.</summary>
    public short countAmmo { get; init; }

    /// <summary>The icon.</summary>
    public Texture? texture { get; init; }

    /// <summary>The model of the equipment, and of items on the map that contain it.</summary>
    public Template? displayPrefab { get; init; }

    /// <summary>The template of the equipment. Mines have none: they are created as the projectile of their weapon.</summary>
    public Template? GameObjectPrefab { get; init; }

    /// <summary>How many pieces a vehicle carries besides the first one. Some vehicles add to this number.</summary>
    public int addCount { get; init; }

    /// <summary>An addition to the explosion's force as a share; 0.2 adds a fifth.</summary>
    public float addOnExplosionForce { get; init; }

    /// <summary>An addition to the explosion's radius as a share.</summary>
    public float addOnRangeInpact { get; init; }

    /// <summary>How many pieces of the kind an owner can have on the map at the same time; 0 for no limit.</summary>
    public int maxPerItem { get; init; }

    /// <summary>The points for destroying a piece.</summary>
    public int poins { get; init; }
}
