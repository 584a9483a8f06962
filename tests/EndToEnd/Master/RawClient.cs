using System.Buffers.Binary;
using System.Net.WebSockets;

namespace Ironvale.EndToEnd.Master;

/// <summary>A websocket client that knows nothing of the framework but its frames.</summary>
internal sealed class RawClient : IDisposable
{
    private readonly ClientWebSocket socket = new();

    private RawClient() => socket.Options.Proxy = null;

    public WebSocketCloseStatus? CloseStatus => socket.CloseStatus;

    public string? CloseDescription => socket.CloseStatusDescription;

    public static async Task<RawClient> Connect(int port, string path = "/w")
    {
        var client = new RawClient();
        await client.socket.ConnectAsync(new Uri($"ws://127.0.0.1:{port}{path}"), CancellationToken.None);
        return client;
    }

    /// <summary>Flags, operation code, length and data, then the request's id.</summary>
    public static byte[] Request(short opCode, int id, byte[] data)
    {
        var frame = new byte[11 + data.Length];
        frame[0] = 1;
        BinaryPrimitives.WriteInt16BigEndian(frame.AsSpan(1), opCode);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(3), data.Length);
        data.CopyTo(frame, 7);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(7 + data.Length), id);
        return frame;
    }

    public Task Send(byte[] frame) => socket.SendAsync(frame, WebSocketMessageType.Binary, true, CancellationToken.None);

    /// <summary>The next frame, or an empty one at the end of the connection.</summary>
    public async Task<byte[]> Receive()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        var buffer = new byte[1 << 20];
        for (var count = 0; ;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(count), patience.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return [];
            count += part.Count;
            if (part.EndOfMessage)
                return buffer[..count];
        }
    }

    /// <summary>Sends a request and returns the answer's data after checking all around it.</summary>
    public async Task<byte[]> Ask(short opCode, byte[] data, int status = 1)
    {
        const int id = 77;
        await Send(Request(opCode, id, data));
        var frame = await Receive();
        var length = BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(3));
        Assert.Equal((2, opCode, 7 + length + 5), (frame[0], BinaryPrimitives.ReadInt16BigEndian(frame.AsSpan(1)), frame.Length));
        Assert.Equal((id, status), (BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(7 + length)), frame[^1]));
        return frame[7..(7 + length)];
    }

    public void Dispose() => socket.Dispose();
}
