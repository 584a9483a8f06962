namespace Ironvale.Profile.Catalogue;

/// <summary>What an item is for. The slots of a vehicle and the tabs of the garage go by it.</summary>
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
