/*
 * Turns each call of the transport into a signal in one mailbox, and the signals that come back
 * through the other into transport events. A call only queues its request and reports nothing
 * about success; the network acts on it when it next advances. The caller learns the outcome by
 * polling TryReceive.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Peers;

/// <summary>A transport whose packets go through the <see cref="SimulatedNetwork"/>.</summary>
internal sealed class SimulatedTransport(Mailbox toNetwork, Mailbox fromNetwork) : ITransport
{
    /// <summary>
    /// Connect counts this up, so the first link is 1 and its number is known before anyone has
    /// answered.
    /// </summary>
    private int links;

    // The time in milliseconds that each of the last packets took. The shortest counts, because a packet that was lost and sent
    // again took longer.
    private readonly Queue<int> ways = [];

    public int Port { get; private set; }

    public bool Listen(int port, int maxLinks)
    {
        Port = port;
        toNetwork.Enqueue(("listen", maxLinks, [], "", port));
        return true;
    }

    public int Connect(string address, int port)
    {
        toNetwork.Enqueue(("connect", ++links, [], address, port));
        return links;
    }

    public void Send(int link, ReadOnlySpan<byte> packet) => toNetwork.Enqueue(("send", link, packet.ToArray(), "", 0));

    public void SendOnce(int link, ReadOnlySpan<byte> packet) => toNetwork.Enqueue(("send once", link, packet.ToArray(), "", 0));

    public void Disconnect(int link) => toNetwork.Enqueue(("leave", link, [], "", 0));

    /// <summary>
    /// Ignores which link is asked for: ways of 40, 25 and 60 give 50 for each of them.
    /// </summary>
    public int RoundTripTime(int link) => ways.Count == 0 ? 0 : 2 * ways.Min();

    public bool TryReceive(out TransportEvent next)
    {
        next = default;
        if (!fromNetwork.TryDequeue(out var signal))
            return false;
        // Any other kind has to be the name of a NetError, such as "NoAnswer" or "Refused",
        // because Enum.Parse throws otherwise.
        next = signal.Kind switch
        {
            "opened" => new TransportEvent(TransportEventKind.Opened, signal.Link, Address: signal.Address),
            "packet" => new TransportEvent(TransportEventKind.Received, signal.Link, signal.Packet),
            _ => new TransportEvent(TransportEventKind.Closed, signal.Link, Error: Enum.Parse<NetError>(signal.Kind)),
        };
        if (signal.Kind != "packet")
            return true;
        ways.Enqueue(signal.Number);
        // Old short times drop out after 30 packets, so the estimate can rise again when the line
        // gets slower.
        if (ways.Count > 30)
            ways.Dequeue();
        return true;
    }

    public void Dispose() => toNetwork.Enqueue(("close", 0, [], "", 0));
}
