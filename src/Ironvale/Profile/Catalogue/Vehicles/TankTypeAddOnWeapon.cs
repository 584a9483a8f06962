namespace Ironvale.Profile.Catalogue;

/// <summary>Lets a vehicle carry more equipment of one kind.</summary>
/// <param name="id">The name of this addition.</param>
/// <param name="familyItem">The kind of equipment.</param>
/// <param name="addOnCount">How many more pieces the vehicle carries of each item of this kind.</param>
public sealed record TankTypeAddOnWeapon(string id, itemFamily familyItem, int addOnCount);
