namespace Ironvale.Combat.Items;

/// <summary>
/// The kinds of equipment that vehicles can have in a match. The numbers are sent in messages and stored in profiles.
/// </summary>
public enum ArtefactType : ushort
{
    none = 0,
    TankMine = 1,
    MineMagnetic = 2,
    MineSeek = 3,
    MineProximity = 4,
    MgStand = 5,
    TurretMissile = 6,
    TurretMissile2 = 7,
    Drone = 8,
    droneFast = 9,
    DroneMissile = 10,
    SeekEnemy = 11,
    Radar = 12,
    Satelite = 13,
    droneInitial = 14,
    DroneCollector = 15,
    ShieldAutoRegeneration = 16,
}
