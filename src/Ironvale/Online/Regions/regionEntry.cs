namespace Ironvale.Online.Regions;

/// <summary>Where games can run.</summary>
/// <param name="Ip">A machine there, to ping; empty while there is none.</param>
/// <param name="Region">The region's name.</param>
/// <param name="continentCode">Two letters, or empty.</param>
public readonly record struct regionEntry(string Ip, string Region, string continentCode);
