using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>The server's side of one websocket: receives on a background task and reports the end exactly once.</summary>
public abstract class BaseWsService
{
    private FrameSender _sender = null!;
    private FrameReceiver _receiver = null!;

    /// <summary>Both ends of the connection are this machine.</summary>
    internal bool IsLocal { get; private set; }

    /// <summary>Too many answers wait to be read by the other side.</summary>
    internal bool IsCongested => _sender.IsCongested;

    /// <summary>While set, what is sent gathers; clearing it sends it together.</summary>
    internal bool IsCorked { set => _sender.IsCorked = value; }

    /// <summary>One binary message, after those sent before. Any thread may call it.</summary>
    public void SendData(byte[] frame) => _sender.Send(frame);

    public void Disconnect() => _sender.Close();

    internal async Task Run(WebSocket socket, BatchingStream stream, bool isLocal)
    {
        IsLocal = isLocal;
        _sender = new FrameSender(socket, stream);
        _receiver = new FrameReceiver(socket, WebSocketServerWisp.DEFAULT_BUFFER_SIZE);
        OnOpen();
        var description = "";
        try
        {
            await ReceiveAll();
            description = socket.CloseStatusDescription ?? "";
        }
        catch (Exception e)
        {
            // Resets, missed keep-alives and broken frames are the daily life of an open port.
            description = e.Message;
        }
        _sender.Close();
        OnClose(description);
    }

    protected abstract void OnOpen();

    /// <summary>The other side's last words, or what ended the connection.</summary>
    protected abstract void OnClose(string description);

    protected abstract void OnMessage(byte[] data);

    /// <summary>Awaited before each message is received.</summary>
    protected abstract Task WaitUntilReady();

    private async Task ReceiveAll()
    {
        try
        {
            await WaitUntilReady();
            while (await _receiver.Receive() is { } data)
            {
                OnMessage(data);
                await WaitUntilReady();
            }
        }
        catch (MessageTooLargeException)
        {
            var limit = WebSocketServerWisp.DEFAULT_BUFFER_SIZE.ToString("#,##0", System.Globalization.CultureInfo.InvariantCulture);
            _sender.Close(
                WebSocketCloseStatus.MessageTooBig,
                $"Web socket frame cannot exceed buffer size of {limit} bytes. Send multiple frames instead.");
            await _receiver.DrainUntilClosed();
        }
    }
}
