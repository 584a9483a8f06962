namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The default client socket, which connects to a master server with a websocket. After a failed attempt the status stays
/// Connecting, until the caller connects again or disconnects.
/// </summary>
public class ClientSocketWsWisp : BaseClientSocket, IUpdatable
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(ClientSocketWsWisp));

    private WebSocketWisp? _socket;
    private PeerWsWisp? _peer;
    private bool _isConnected;

    public override bool IsConnected => _isConnected;

    /// <summary>Whether the last attempt has failed because the server's certificate isn't valid.</summary>
    public bool IsDistrusted => _socket is { IsDistrusted: true };

    /// <summary>Starts connecting. The time-out is ignored; an attempt ends when the next one begins.</summary>
    public override IClientSocket Connect(string ip, int port, int timeoutMillis) => Connect(ip, port);

    public override IClientSocket Connect(string ip, int port)
    {
        ConnectionIp = ip;
        ConnectionPort = port;
        _socket?.Close();
        _isConnected = false;
        Status = ConnectionStatus.Connecting;

        if (UrlOf(ip, port) is not { } url)
        {
            Logger.Error($"\"{ip}\" with port {port} is no address to connect to.");
            _socket = null;
            ReplacePeer(new UnconnectedPeer());
            return this;
        }
        _socket = MakeSocket(url);
        _peer = MakePeer(_socket);
        ReplacePeer(_peer);
        SvUpdateRunner.Add(this);
        SvUpdateRunner.Instance.StartRoutine(_socket.Connect());
        return this;
    }

    public override void Disconnect()
    {
        _socket?.Close();
        _socket = null;
        ReplacePeer(new UnconnectedPeer());
        _isConnected = false;
        BecomeDisconnected();
    }

    void IUpdatable.Update()
    {
        if (_socket is not { } socket)
            return;
        // The state is read before the messages, so that all messages are handled before the end of the connection is reported.
        var isConnected = socket.IsConnected;
        while (socket == _socket && socket.Recv() is { } frame)
            _peer!.HandleDataReceived(frame, 0);
        if (socket != _socket || isConnected == _isConnected)
            return;
        _isConnected = isConnected;
        if (isConnected)
            BecomeConnected();
        else
            BecomeDisconnected();
    }

    /// <summary>
    /// The URL for an address, or null if the address is invalid. An address that begins with wss:// is a URL already, and the port
    /// isn't used. It leads to a proxy before the master server, whose certificate is checked.
    /// </summary>
    internal static Uri? UrlOf(string ip, int port)
    {
        var host = ip.Contains(':') ? $"[{ip}]" : ip;
        var text = IsUrl(ip) ? ip : $"ws://{host}:{port}{WebsocketTerms.Path}";
        return Uri.TryCreate(text, UriKind.Absolute, out var url) ? url : null;
    }

    /// <summary>Whether an address is the whole URL of a master server.</summary>
    public static bool IsUrl(string address) => address.StartsWith("wss://", StringComparison.OrdinalIgnoreCase);

    /// <summary>The address and port as people know them, for logs.</summary>
    public static string NameOf(string ip, int port) => IsUrl(ip) ? ip : $"{ip}:{port}";

    protected virtual WebSocketWisp MakeSocket(Uri url) => new(url);

    protected virtual PeerWsWisp MakePeer(WebSocketWisp socket) => new(socket);

    private void BecomeConnected()
    {
        if (Status == ConnectionStatus.Connected)
            return;
        Status = ConnectionStatus.Connected;
        SvTimer.Instance.StartRoutine(_peer!.SendDelayedMessages());
        RaiseConnected();
    }

    private void BecomeDisconnected()
    {
        if (Status == ConnectionStatus.Disconnected)
            return;
        SvUpdateRunner.Remove(this);
        Status = ConnectionStatus.Disconnected;
        RaiseDisconnected();
    }
}
