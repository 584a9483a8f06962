using Ironvale.Engine.Audio;
using Ironvale.Engine.Pooling;

namespace Ironvale.Combat.Damage;

/// <summary>Says what a thing is made of, and how it looks and sounds when it is hit.</summary>
public sealed class RegMaterialEfect : Component
{
    /// <summary>After each impact that was played.</summary>
    public event Action? onPlayerEfect;

    /// <summary>Whether impacts are played.</summary>
    public bool active { get; set; } = true;

    public MaterialEfect material { get; set; }

    /// <summary>What an explosion leaves on it.</summary>
    public Template? craterPrefab { get; set; }

    public Template? prefabEfect { get; set; }

    public AudioSource? audioSource { get; set; }

    public Clipfects impactClipEfect { get; set; }

    /// <summary>Plays the effect where the thing stands instead of where it is hit.</summary>
    public bool m_EfectOnBasePosition { get; set; }

    /// <summary>What the first object is made of, or something above it, or else the second one.</summary>
    public static MaterialEfect GetMaterialEfect(SceneObject? pRootOther, SceneObject? pOther = null) =>
        (pRootOther?.GetInAncestors<RegMaterialEfect>() ?? pOther?.GetInAncestors<RegMaterialEfect>())?.material
            ?? MaterialEfect.defaultMat;

    /// <summary>Shows and sounds an impact at a place, with an effect from that pool.</summary>
    public void playEfect(Pool pPool, Vector3 pPosition)
    {
        if (!active)
            return;
        PlayClip();
        if (prefabEfect is not null)
        {
            var instance = pPool.Take(prefabEfect, m_EfectOnBasePosition ? Position : pPosition);
            if (instance.Get<EfectionFX>() is { } efect)
            {
                efect.Play();
                pPool.GiveBack(instance, efect.duration);
            }
        }
        onPlayerEfect?.Invoke();
    }

    private void PlayClip()
    {
        if (impactClipEfect.m_ImpactClip is null || audioSource is not { Enabled: true })
            return;
        if (impactClipEfect.m_PlayClipInLoop)
        {
            audioSource.Loop = true;
            audioSource.Volume = impactClipEfect.m_volumeScale;
            audioSource.Clip = impactClipEfect.m_ImpactClip;
            audioSource.Play();
            return;
        }
        audioSource.PlayOnce(impactClipEfect.m_ImpactClip, impactClipEfect.VolumeOnce);
    }
}
