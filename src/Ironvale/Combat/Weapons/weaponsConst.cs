/*
 * Lists seven missile weapons and two machine guns; Grenade, TankShell and SubMachineGun, for
 * example, belong to neither group.
 */
namespace Ironvale.Combat.Weapons;

/// <summary>Groups of similar weapons.</summary>
public static class weaponsConst
{
    public static IReadOnlyList<Weapon> Missiles { get; } =
    [
        Weapon.SmallMissile, Weapon.RPG, Weapon.MidleMissile, Weapon.BigTrackMissile, Weapon.MidleTrackMissile,
        Weapon.SmallTrackMissile, Weapon.DroneMissile,
    ];

    public static IReadOnlyList<Weapon> MachineGuns { get; } = [Weapon.Dot30MachineGun, Weapon.MachineGun];
}
