namespace Ironvale.Combat.Weapons;

/// <summary>The kind of a land vehicle, which decides points and achievements for its destruction.</summary>
public enum VehicleType
{
    AttackTank = 0,
    AttackVehicle = 1,
    Transport = 2,
    FuelTruck = 3,
    Other = 4,
}
