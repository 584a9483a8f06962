namespace Ironvale.Combat.Weapons;

/// <summary>All sources of damage, such as guns, projectiles and mines. The numbers are sent in messages.</summary>
public enum Weapon : byte
{
    /// <summary>
    /// No weapon, as for collisions, fists and self-destruction. An explosive whose weapon is none doesn't explode when something
    /// touches it.
    /// </summary>
    none = 0,

    /// <summary>A random one of the weapons in the soldier's definition.</summary>
    randomForSoldier = 1,

    Grenade = 2,
    MachineGun = 3,
    RPG = 4,
    TankShell = 5,
    TankMine = 6,
    SmallMissile = 7,
    MidleMissile = 8,
    Dot30MachineGun = 9,
    MidleTrackMissile = 10,
    BigTrackMissile = 11,

    /// <summary>Smoke that calls an air strike to where it lands.</summary>
    GreeSmokeGranade = 12,

    Barrel = 13,
    Fire = 14,
    MineMagnetic = 15,
    MineSeek = 16,
    MineProximity = 17,
    SmallTrackMissile = 18,
    DroneMissile = 19,

    /// <summary>Bare hands. A hit with them is reported as <see cref="none"/>.</summary>
    BodyAttack = 20,

    AK47 = 21,
    AssultRifle02 = 22,
    Pistol = 23,
    SubMachineGun = 24,
    Rifle = 25,
    FuelTruck = 26,
}
