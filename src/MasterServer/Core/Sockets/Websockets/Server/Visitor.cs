using System.Net;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Identifies the client of a connection.</summary>
/// <param name="Home">The IP address from which the client has connected.</param>
/// <param name="Address">The address as text; empty for this machine.</param>
internal sealed record Visitor(Doorkeeper Door, IPAddress Home, string Address)
{
    /// <summary>
    /// Whether new clients from this address are admitted only slowly at present, because it has made useless connections, such
    /// as very short ones.
    /// </summary>
    public bool IsWatched => Door.IsWatched(Home);

    /// <summary>Records that the connection was useless, and the milliseconds of computing time that it has cost.</summary>
    public void Complain(double milliseconds) => Door.Complain(Home, milliseconds);
}
