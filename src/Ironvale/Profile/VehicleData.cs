namespace Ironvale.Profile;

/// <summary>A vehicle that a player has chosen, and how it looks.</summary>
/// <param name="vehicleID">Id in the catalogue.</param>
/// <param name="isLock">The player doesn't own it.</param>
/// <param name="decal">Ids of its decals, with semicolons between.</param>
/// <param name="skin">Id of its camouflage.</param>
/// <param name="durability">From 0, worn out, to 100.</param>
public readonly struct VehicleData(
    string vehicleID, bool isLock = false, string decal = "", string skin = "", float durability = 100)
{
    public string vehicleID { get; init; } = vehicleID;

    public bool isLock { get; init; } = isLock;

    public string decal { get; init; } = decal;

    public string skin { get; init; } = skin;

    public float durability { get; init; } = durability;

    /// <summary>Whether both look the same: no decal is as good as an empty one, and wear needn't be exact.</summary>
    public static bool operator ==(VehicleData a, VehicleData b) =>
        a.vehicleID == b.vehicleID && a.isLock == b.isLock && compareStringIgnoreNull(a.decal, b.decal)
            && compareStringIgnoreNull(a.skin, b.skin)
            && Numbers.AreClose(a.durability, b.durability);

    public static bool operator !=(VehicleData a, VehicleData b) => !(a == b);

    public static bool compareStringIgnoreNull(string? a, string? b) => (a ?? "") == (b ?? "");

    /// <summary>Whether all is exactly the same.</summary>
    public override bool Equals(object? other) => base.Equals(other);

    public override int GetHashCode() => HashCode.Combine(vehicleID, isLock, decal, skin, durability);
}
