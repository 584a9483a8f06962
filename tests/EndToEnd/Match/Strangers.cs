using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.EndToEnd.Match;

/// <summary>
/// Ten clients that flood a match's server, each with one kind of packet, and connect again whenever they are disconnected.
/// </summary>
internal sealed class Strangers : IDisposable
{
    private const int PacketsAtOnce = 5;
    private const int PacketSize = 900;

    private readonly Thread thread;
    private volatile bool isOver;

    public Strangers(int port)
    {
        thread = new Thread(() => Flood(port)) { IsBackground = true };
        thread.Start();
    }

    /// <summary>How often the server has let one of the clients in.</summary>
    public int Visits { get; private set; }

    public void Dispose()
    {
        isOver = true;
        thread.Join();
    }

    private void Flood(int port)
    {
        byte[][] packets =
        [
            Repeat(static _ => NetWriter.Message(999)),
            Repeat(static number =>
            {
                var pose = NetWriter.Message(KVOMsgType.MsgLocalPlayerTransform);
                pose.WritePacked(100_000 + number);
                return pose;
            }),
            // The report that the client's scene has been loaded, with which a client asks for all objects of the match.
            Repeat(static _ => NetWriter.Message(8)),
        ];
        var lines = Enumerable.Range(0, 10).Select(_ => NetSession.MakeTransport()).ToArray();
        var links = lines.Select(line => line.Connect("127.0.0.1", port)).ToArray();
        var isOpen = new bool[lines.Length];
        for (; !isOver; Thread.Sleep(5))
        {
            for (var i = 0; i < lines.Length; i++)
            {
                while (lines[i].TryReceive(out var next))
                {
                    if (next.Kind == TransportEventKind.Received)
                        continue;
                    isOpen[i] = next.Kind == TransportEventKind.Opened;
                    if (isOpen[i])
                        Visits++;
                    else
                        links[i] = lines[i].Connect("127.0.0.1", port);
                }
                for (var count = 0; isOpen[i] && count < PacketsAtOnce; count++)
                    lines[i].SendOnce(links[i], packets[i % packets.Length]);
            }
        }
        foreach (var line in lines)
            line.Dispose();
    }

    /// <summary>Returns a packet that is full of one kind of message.</summary>
    private static byte[] Repeat(Func<uint, NetWriter> make)
    {
        var packet = new NetWriter();
        for (var number = 0u; packet.Position < PacketSize; number++)
        {
            var message = make(number);
            message.EndMessage();
            const byte channel = 0;
            packet.Write(channel);
            packet.WriteRaw(message.Written);
        }
        return packet.ToArray();
    }
}
