using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Items;

/// <summary>What one kind of artefact is and can do. An owner's upgrades make changed copies with <c>with</c>.</summary>
public sealed record ArtefactDefinition
{
    public string id { get; init; } = "";

    public ArtefactType artefactType { get; init; }

    /// <summary>Whether the vehicle carries it as a secondary weapon.</summary>
    public bool ActiveOnSecondaryWeapon { get; init; }

    public itemFamily familyType { get; init; }

    /// <summary>What it fires, or is.</summary>
    public Weapon weapon { get; init; }

    /// <summary>How far it notices others, in metres.</summary>
    public float rangeView { get; init; }

    /// <summary>Metres per second.</summary>
    public float speed { get; init; }

    /// <summary>Percent of the damage that it doesn't take.</summary>
    public float armor { get; init; }

    public float firesPerSecond { get; init; }

    /// <summary>How fast its gun's shots leave, in metres per second.</summary>
    public float minLaunchForce { get; init; }

    public float maxLaunchForce { get; init; }

    /// <summary>Seconds from the lowest to the highest launch force.</summary>
    public float chargeTime { get; init; }

    /// <summary>Negative for a gun that never runs dry.</summary>
    public short countAmmo { get; init; }

    /// <summary>Its icon.</summary>
    public Texture? texture { get; init; }

    /// <summary>The render model of the instances and of pick-ups that hold one.</summary>
    public Template? displayPrefab { get; init; }

    /// <summary>What an instance is made from. Mines have none: they are laid as the ammunition of their weapon.</summary>
    public Template? GameObjectPrefab { get; init; }

    /// <summary>How many more are made with each placement.</summary>
    public int addCount { get; init; }

    /// <summary>A share of the explosion's force, 0.2 being a fifth more.</summary>
    public float addOnExplosionForce { get; init; }

    /// <summary>A share of the explosion's radius.</summary>
    public float addOnRangeInpact { get; init; }

    /// <summary>How many of the kind an owner can have at once; 0 for any number.</summary>
    public int maxPerItem { get; init; }

    /// <summary>Score for destroying one.</summary>
    public int poins { get; init; }
}
