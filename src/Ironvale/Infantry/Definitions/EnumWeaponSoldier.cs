using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>The weapons from which a new soldier gets a random one.</summary>
[Flags]
public enum EnumWeaponSoldier : long
{
    None = 0,

    /// <summary>One of the weapons in the soldier's own definition.</summary>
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

/// <summary>Converts the flags of <see cref="EnumWeaponSoldier"/> to weapons.</summary>
public static class weaponSoldierLinkS
{
    /// <summary>All flags that name a weapon, the lowest first.</summary>
    public static IReadOnlyList<EnumWeaponSoldier> s_EnumWeaponSoldier { get; } =
        ((EnumWeaponSoldier)(-2)).GetFlagsAsArray();

    /// <summary>Returns the flag's weapon, or none for a value that names no weapon or several.</summary>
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
