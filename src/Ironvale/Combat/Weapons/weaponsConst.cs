namespace Ironvale.Combat.Weapons;

/// <summary>Kinds of weapon that are handled alike.</summary>
public static class weaponsConst
{
    public static IReadOnlyList<Weapon> Missiles { get; } =
    [
        Weapon.SmallMissile, Weapon.RPG, Weapon.MidleMissile, Weapon.BigTrackMissile, Weapon.MidleTrackMissile,
        Weapon.SmallTrackMissile, Weapon.DroneMissile,
    ];

    public static IReadOnlyList<Weapon> MachineGuns { get; } = [Weapon.Dot30MachineGun, Weapon.MachineGun];
}
