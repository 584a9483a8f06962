using System.Net;
using System.Net.Sockets;

namespace Ironvale.Bench;

/// <summary>A hostile client. It writes websocket frames by hand, and comes back whenever it is sent away.</summary>
internal sealed class Stranger
{
    private const int AtOnce = 50;

    private readonly byte[] rubbish = new byte[64 * 1024];

    /// <summary>Said once.</summary>
    public byte[]? First { get; init; }

    /// <summary>Said as fast as the other side takes it.</summary>
    public required byte[] Request { get; init; }

    public bool Reads { get; init; } = true;

    /// <summary>The address that it comes from: each may have its own.</summary>
    public IPAddress Home { get; set; } = IPAddress.Loopback;

    /// <summary>Whether it goes again at once, without a goodbye.</summary>
    public bool Leaves { get; init; }

    /// <summary>Frames by hand, with a mask of zeros.</summary>
    public static byte[] Frame(byte[] data) => data.Length < 126
        ? [0x82, (byte)(0x80 | data.Length), 0, 0, 0, 0, .. data]
        : [0x82, 0x80 | 126, (byte)(data.Length >> 8), (byte)data.Length, 0, 0, 0, 0, .. data];

    public void Attack(int port)
    {
        var many = Enumerable.Repeat(Frame(Request), AtOnce).SelectMany(static one => one).ToArray();
        while (true)
        {
            try
            {
                using var client = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
                client.Bind(new IPEndPoint(Home, 0));
                client.Connect(IPAddress.Loopback, port);
                client.Send(WebsocketLoad.Greeting);
                if (First is not null)
                    client.Send(Frame(First));
                if (Reads)
                    new Thread(() => ReadAll(client)).Start();
                do
                    client.Send(many);
                while (!Leaves);
            }
            catch (SocketException)
            {
                // It was sent away.
            }
        }
    }

    private void ReadAll(Socket socket)
    {
        try
        {
            while (socket.Receive(rubbish) > 0)
            {
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // This was all.
        }
    }
}
