using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Weapons;

/// <summary>Holds the definitions of all weapons.</summary>
public sealed class InventoryManager : PersistentSingleton<InventoryManager>
{
    public WeaponDefList m_DefaultInventory { get; set; } = new([]);

    /// <summary>Returns the definition of a weapon, or an empty one if there is none.</summary>
    public WeaponDefItem GetItem(Weapon weapon)
    {
        foreach (var item in m_DefaultInventory.itemList)
        {
            if (item.m_WeaponType == weapon)
                return item;
        }
        return WeaponDefItem.Empty;
    }

    /// <summary>
    /// Returns the weapon's effects for a material, or else the default ones. Returns null when there are none.
    /// </summary>
    public static WeaponEfects? FindWeaponEfectOrDefault(WeaponDefItem weapon, MaterialEfect material)
    {
        if (weapon.m_WeaponType == Weapon.none)
            return null;
        return Array.Find(weapon.m_Efects, efect => efect.m_Material == material)
            ?? Array.Find(weapon.m_Efects, static efect => efect.m_Material == MaterialEfect.defaultMat);
    }

    /// <summary>
    /// Plays the sounds of an impact: one after the other if <see cref="WeaponEfects.m_PlaySequencialClip"/> is set, otherwise
    /// all together. A series ends with the first sound that loops; sounds that are played together leave out those that loop.
    /// </summary>
    public static void PlayAudioEfect(AudioSource source, WeaponEfects efect)
    {
        var clips = efect.m_ImpactClipEfects;
        if (clips.Length == 0)
            return;
        if (clips.Length == 1 || efect.m_PlaySequencialClip)
        {
            source.StartRoutine(PlayInTurn(
                source, clips, efect.m_PlayRadonClip ? RandomSource.Shared.Whole(0, clips.Length) : 0));
            return;
        }
        foreach (var clip in clips)
        {
            if (!clip.m_PlayClipInLoop)
                source.PlayOnce(clip.m_ImpactClip, clip.VolumeOnce);
        }
    }

    /// <summary>
    /// Plays the clip with the index <paramref name="first"/>, and then the second, third and so on of the list, even if the
    /// first one played is among them. Each of these waits for the length of the clip before it in the list.
    /// </summary>
    private static IEnumerator<Wait?> PlayInTurn(AudioSource source, Clipfects[] clips, int first)
    {
        Play(source, clips[first]);
        if (clips[first].m_PlayClipInLoop)
            yield break;
        for (var next = 1; next < clips.Length && !clips[next - 1].m_PlayClipInLoop; next++)
        {
            yield return Wait.Seconds(clips[next - 1].m_ImpactClip?.Length ?? 0);
            Play(source, clips[next]);
        }
    }

    private static void Play(AudioSource source, Clipfects clip)
    {
        source.Clip = clip.m_ImpactClip;
        source.Loop = clip.m_PlayClipInLoop;
        source.Play();
    }
}
