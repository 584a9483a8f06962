using System.Net;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Who is at the other end of a connection.</summary>
/// <param name="Home">Where he comes from.</param>
/// <param name="Address">The same as a text; empty when both ends are this machine.</param>
internal sealed record Visitor(Doorkeeper Door, IPAddress Home, string Address)
{
    /// <inheritdoc cref="Doorkeeper.IsWatched"/>
    public bool IsWatched => Door.IsWatched(Home);

    /// <inheritdoc cref="Doorkeeper.Complain"/>
    public void Complain(double milliseconds) => Door.Complain(Home, milliseconds);
}
