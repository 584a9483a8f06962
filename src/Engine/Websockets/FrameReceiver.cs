using System.Net.WebSockets;
using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Websockets;

/// <summary>
/// Receives whole messages from a websocket. Its buffer grows only for long messages, so most connections need little memory.
/// </summary>
public sealed class FrameReceiver(WebSocket socket, int longestMessage = int.MaxValue)
{
    private byte[] buffer = new byte[Math.Min(1024, longestMessage)];

    /// <summary>
    /// Receives the next message, which is valid until the next call. Returns null when the other side closes the connection
    /// properly. Throws if the connection is lost or the message is too long.
    /// </summary>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public async ValueTask<ReadOnlyMemory<byte>?> Receive()
    {
        for (var count = 0; ;)
        {
            if (count == longestMessage)
                throw new MessageTooLargeException();
            if (count == buffer.Length)
                Array.Resize(ref buffer, (int)Math.Min(2L * count, longestMessage));
            var part = await socket.ReceiveAsync(buffer.AsMemory(count), CancellationToken.None);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            count += part.Count;
            if (part.EndOfMessage)
                return buffer.AsMemory(0, count);
        }
    }

    /// <summary>
    /// Reads and drops data until the other side closes the connection, but at most for two seconds. Meanwhile the other side can
    /// receive the reason for the end of the connection.
    /// </summary>
    public async Task DrainUntilClosed()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(2));
        while ((await socket.ReceiveAsync(buffer.AsMemory(), patience.Token)).MessageType != WebSocketMessageType.Close)
        {
        }
    }
}

public sealed class MessageTooLargeException : Exception;
