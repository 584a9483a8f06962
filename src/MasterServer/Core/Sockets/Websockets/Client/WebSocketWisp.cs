using System.Collections.Concurrent;
using System.Net.Security;
using System.Net.WebSockets;
using System.Text;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The websocket of a <see cref="ClientSocketWsWisp"/>. The connection runs on other threads; received messages wait in a
/// queue for the main thread.
/// </summary>
public class WebSocketWisp
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(WebSocketWisp));

    // The longest message that is accepted, in bytes. A master server's longest ones are lists of games, with 200,000 characters.
    private const int LongestMessage = 1024 * 1024;

    private readonly Uri _url;
    private readonly ClientWebSocket _socket = new();
    private readonly FrameSender _sender;
    private readonly CancellationTokenSource _end = new();
    private readonly ConcurrentQueue<byte[]> _messages = new();
    private volatile bool _isConnected;
    private volatile bool _isDistrusted;
    private volatile string? _error;

    public WebSocketWisp(Uri url)
    {
        if (url.Scheme is not ("ws" or "wss"))
            throw new ArgumentException("Unsupported protocol: " + url.Scheme);
        _url = url;
        // The system's web proxy isn't used, because it would also handle connections to this machine.
        _socket.Options.Proxy = null;
        _socket.Options.KeepAliveInterval = WebsocketTerms.KeepAliveInterval;
        _socket.Options.KeepAliveTimeout = WebsocketTerms.KeepAliveTimeout;
        _socket.Options.RemoteCertificateValidationCallback = (_, _, _, problems) =>
        {
            _isDistrusted = problems != SslPolicyErrors.None;
            return !_isDistrusted;
        };
        _sender = new FrameSender(_socket);
    }

    public bool IsConnecting { get; private set; }

    public bool IsConnected => _isConnected;

    /// <summary>Whether the connection was refused because the server's certificate isn't valid.</summary>
    public bool IsDistrusted => _isDistrusted;

    /// <summary>The last error, or null.</summary>
    public string? Error => _error;

    /// <summary>The routine that connects. It ends when the connection has been made or has failed.</summary>
    public IEnumerator<Wait?> Connect()
    {
        IsConnecting = true;
        _ = Task.Run(Run);
        while (!_isConnected && _error is null)
            yield return null;
        IsConnecting = false;
    }

    public void Send(ReadOnlySpan<byte> message) => _sender.Send(message);

    /// <summary>Holds back all frames until <see cref="Release"/>.</summary>
    internal void Hold() => _sender.Hold();

    internal void Release() => _sender.Release();

    /// <summary>Takes the oldest message out of the queue, or returns null.</summary>
    public byte[]? Recv() => _messages.TryDequeue(out var message) ? message : null;

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void SendString(string text) => Send(text.ToBytes());

    /// <remarks>A fixed name that nothing uses.</remarks>
    public string? RecvString() => Recv() is { } message ? Encoding.UTF8.GetString(message) : null;

    /// <summary>Cancels an attempt to connect. An open connection is closed after the waiting frames have been sent.</summary>
    public void Close() => _end.Cancel();

    private async Task Run()
    {
        try
        {
            await _socket.ConnectAsync(_url, _end.Token);
            // Closes the connection as soon as Close has cancelled this token.
            using var goodbye = _end.Token.Register(() => _sender.Close());
            _isConnected = true;
            GameLoop.WakeUp();
            var receiver = new FrameReceiver(_socket, LongestMessage);
            while (await receiver.Receive() is { } message)
            {
                _messages.Enqueue(message.ToArray());
                GameLoop.WakeUp();
            }
        }
        catch (Exception e)
        {
            Fail(e);
        }
        _isConnected = false;
        GameLoop.WakeUp();
        _sender.Close();
        await _sender.WaitForEnd();
        _socket.Dispose();
    }

    private void Fail(Exception e)
    {
        var isUnreachable = e.InnerException is HttpRequestException
        {
            HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError,
        };
        // The first cause says most, such as that the server's certificate isn't valid.
        _error = isUnreachable
            ? $"Sorvane Websocket: Could not contact \"{_url.Host}\" with Ping."
            : $"The connection to {_url} failed: {e.GetBaseException().Message}";
        // An unreachable master server isn't logged here, because the caller may expect it.
        if (!isUnreachable && !_end.IsCancellationRequested)
            Logger.Error(_error);
    }
}
