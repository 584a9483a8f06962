namespace Ironvale.Garage;

/// <summary>A vehicle that a player has chosen, and how it looks.</summary>
/// <param name="vehicleID">Id in the catalogue.</param>
/// <param name="isLock">The player doesn't own it.</param>
/// <param name="decal">Ids of its decals, with semicolons between.</param>
/// <param name="skin">Id of its camouflage.</param>
/// <param name="durability">From 0, worn out, to 100.</param>
public readonly record struct VehicleData(string vehicleID, bool isLock = false, string decal = "", string skin = "", float durability = 100);
