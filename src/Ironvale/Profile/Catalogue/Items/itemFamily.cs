namespace Ironvale.Profile.Catalogue;

/// <summary>The kind of an item. The items of the kind Vehicle improve a vehicle.</summary>
public enum itemFamily : byte
{
    Vehicle = 0,
    Mine = 1,
    MgStand = 2,
    Drone = 3,
    Radar = 4,
    Decal = 5,
    Consumable = 6,
    Skin = 7,
}
