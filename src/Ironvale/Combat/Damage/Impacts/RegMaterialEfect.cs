using Ironvale.Engine.Audio;
using Ironvale.Engine.Pooling;

namespace Ironvale.Combat.Damage;

/// <summary>The material of an object, and the effect and sound of impacts on it.</summary>
public sealed class RegMaterialEfect : Component
{
    /// <summary>Raised after each impact that was played.</summary>
    public event Action? onPlayerEfect;

    /// <summary>Whether impacts are played.</summary>
    public bool active { get; set; } = true;

    public MaterialEfect material { get; set; }

    /// <summary>The crater that an explosion leaves on the object.</summary>
    public Template? craterPrefab { get; set; }

    public Template? prefabEfect { get; set; }

    public AudioSource? audioSource { get; set; }

    public Clipfects impactClipEfect { get; set; }

    /// <summary>Whether the effect is played at the object's own position instead of the place of the impact.</summary>
    public bool m_EfectOnBasePosition { get; set; }

    /// <summary>
    /// Returns the material of the first object or, if neither it nor its parents have one, that of the second object or its
    /// parents.
    /// </summary>
    public static MaterialEfect GetMaterialEfect(SceneObject? pRootOther, SceneObject? pOther = null) =>
        (pRootOther?.GetInAncestors<RegMaterialEfect>() ?? pOther?.GetInAncestors<RegMaterialEfect>())?.material
            ?? MaterialEfect.defaultMat;

    /// <summary>Plays the effect and sound of an impact. The effect comes from the pool.</summary>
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
