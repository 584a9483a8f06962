namespace Ironvale.Engine.Multiplayer;

public enum TransportEventKind
{
    Opened,
    Received,
    Closed,
}

/// <summary>Something that happened on a link, which is a connection to another machine.</summary>
/// <param name="Kind">The kind of event. The first one is Opened, unless connecting failed; the last one is Closed.</param>
/// <param name="Link">The link's number.</param>
/// <param name="Packet">The received packet.</param>
/// <param name="Address">The other side's address, when a link opens.</param>
/// <param name="Error">The reason, when a link closes.</param>
public readonly record struct TransportEvent(
    TransportEventKind Kind, int Link, ArraySegment<byte> Packet = default, string Address = "", NetError Error = NetError.None);
