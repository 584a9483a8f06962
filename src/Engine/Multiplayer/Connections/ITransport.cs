namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Carries packets between machines: each one whole and in the order it was sent, however large, or the link ends.
/// Links are numbered by the transport and never named twice.
/// </summary>
public interface ITransport : IDisposable
{
    /// <summary>The port in use, also when the system chose it.</summary>
    int Port { get; }

    /// <summary>Accepts links on a port, 0 for any free one. False when it can't be had.</summary>
    bool Listen(int port, int maxLinks);

    /// <summary>Begins a link; its first event tells whether that worked.</summary>
    int Connect(string address, int port);

    void Send(int link, ReadOnlySpan<byte> packet);

    /// <summary>
    /// Sends at most 1,000 bytes once: they arrive at once, or never, and never after later ones of this kind. Others don't
    /// wait for them. A transport that loses nothing may send them like others.
    /// </summary>
    void SendOnce(int link, ReadOnlySpan<byte> packet) => Send(link, packet);

    void Disconnect(int link);

    /// <summary>Measured milliseconds to the other side and back.</summary>
    int RoundTripTime(int link);

    /// <summary>The next thing that has happened, on the main thread. Its packet is valid until the next call.</summary>
    bool TryReceive(out TransportEvent next);
}
