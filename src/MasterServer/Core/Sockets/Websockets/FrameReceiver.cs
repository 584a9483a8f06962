using System.Net.WebSockets;
using System.Runtime.CompilerServices;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Takes whole messages from one websocket. Its buffer grows with them, so an idle connection costs little.</summary>
internal sealed class FrameReceiver(WebSocket socket, int longestMessage = int.MaxValue)
{
    private byte[] _buffer = new byte[Math.Min(1024, longestMessage)];

    /// <summary>Valid until the next call. Null when the other side says goodbye; a lost connection throws.</summary>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public async ValueTask<ReadOnlyMemory<byte>?> Receive()
    {
        for (var count = 0; ;)
        {
            if (count == longestMessage)
                throw new MessageTooLargeException();
            if (count == _buffer.Length)
                Array.Resize(ref _buffer, (int)Math.Min(2L * count, longestMessage));
            var part = await socket.ReceiveAsync(_buffer.AsMemory(count), CancellationToken.None);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            count += part.Count;
            if (part.EndOfMessage)
                return _buffer.AsMemory(0, count);
        }
    }

    /// <summary>Reads on for a moment without keeping anything, so that the other side gets to read why it is cut off.</summary>
    public async Task DrainUntilClosed()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(2));
        while ((await socket.ReceiveAsync(_buffer.AsMemory(), patience.Token)).MessageType != WebSocketMessageType.Close)
        {
        }
    }
}

internal sealed class MessageTooLargeException : Exception;
