using System.Globalization;
using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The network's half of a <see cref="WsService"/>: receives on a background task and reports the end exactly once.
/// </summary>
public abstract class BaseWsService
{
    // Messages that may have been under way. Whoever talks on would keep the network's threads busy.
    private const int MostAfterGoodbye = 50;

    private FrameSender _sender = null!;
    private FrameReceiver _receiver = null!;

    /// <summary>Both ends of the connection are this machine.</summary>
    internal bool IsLocal => Address.Length == 0;

    /// <summary>Of the other machine; empty for this one.</summary>
    internal string Address => Visitor.Address;

    private protected Visitor Visitor { get; private set; } = null!;

    /// <summary>Too much waits to be read by the other side.</summary>
    protected bool IsCongested => _sender.IsCongested;

    /// <summary>One binary message, after those sent before. Any thread may call it.</summary>
    public void SendData(ReadOnlySpan<byte> frame) => _sender.Send(frame);

    /// <summary>What is sent from now on waits for <see cref="ReleaseData"/>, and then leaves together.</summary>
    internal void HoldData() => _sender.Hold();

    internal void ReleaseData() => _sender.Release();

    /// <summary>To be called now and then: ends a connection whose other side has stopped reading.</summary>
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
            // Resets, missed keep-alives and broken frames are the daily life of an open port.
        }
        _sender.Close();
        OnClose();
        await _sender.WaitForEnd();
    }

    protected abstract void OnOpen();

    /// <summary>However the connection ended.</summary>
    protected abstract void OnClose();

    /// <summary>The data is valid during the call only.</summary>
    protected abstract void OnMessage(ReadOnlySpan<byte> data);

    /// <summary>Called when all that has arrived so far was passed on.</summary>
    protected virtual void OnCaughtUp()
    {
    }

    /// <summary>Called for all that arrives, pings too. Nothing more is received until it completes.</summary>
    /// <param name="milliseconds">What the network's threads spend on it.</param>
    protected virtual Task Pay(double milliseconds) => Task.CompletedTask;

    /// <summary>Awaited before each message is received.</summary>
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

    /// <summary>Whoever isn't heard can't say goodbye. That he is gone shows when nothing can be sent to him.</summary>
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
