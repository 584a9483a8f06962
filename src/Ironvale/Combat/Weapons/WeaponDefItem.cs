using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Weapons;

/// <summary>All that is fixed about a kind of weapon.</summary>
public sealed record WeaponDefItem
{
    /// <summary>Stands for a kind that has no definition.</summary>
    public static readonly WeaponDefItem Empty = new();

    public string itemName { get; init; } = "";

    public Weapon m_WeaponType { get; init; }

    /// <summary>Health that a direct hit takes from an unarmoured target.</summary>
    public float m_MaxDamage { get; init; }

    /// <summary>The impulse in kg·m/s that it gives at its centre.</summary>
    public float m_ExplosionForce { get; init; }

    /// <summary>Metres.</summary>
    public float m_ExplosionRadius { get; init; }

    public AudioClip? m_FireClip { get; init; }

    /// <summary>What flashes at the muzzle.</summary>
    public Template? m_FireEfect { get; init; }

    /// <summary>Repeated while the projectile flies.</summary>
    public AudioClip? m_TrajectoryClip { get; init; }

    /// <summary>Seconds that a projectile flies at most; 0 for as long as it takes.</summary>
    public float m_MaxLifeTime { get; init; }

    /// <summary>The projectile, or the thing that is placed.</summary>
    public Template? m_PrefabBullet { get; init; }

    /// <summary>What a soldier holds in hand.</summary>
    public Template? m_PrefabWeapon { get; init; }

    /// <summary>How fast the projectile runs through its path: 2 takes half the time.</summary>
    public float m_SpeedFactor { get; init; }

    /// <summary>The projectile's nose follows its path.</summary>
    public bool m_RotationInTrajectory { get; init; }

    /// <summary>Its nose points along the path at the start.</summary>
    public bool m_LookRotation { get; init; }

    public bool m_MakeCrater { get; init; }

    public TrailBulletEfect m_TrailBulletEfect { get; init; }

    public WeaponEfects[] m_Efects { get; init; } = [];
}
