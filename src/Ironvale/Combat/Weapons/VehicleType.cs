namespace Ironvale.Combat.Weapons;

/// <summary>
/// The kind of a land vehicle. It decides points and achievements for the vehicle's destruction, and whether the vehicle brings
/// soldiers.
/// </summary>
public enum VehicleType
{
    AttackTank = 0,
    AttackVehicle = 1,
    Transport = 2,
    FuelTruck = 3,
    Other = 4,
}
