namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Sends packets between machines. Packets of any size arrive complete and in order, or the link ends. The transport
/// numbers its links and doesn't reuse the numbers.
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
    /// Sends at most 1,000 bytes without repeating them if they are lost. Such packets never arrive after later ones of
    /// this kind, and other packets don't wait for them. A transport without losses may send them normally.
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
