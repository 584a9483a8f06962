using Ironvale.Engine.Multiplayer;

namespace Ironvale.Bench;

/// <summary>Counts what this process sends to the other machines of a match.</summary>
internal sealed class CountedTransport(ITransport line) : ITransport
{
    /// <summary>The bytes of all packets so far, without the headers that the network adds.</summary>
    public static long SentBytes { get; private set; }

    public int Port => line.Port;

    /// <summary>Makes every connection that is opened from now on count its bytes.</summary>
    public static void Install()
    {
        var make = NetSession.MakeTransport;
        NetSession.MakeTransport = () => new CountedTransport(make());
    }

    public bool Listen(int port, int maxLinks) => line.Listen(port, maxLinks);

    public int Connect(string address, int port) => line.Connect(address, port);

    public void Send(int link, ReadOnlySpan<byte> packet)
    {
        SentBytes += packet.Length;
        line.Send(link, packet);
    }

    public void SendOnce(int link, ReadOnlySpan<byte> packet)
    {
        SentBytes += packet.Length;
        line.SendOnce(link, packet);
    }

    public void Disconnect(int link) => line.Disconnect(link);

    public int RoundTripTime(int link) => line.RoundTripTime(link);

    public bool TryReceive(out TransportEvent next) => line.TryReceive(out next);

    public void Dispose() => line.Dispose();
}
