/*
 * Connects transports by putting events into each other's queues, which TryReceive empties. Each
 * side numbers its links itself, and others maps a side's own number to the other transport and
 * the number used there. The listening transport is static, so one can listen at a time until it
 * is disposed or Forget is called.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>
/// Replaces, within one process, the transport that otherwise connects game servers and players. Here it connects one master
/// server with any number of clients.
/// </summary>
internal sealed class MemoryTransport : ITransport
{
    private static MemoryTransport? server;

    private readonly Queue<TransportEvent> events = [];
    private readonly Dictionary<int, (MemoryTransport Transport, int Link)> others = [];
    private int links;

    public int Port { get; private set; }

    public static List<byte[]> Sent { get; } = [];

    public static void Forget()
    {
        server = null;
        Sent.Clear();
    }

    public bool Listen(int port, int maxLinks)
    {
        if (server is not null)
            return false;
        Port = port;
        server = this;
        return true;
    }

    public int Connect(string address, int port)
    {
        var link = ++links;
        // Without a server on the port the caller still gets a number, but no Opened event ever
        // follows for it.
        if (server?.Port != port)
            return link;
        var theirs = ++server.links;
        // If this is the client's link 1 and the server's link 3, the server stores 3 with
        // (client, 1) and the client stores 1 with (server, 3).
        server.others[theirs] = (this, link);
        others[link] = (server, theirs);
        events.Enqueue(new TransportEvent(TransportEventKind.Opened, link));
        server.events.Enqueue(new TransportEvent(TransportEventKind.Opened, theirs));
        return link;
    }

    public void Send(int link, ReadOnlySpan<byte> packet)
    {
        // Records the packet even if the link is unknown. It is copied because the span is valid
        // only during the call.
        Sent.Add(packet.ToArray());
        if (others.TryGetValue(link, out var other))
            other.Transport.events.Enqueue(new TransportEvent(TransportEventKind.Received, other.Link, packet.ToArray()));
    }

    public void Disconnect(int link)
    {
        if (!others.Remove(link, out var other))
            return;
        // With both entries gone, a later Disconnect from either side does nothing, so each side
        // gets one Closed event.
        other.Transport.others.Remove(other.Link);
        other.Transport.events.Enqueue(new TransportEvent(TransportEventKind.Closed, other.Link));
        events.Enqueue(new TransportEvent(TransportEventKind.Closed, link));
    }

    public int RoundTripTime(int link) => 0;

    public bool TryReceive(out TransportEvent next) => events.TryDequeue(out next);

    public void Dispose()
    {
        // Goes through a copy of the keys, because Disconnect removes entries.
        foreach (var link in others.Keys.ToArray())
            Disconnect(link);
        if (server == this)
            server = null;
    }
}
