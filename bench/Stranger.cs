using System.Net;
using System.Net.Sockets;

namespace Ironvale.Bench;

/// <summary>A hostile client. It writes websocket frames by hand, and connects again whenever it is disconnected.</summary>
internal sealed class Stranger
{
    private const int AtOnce = 50;

    private readonly byte[] rubbish = new byte[64 * 1024];

    /// <summary>The message that is sent once after each connection.</summary>
    public byte[]? First { get; init; }

    /// <summary>The request that is repeated as fast as the server accepts it.</summary>
    public required byte[] Request { get; init; }

    public bool Reads { get; init; } = true;

    /// <summary>The local address from which the client connects.</summary>
    public IPAddress Home { get; set; } = IPAddress.Loopback;

    /// <summary>Whether the client disconnects after one batch of requests, without a closing message.</summary>
    public bool Leaves { get; init; }

    /// <summary>Returns a websocket frame with the data and a mask of zeros.</summary>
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
                // The server has disconnected this client.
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
            // The connection has ended.
        }
    }
}
