using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Damage;

/// <summary>How the sound of an impact is played.</summary>
public record struct Clipfects(AudioClip? m_ImpactClip, bool m_PlayClipInLoop = false, float m_volumeScale = 1)
{
    /// <summary>For a sound that isn't repeated: one without a volume is played at full volume.</summary>
    public readonly float VolumeOnce => m_volumeScale > 1e-4f ? m_volumeScale : 1;
}
