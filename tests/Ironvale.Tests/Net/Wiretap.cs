using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Net;

/// <summary>Notes every message that this device sends or gets, as "channel/id: body". Only the body is hexadecimal.</summary>
internal sealed class Wiretap(ITransport line) : ITransport
{
    public static List<string> Notes { get; } = [];

    public int Port => line.Port;

    /// <summary>Listens to all connections that begin from now on.</summary>
    public static void Install()
    {
        Notes.Clear();
        var make = NetSession.MakeTransport;
        NetSession.MakeTransport = () => new Wiretap(make());
    }

    /// <summary>Returns the bodies of all messages of a kind so far.</summary>
    public static string[] Bodies(int channel, int id)
    {
        var start = $"{channel}/{id}: ";
        return [.. Notes.Where(note => note.StartsWith(start)).Select(note => note[start.Length..])];
    }

    public bool Listen(int port, int maxLinks) => line.Listen(port, maxLinks);

    public int Connect(string address, int port) => line.Connect(address, port);

    public void Send(int link, ReadOnlySpan<byte> packet)
    {
        Note(packet.ToArray());
        line.Send(link, packet);
    }

    public void SendOnce(int link, ReadOnlySpan<byte> packet)
    {
        Note(packet.ToArray());
        line.SendOnce(link, packet);
    }

    public void Disconnect(int link) => line.Disconnect(link);

    public int RoundTripTime(int link) => line.RoundTripTime(link);

    public bool TryReceive(out TransportEvent next)
    {
        if (!line.TryReceive(out next))
            return false;
        Note(next.Packet);
        return true;
    }

    public void Dispose() => line.Dispose();

    private static void Note(ArraySegment<byte> packet)
    {
        for (var reader = new NetReader(packet); reader.BytesLeft > 0;)
        {
            var channel = reader.ReadByte();
            var body = reader.ReadMessage(out var id);
            Notes.Add($"{channel}/{id}: {Convert.ToHexString(body)}");
        }
    }
}
