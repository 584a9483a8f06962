namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Identifies the client of a connection.</summary>
/// <param name="House">All clients of its address.</param>
/// <param name="Address">The address from which the client has connected, as text; empty for this machine.</param>
internal sealed record Visitor(House House, string Address)
{
    /// <summary>Whether the client is on this machine, where all clients behind an unknown proxy seem to be.</summary>
    public bool IsLocal => Address.Length == 0;
}
