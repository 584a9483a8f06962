using Ironvale.Combat.Vehicles;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Things full of fuel, which explode when they are shot.</summary>
public class Fuel : Exhibit
{
    public override string About => "a lorry full of fuel, barrels, and drums with a fire in them";

    public override float SecondsBeforePicture => 1;

    public override void Show()
    {
        Battlefield.Begin(halfHeight: 5.5f);
        AddTruck(new(-3.5f, 0, 0), 215);
        AddTruck(new(3.5f, 0, 2), 60);
        Battlefield.Place(Explosives.Barrel, new(1, 0, -2.5f), 0);
        Battlefield.Place(Explosives.Barrel, new(1.9f, 0, -2.2f), 0);
        Battlefield.Place(Explosives.FireDrum, new(4, 0, -2.5f), 0);
        Battlefield.Place(Explosives.FireDrum, new(5.4f, 0, -2), 40);
    }

    // Without a speed of 0, the truck would drive away by itself.
    private static void AddTruck(Vector3 at, float turn) =>
        Battlefield.Place(FuelTruck.Template, at, turn, prepare: static truck => truck.Require<LandVehicle>().speed = 0);
}
