namespace Ironvale.Engine.Multiplayer;

public enum TransportEventKind
{
    Opened,
    Received,
    Closed,
}

/// <summary>Something that happened on a link, which is a connection to another machine.</summary>
/// <param name="Address">The other side's address, when a link opens.</param>
/// <param name="Error">The reason, when a link closes.</param>
public readonly record struct TransportEvent(
    TransportEventKind Kind, int Link, ArraySegment<byte> Packet = default, string Address = "", NetError Error = NetError.None);
