namespace Ironvale.Online.Regions;

/// <summary>A region where games can run.</summary>
/// <param name="Ip">
/// The address of a machine there, which clients ping to find the nearest region; empty if no machine runs there.
/// </param>
/// <param name="Region">The region's name.</param>
/// <param name="continentCode">The code of the continent, two letters; empty if it is unknown.</param>
public readonly record struct regionEntry(string Ip, string Region, string continentCode);
