namespace Ironvale.Combat.Weapons;

/// <summary>What a land vehicle is for. Points and achievements go by it.</summary>
public enum VehicleType
{
    AttackTank = 0,
    AttackVehicle = 1,
    Transport = 2,
    FuelTruck = 3,
    Other = 4,
}
