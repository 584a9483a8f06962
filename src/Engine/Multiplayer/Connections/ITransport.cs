namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Sends packets between machines. A link is a connection to another machine. Packets of any size arrive complete and in order,
/// or the link ends; only those of <see cref="SendOnce"/> may be lost. Each link has a number, which isn't used again for another
/// one.
/// </summary>
public interface ITransport : IDisposable
{
    /// <summary>The port in use, including one that the system has chosen.</summary>
    int Port { get; }

    /// <summary>Starts listening on a port; 0 stands for any free one. Returns false if the port is in use.</summary>
    bool Listen(int port, int maxLinks);

    /// <summary>
    /// Starts connecting and returns the link's number. The link's first event tells whether it succeeded.
    /// </summary>
    int Connect(string address, int port);

    void Send(int link, ReadOnlySpan<byte> packet);

    /// <summary>
    /// Sends a packet of at most 1,000 bytes that may be lost: it isn't sent again. If it would arrive after a later packet of
    /// this kind, it is dropped. Other packets don't wait for it. A transport that loses no packets may send it like any other.
    /// </summary>
    void SendOnce(int link, ReadOnlySpan<byte> packet) => Send(link, packet);

    void Disconnect(int link);

    /// <summary>The measured round-trip time, in milliseconds.</summary>
    int RoundTripTime(int link);

    /// <summary>
    /// Takes the next event; returns false if there is none. Called on the main thread. The event's packet is valid until the
    /// next call.
    /// </summary>
    bool TryReceive(out TransportEvent next);
}
