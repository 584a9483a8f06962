namespace Ironvale.MasterServer.Core.Servers;

/// <summary>Whoever shows the key gets the level.</summary>
public sealed record PermissionEntry(string Key, int PermissionLevel);
