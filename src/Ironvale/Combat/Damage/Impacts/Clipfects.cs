using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Damage;

/// <summary>The sound of an impact.</summary>
public record struct Clipfects(AudioClip? m_ImpactClip, bool m_PlayClipInLoop = false, float m_volumeScale = 1)
{
    /// <summary>The volume of the sound if it is played once: <see cref="m_volumeScale"/>, or 1 if that is 0.</summary>
    public readonly float VolumeOnce => m_volumeScale > 1e-4f ? m_volumeScale : 1;
}
