namespace Ironvale.Combat.Weapons;

/// <summary>When a projectile leaves a trail of smoke.</summary>
public enum TrailBulletEfect
{
    none = 0,
    aways = 1,

    /// <summary>Only after a strongly charged shot.</summary>
    maxPower = 2,
}
