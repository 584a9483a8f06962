namespace Ironvale.Profile.Catalogue;

/// <summary>Room for more equipment of one kind.</summary>
/// <param name="id">Names the bonus.</param>
/// <param name="familyItem">The kind.</param>
/// <param name="addOnCount">How many more of each.</param>
public sealed record TankTypeAddOnWeapon(string id, itemFamily familyItem, int addOnCount);
