using System.Net;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Identifies the client of a connection.</summary>
/// <param name="Home">The client's IP address.</param>
/// <param name="Address">The address as text; empty if the client runs on this machine.</param>
internal sealed record Visitor(Doorkeeper Door, IPAddress Home, string Address)
{
    /// <inheritdoc cref="Doorkeeper.IsWatched"/>
    public bool IsWatched => Door.IsWatched(Home);

    /// <inheritdoc cref="Doorkeeper.Complain"/>
    public void Complain(double milliseconds) => Door.Complain(Home, milliseconds);
}
