using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>Among what a spawner lets its soldiers choose.</summary>
[Flags]
public enum EnumWeaponSoldier : long
{
    None = 0,

    /// <summary>What the soldier's own definition says.</summary>
    RandomDefineInSoldierDefinition = 1,

    Grenade = 2,
    MachineGun = 4,
    RPG = 8,
    GreeSmokeGranade = 16,
    BodyAttack = 32,
    AK47 = 64,
    AssultRifle02 = 128,
    Pistol = 256,
}

/// <summary>Ties the flags to the weapons.</summary>
public static class weaponSoldierLinkS
{
    /// <summary>All that name a weapon, the smallest first.</summary>
    public static IReadOnlyList<EnumWeaponSoldier> s_EnumWeaponSoldier { get; } =
        ((EnumWeaponSoldier)(-2)).GetFlagsAsArray();

    /// <summary>No weapon for a value that names none, or several.</summary>
    public static Weapon EnumWeaponSoldierToWeapon(EnumWeaponSoldier flag) => flag switch
    {
        EnumWeaponSoldier.BodyAttack => Weapon.BodyAttack,
        EnumWeaponSoldier.GreeSmokeGranade => Weapon.GreeSmokeGranade,
        EnumWeaponSoldier.Grenade => Weapon.Grenade,
        EnumWeaponSoldier.MachineGun => Weapon.MachineGun,
        EnumWeaponSoldier.RPG => Weapon.RPG,
        EnumWeaponSoldier.AK47 => Weapon.AK47,
        EnumWeaponSoldier.AssultRifle02 => Weapon.AssultRifle02,
        EnumWeaponSoldier.Pistol => Weapon.Pistol,
        _ => Weapon.none,
    };
}
