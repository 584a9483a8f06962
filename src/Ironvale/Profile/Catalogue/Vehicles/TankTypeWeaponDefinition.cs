using Ironvale.Combat.Weapons;

namespace Ironvale.Profile.Catalogue;

/// <summary>A vehicle's main gun.</summary>
public sealed record TankTypeWeaponDefinition
{
    /// <summary>What it fires.</summary>
    public Weapon weapon { get; init; }

    public float firesPerSecond { get; init; }

    /// <summary>How fast its shots leave, in metres per second.</summary>
    public float minLaunchForce { get; init; }

    public float maxLaunchForce { get; init; }

    /// <summary>Seconds from the lowest to the highest launch force.</summary>
    public float chargeTime { get; init; }

    /// <summary>Negative for a gun that never runs dry.</summary>
    public short countAmmo { get; init; }

    /// <summary>How hard a shot pushes the whole vehicle back.</summary>
    public float retreat { get; init; }

    /// <summary>How far a shot throws the barrel back, in metres.</summary>
    public float fireRecoilMagnitude { get; init; }

    /// <summary>How many recoils would fit into a second.</summary>
    public float fireRecoilSpeed { get; init; }

    /// <summary>Where the barrel is, from 0 to 1, over the time of a recoil.</summary>
    public Curve fireRecoilCurve { get; init; } = new();

    /// <summary>A share of the force of its blasts, 0.2 being a fifth more.</summary>
    public float addOnExplosion { get; init; }
}
