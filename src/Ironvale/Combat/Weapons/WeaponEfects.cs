using Ironvale.Combat.Damage;

namespace Ironvale.Combat.Weapons;

/// <summary>What is seen and heard when a weapon hits one kind of surface.</summary>
public sealed record WeaponEfects
{
    public MaterialEfect m_Material { get; init; }

    public Clipfects[] m_ImpactClipEfects { get; init; } = [];

    /// <summary>The clips follow each other instead of sounding together.</summary>
    public bool m_PlaySequencialClip { get; init; }

    /// <summary>The first clip is chosen by chance.</summary>
    public bool m_PlayRadonClip { get; init; }

    public Template? m_PrefabEfect { get; init; }

    /// <summary>Seconds after which the effect, and what exploded, go back to their pool; 0 leaves it to the effect.</summary>
    public float m_TimeEfect { get; init; }
}
