using System.Globalization;
using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The networking part of a <see cref="WsService"/>, the server's end of one client's websocket. It receives messages on a
/// background task and reports the end of the connection exactly once.
/// </summary>
public abstract class BaseWsService
{
    // How many messages are still read after the server has closed the connection. The client may have sent them before it knew.
    private const int MostAfterGoodbye = 50;

    private FrameSender _sender = null!;
    private FrameReceiver _receiver = null!;

    /// <summary>Whether the connection comes from this machine.</summary>
    internal bool IsLocal => Visitor.IsLocal;

    /// <summary>The address from which the client has connected; empty for this machine.</summary>
    internal string Address => Visitor.Address;

    private protected Visitor Visitor { get; private set; } = null!;

    /// <summary>Whether too many messages are still waiting to reach the client.</summary>
    protected bool IsCongested => _sender.IsCongested;

    /// <summary>How many bytes wait to reach the client.</summary>
    protected int WaitingBytes => _sender.UnsentBytes;

    /// <summary>Sends a binary message. Any thread may call it.</summary>
    public void SendData(ReadOnlySpan<byte> frame) => _sender.Send(frame);

    /// <summary>
    /// Holds back all messages until <see cref="ReleaseData"/> has been called as often as this method, and then sends them
    /// together.
    /// </summary>
    internal void HoldData() => _sender.Hold();

    internal void ReleaseData() => _sender.Release();

    /// <summary>Ends the connection if the client has stopped reading. Must be called regularly.</summary>
    internal void CheckProgress() => _sender.CheckProgress();

    public void Disconnect(string? reason = null) => _sender.Close(WebSocketCloseStatus.NormalClosure, reason);

    internal async Task Run(WebSocket socket, BatchingStream stream, Visitor visitor)
    {
        Visitor = visitor;
        _sender = new FrameSender(socket, stream);
        _receiver = new FrameReceiver(socket, WebSocketServerWisp.DEFAULT_BUFFER_SIZE);
        stream.Pay = Pay;
        OnOpen();
        try
        {
            await ReceiveAll();
        }
        catch (Exception)
        {
            // Interrupted connections and invalid data are normal on a public port, so they aren't logged.
        }
        _sender.Close();
        OnClose();
        await _sender.WaitForEnd();
    }

    protected abstract void OnOpen();

    /// <summary>Called when the connection has ended, for whatever reason.</summary>
    protected abstract void OnClose();

    /// <summary>Called for each message. The data is valid only during the call.</summary>
    protected abstract void OnMessage(ReadOnlySpan<byte> data);

    /// <summary>Called when all data received so far has been passed on.</summary>
    protected virtual void OnCaughtUp()
    {
    }

    /// <summary>Called for everything that is received, including pings. No more is read until the task completes.</summary>
    /// <param name="milliseconds">The computing time that receiving it costs.</param>
    protected virtual Task Pay(double milliseconds) => Task.CompletedTask;

    /// <summary>Awaited before each message is read.</summary>
    protected abstract Task WaitUntilReady();

    private async Task ReceiveAll()
    {
        try
        {
            await WaitToReceive();
            var afterGoodbye = 0;
            while (await ReceiveNext() is { } data)
            {
                if (_sender.Ended.IsCompleted && ++afterGoodbye > MostAfterGoodbye)
                    return;
                OnMessage(data.Span);
                await WaitToReceive();
            }
        }
        catch (MessageTooLargeException)
        {
            var limit = WebSocketServerWisp.DEFAULT_BUFFER_SIZE.ToString("#,##0", CultureInfo.InvariantCulture);
            _sender.Close(
                WebSocketCloseStatus.MessageTooBig,
                $"Web socket frame cannot exceed buffer size of {limit} bytes. Send multiple frames instead.");
            await _receiver.DrainUntilClosed();
        }
    }

    /// <summary>
    /// Waits until the next message may be read, or until nothing more can be sent. While nothing is read, only failed
    /// sending shows that the client is gone.
    /// </summary>
    private Task WaitToReceive()
    {
        var ready = WaitUntilReady();
        return ready.IsCompleted ? ready : Task.WhenAny(ready, _sender.Ended);
    }

    private ValueTask<ReadOnlyMemory<byte>?> ReceiveNext()
    {
        var next = _receiver.Receive();
        if (!next.IsCompleted)
            OnCaughtUp();
        return next;
    }
}
