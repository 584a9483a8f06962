using Ironvale.Engine.Graphics;
using Ironvale.Profile;

namespace Ironvale.Combat.Weapons;

/// <summary>All that is fixed about a kind of secondary equipment, or the same with what its owner has improved.</summary>
public sealed record ArtefactDefinition
{
    /// <summary>Stands for a kind that has no definition.</summary>
    public static readonly ArtefactDefinition Blank = new();

    public string id { get; init; } = "";

    public ArtefactType artefactType { get; init; }

    public bool ActiveOnSecondaryWeapon { get; init; }

    public itemFamily familyType { get; init; }

    /// <summary>What it fires, or is.</summary>
    public Weapon weapon { get; init; }

    public float rangeView { get; init; }

    public float speed { get; init; }

    public float armor { get; init; }

    public float firesPerSecond { get; init; }

    public float minLaunchForce { get; init; }

    public float maxLaunchForce { get; init; }

    public float chargeTime { get; init; }

    public short countAmmo { get; init; }

    /// <summary>Its picture in menus.</summary>
    public Texture? texture { get; init; }

    public Template? displayPrefab { get; init; }

    /// <summary>What is placed in the match; none for what is placed as a weapon's projectile.</summary>
    public Template? GameObjectPrefab { get; init; }

    /// <summary>In a vehicle's stock: how many more it brings. When it is placed at once: how many besides the first.</summary>
    public int addCount { get; init; }

    /// <summary>A share of the force of what it launches.</summary>
    public float addOnExplosionForce { get; init; }

    /// <summary>A share of the radius of what it launches.</summary>
    public float addOnRangeInpact { get; init; }

    /// <summary>How many an owner may have at a time; 0 for any number.</summary>
    public int maxPerItem { get; init; }

    /// <summary>For destroying one, unless the remote settings say otherwise.</summary>
    public int poins { get; init; }
}
