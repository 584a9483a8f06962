/*
 * Checks that a FrameSender limits what it keeps for a client that has stopped reading. The
 * StuckSocket plays that client: it reports an open connection, but its sends don't complete, so
 * messages pile up in the sender. The test reads the sender's congestion flag and the socket's
 * record of being aborted.
 */
using System.Net.WebSockets;
using Ironvale.Engine.Websockets;

namespace Ironvale.Engine.Tests.Websockets;

public class FrameSenderTests
{
    [Fact]
    public void A_client_that_stops_reading_is_disconnected_before_its_messages_fill_the_memory()
    {
        using var socket = new StuckSocket();
        var sender = new FrameSender(socket);
        var kilobyte = new byte[1024];
        for (var i = 0; i < 100; i++)
            sender.Send(kilobyte);
        // With 100 KB sent, the sender reports congestion but keeps the client. It must abort at
        // some point before 300 KB.
        Assert.Equal((true, false), (sender.IsCongested, socket.IsAborted));
        for (var i = 0; i < 200; i++)
            sender.Send(kilobyte);
        Assert.True(socket.IsAborted);
    }

    /// <summary>A socket whose other end never takes any data.</summary>
    private sealed class StuckSocket : WebSocket
    {
        public bool IsAborted { get; private set; }

        public override WebSocketCloseStatus? CloseStatus => null;

        public override string? CloseStatusDescription => null;

        public override WebSocketState State => WebSocketState.Open;

        public override string? SubProtocol => null;

        public override void Abort() => IsAborted = true;

        public override Task CloseAsync(WebSocketCloseStatus status, string? text, CancellationToken cancel) => Never();

        public override Task CloseOutputAsync(WebSocketCloseStatus status, string? text, CancellationToken cancel) => Never();

        public override void Dispose() { }

        public override Task<WebSocketReceiveResult> ReceiveAsync(ArraySegment<byte> buffer, CancellationToken cancel) =>
            throw new NotSupportedException();

        public override Task SendAsync(ArraySegment<byte> data, WebSocketMessageType type, bool isEnd, CancellationToken cancel) =>
            Never();

        /// <summary>
        /// The source of this task is dropped without a result, so whoever awaits it waits forever
        /// without blocking a thread.
        /// </summary>
        private static Task Never() => new TaskCompletionSource().Task;
    }
}
