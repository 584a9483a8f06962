using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Weapons;

/// <summary>The fixed properties of a weapon.</summary>
public sealed record WeaponDefItem
{
    /// <summary>Used for a weapon that has no definition.</summary>
    public static readonly WeaponDefItem Empty = new();

    public string itemName { get; init; } = "";

    public Weapon m_WeaponType { get; init; }

    /// <summary>The damage of a direct hit on a target without armour.</summary>
    public float m_MaxDamage { get; init; }

    /// <summary>The impulse of the explosion at its centre, in kg·m/s.</summary>
    public float m_ExplosionForce { get; init; }

    /// <summary>The radius of the explosion in metres.</summary>
    public float m_ExplosionRadius { get; init; }

    public AudioClip? m_FireClip { get; init; }

    /// <summary>The flash at the muzzle.</summary>
    public Template? m_FireEfect { get; init; }

    /// <summary>The sound that is repeated while the projectile flies.</summary>
    public AudioClip? m_TrajectoryClip { get; init; }

    /// <summary>The longest flight of a projectile in seconds; 0 for no limit.</summary>
    public float m_MaxLifeTime { get; init; }

    /// <summary>The projectile, or the object that a player places, such as a mine.</summary>
    public Template? m_PrefabBullet { get; init; }

    /// <summary>The weapon that a soldier holds.</summary>
    public Template? m_PrefabWeapon { get; init; }

    /// <summary>How fast the projectile moves along its path; 2 takes half the time.</summary>
    public float m_SpeedFactor { get; init; }

    /// <summary>Whether the projectile points along its path during the whole flight.</summary>
    public bool m_RotationInTrajectory { get; init; }

    /// <summary>Whether the projectile points along its path at the start.</summary>
    public bool m_LookRotation { get; init; }

    public bool m_MakeCrater { get; init; }

    public TrailBulletEfect m_TrailBulletEfect { get; init; }

    public WeaponEfects[] m_Efects { get; init; } = [];
}
