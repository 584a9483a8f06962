using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Damage;

/// <summary>The sound of an impact.</summary>
public record struct Clipfects(AudioClip? m_ImpactClip, bool m_PlayClipInLoop = false, float m_volumeScale = 1)
{
    /// <summary>The volume for a sound that isn't repeated. Without a value it is the full volume.</summary>
    public readonly float VolumeOnce => m_volumeScale > 1e-4f ? m_volumeScale : 1;
}
