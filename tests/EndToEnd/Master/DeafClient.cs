using System.Net.Sockets;
using System.Text;

namespace Ironvale.EndToEnd.Master;

/// <summary>A connection that writes websocket frames by hand and never reads.</summary>
internal sealed class DeafClient : IDisposable
{
    public const string Greeting =
        "GET /w HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        + "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n";

    private readonly TcpClient client = new();

    public NetworkStream Stream => client.GetStream();

    public static async Task<DeafClient> Connect(int port, string greeting = Greeting + "\r\n")
    {
        var deaf = new DeafClient();
        await deaf.client.ConnectAsync("127.0.0.1", port);
        await deaf.Stream.WriteAsync(Encoding.ASCII.GetBytes(greeting));
        return deaf;
    }

    /// <summary>Sends the same request very often, and stops when the connection takes no more.</summary>
    public void Insist(byte[] request)
    {
        // A complete binary frame. The length 126 means that the real length follows in two bytes. The mask is zero.
        byte[] frame = [0x82, 0xFE, (byte)(request.Length >> 8), (byte)request.Length, 0, 0, 0, 0, .. request];
        var many = Enumerable.Repeat(frame, 100).SelectMany(static one => one).ToArray();
        client.SendTimeout = 500;
        try
        {
            for (var i = 0; i < 10_000; i++)
                Stream.Write(many);
        }
        catch (IOException)
        {
            // The master server has stopped reading too, or has ended the connection.
        }
    }

    public void Dispose() => client.Dispose();
}
