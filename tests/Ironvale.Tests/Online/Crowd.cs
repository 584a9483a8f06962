/*
 * Feeds a server connection events without any network. Each call of TryReceive gives one event:
 * clients open until there are Size of them, then a waiting Message comes from the last one, and
 * when IsCutOff is set they close from the last to the first.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Online;

/// <summary>A transport with many clients, of which only the last one can send a message.</summary>
internal sealed class Crowd : ITransport
{
    private int opened;

    public int Size { get; set; }

    public byte[]? Message { get; set; }

    /// <summary>Whether all clients lose their connections.</summary>
    public bool IsCutOff { get; set; }

    /// <summary>Why the clients lose their connections.</summary>
    public NetError Reason { get; set; }

    /// <summary>
    /// Links that the server has closed. They still count as opened, and no Closed event follows.
    /// </summary>
    public HashSet<int> SentAway { get; } = [];

    public int Port => 1;

    public bool Listen(int port, int maxLinks) => true;

    public int Connect(string address, int port) => 0;

    public void Send(int link, ReadOnlySpan<byte> packet) { }

    public void Disconnect(int link) => SentAway.Add(link);

    public int RoundTripTime(int link) => 0;

    public bool TryReceive(out TransportEvent next)
    {
        next = default;
        if (opened == Size && Message is { } message)
        {
            Message = null;
            next = new TransportEvent(TransportEventKind.Received, opened, message);
            return true;
        }
        if (IsCutOff && opened > 0)
        {
            next = new TransportEvent(TransportEventKind.Closed, opened--, Error: Reason);
            // Size has to shrink too, or the clients would open again after the last one has
            // closed.
            Size = opened;
            return true;
        }
        if (opened == Size)
            return false;
        next = new TransportEvent(TransportEventKind.Opened, ++opened, Address: "somewhere");
        return true;
    }

    public void Dispose() { }
}
