namespace Ironvale.Profile;

/// <summary>A vehicle and how it looks for a player: its decals, its paint scheme and its wear.</summary>
/// <param name="vehicleID">Id in the catalogue.</param>
/// <param name="isLock">Whether the player doesn't own the vehicle.</param>
/// <param name="decal">The ids of its decals, separated by semicolons.</param>
/// <param name="skin">The id of its paint scheme.</param>
/// <param name="durability">The durability, from 0 (worn out) to 100.</param>
public readonly struct VehicleData(
    string vehicleID, bool isLock = false, string decal = "", string skin = "", float durability = GameConsts.k_maxDurability)
{
    public string vehicleID { get; init; } = vehicleID;

    public bool isLock { get; init; } = isLock;

    public string decal { get; init; } = decal;

    public string skin { get; init; } = skin;

    public float durability { get; init; } = durability;

    /// <summary>
    /// Whether both have the same values. A missing text equals an empty one, and durability is compared approximately.
    /// </summary>
    public static bool operator ==(VehicleData a, VehicleData b) =>
        a.vehicleID == b.vehicleID && a.isLock == b.isLock && compareStringIgnoreNull(a.decal, b.decal)
            && compareStringIgnoreNull(a.skin, b.skin)
            && Numbers.AreClose(a.durability, b.durability);

    public static bool operator !=(VehicleData a, VehicleData b) => !(a == b);

    public static bool compareStringIgnoreNull(string? a, string? b) => (a ?? "") == (b ?? "");

    /// <summary>Whether all values are exactly the same.</summary>
    public override bool Equals(object? other) => base.Equals(other);

    public override int GetHashCode() => HashCode.Combine(vehicleID, isLock, decal, skin, durability);
}
