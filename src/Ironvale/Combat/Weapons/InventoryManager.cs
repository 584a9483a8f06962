using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Weapons;

/// <summary>Knows every kind of weapon.</summary>
public sealed class InventoryManager : PersistentSingleton<InventoryManager>
{
    public WeaponDefList m_DefaultInventory { get; set; } = new([]);

    /// <summary>An empty definition for a kind that has none.</summary>
    public WeaponDefItem GetItem(Weapon weapon) => throw new NotImplementedException();

    /// <summary>The effects of hitting that surface, or else any; null when the weapon has none.</summary>
    public static WeaponEfects? FindWeaponEfectOrDefault(WeaponDefItem weapon, MaterialEfect material) => throw new NotImplementedException();

    public static void PlayAudioEfect(AudioSource source, WeaponEfects efect) => throw new NotImplementedException();
}
