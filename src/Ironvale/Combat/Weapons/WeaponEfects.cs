using Ironvale.Combat.Damage;

namespace Ironvale.Combat.Weapons;

/// <summary>The effect and sounds of a weapon's hit on one material.</summary>
public sealed record WeaponEfects
{
    public MaterialEfect m_Material { get; init; }

    public Clipfects[] m_ImpactClipEfects { get; init; } = [];

    /// <summary>Whether the clips of one hit are played one after the other instead of together.</summary>
    public bool m_PlaySequencialClip { get; init; }

    /// <summary>Whether the first clip of such a series is chosen at random.</summary>
    public bool m_PlayRadonClip { get; init; }

    public Template? m_PrefabEfect { get; init; }

    /// <summary>
    /// Seconds after which the effect and the projectile return to their pool. With 0, the effect has its own duration, and the
    /// projectile returns after three seconds.
    /// </summary>
    public float m_TimeEfect { get; init; }
}
