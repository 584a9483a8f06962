using Ironvale.Combat.Weapons;

namespace Ironvale.Profile.Catalogue;

/// <summary>A vehicle's main gun.</summary>
public sealed record TankTypeWeaponDefinition
{
    /// <summary>The projectile that the gun fires.</summary>
    public Weapon weapon { get; init; }

    public float firesPerSecond { get; init; }

    /// <summary>The lowest speed of a shot, in metres per second.</summary>
    public float minLaunchForce { get; init; }

    public float maxLaunchForce { get; init; }

    /// <summary>The seconds that it takes to charge the gun from the lowest to the highest launch force.</summary>
    public float chargeTime { get; init; }

    /// <summary>The ammunition; negative if it never runs out.</summary>
    public short countAmmo { get; init; }

    /// <summary>How strongly a shot pushes the vehicle back, as a factor for the force of the shot; 0 for no push.</summary>
    public float retreat { get; init; }

    /// <summary>The distance that the barrel moves back at a shot, in metres.</summary>
    public float fireRecoilMagnitude { get; init; }

    /// <summary>The speed of the barrel's recoil: the number of complete movements in a second.</summary>
    public float fireRecoilSpeed { get; init; }

    /// <summary>The barrel's position during a recoil; both time and position go from 0 to 1.</summary>
    public Curve fireRecoilCurve { get; init; } = new();

    /// <summary>The share that is added to the force with which explosions push things away: 0.2 adds a fifth.</summary>
    public float addOnExplosion { get; init; }
}
