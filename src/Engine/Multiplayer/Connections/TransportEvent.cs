namespace Ironvale.Engine.Multiplayer;

public enum TransportEventKind
{
    Opened,
    Received,
    Closed,
}

/// <summary>What has happened on a link.</summary>
/// <param name="Kind">Opened comes first, unless connecting failed; closed comes last.</param>
/// <param name="Link">The link's number.</param>
/// <param name="Packet">What was received.</param>
/// <param name="Address">Of the other side, when a link opens.</param>
/// <param name="Error">Why a link closed.</param>
public readonly record struct TransportEvent(
    TransportEventKind Kind, int Link, ArraySegment<byte> Packet = default, string Address = "", NetError Error = NetError.None);
