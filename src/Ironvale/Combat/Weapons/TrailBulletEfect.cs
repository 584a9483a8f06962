namespace Ironvale.Combat.Weapons;

/// <summary>When a projectile leaves a trail of smoke.</summary>
public enum TrailBulletEfect
{
    none = 0,
    aways = 1,

    /// <summary>Only if the fire button was held for most of the time that a full charge takes.</summary>
    maxPower = 2,
}
