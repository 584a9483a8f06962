using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A client socket that connects to a <see cref="ServerSocketLanvex"/>. Instead of a websocket, it uses the kind of transport
/// that also carries matches between game servers and players. A fixed name that nothing uses.
/// </summary>
public sealed class ClientSocketLanvex(HostTopology topology) : BaseClientSocket, IUpdatable
{
    private const int DefaultTimeoutMillis = 10_000;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(ClientSocketLanvex));

    private ITransport? _transport;
    private PeerLanvex? _serverPeer;
    private int? _connectionId;
    private long _stopConnectingTick;
    private bool _isConnecting;

    public ClientSocketLanvex() : this(SorvaneTopology.Topology)
    {
    }

    public override bool IsConnected => _serverPeer?.IsConnected == true;

    public override bool IsConnecting => _isConnecting;

    public override IClientSocket Connect(string ip, int port) => Connect(ip, port, DefaultTimeoutMillis);

    public override IClientSocket Connect(string ip, int port, int timeoutMillis)
    {
        Disconnect();
        ConnectionIp = ip;
        ConnectionPort = port;
        _stopConnectingTick = Clock.Milliseconds + timeoutMillis;
        _isConnecting = true;
        _transport = NetSession.MakeTransport();
        SvUpdateRunner.Add(this);
        return this;
    }

    public override void Disconnect()
    {
        if (_connectionId is { } connection)
            _transport?.Disconnect(connection);
        var wasConnected = IsConnected;
        Close();
        if (wasConnected)
            TellDisconnected();
    }

    /// <summary>
    /// Sets the handler for one kind of message, identified by its operation code. An earlier handler is replaced.
    /// </summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public IPacketHandler AddHandler(IPacketHandler handler) => SetHandler(handler);

    void IUpdatable.Update()
    {
        if (_isConnecting)
            KeepConnecting();
        while (_transport is { } transport && transport.TryReceive(out var happened))
        {
            if (happened.Link != _connectionId)
                continue;
            switch (happened.Kind)
            {
                case TransportEventKind.Opened:
                    BecomeConnected(transport);
                    break;
                case TransportEventKind.Received:
                    _serverPeer?.HandlePacket(happened.Packet);
                    break;
                case TransportEventKind.Closed:
                    Logger.Debug("Disconnect event!");
                    var wasConnected = IsConnected;
                    Close();
                    if (wasConnected)
                        TellDisconnected();
                    break;
            }
        }
    }

    private void KeepConnecting()
    {
        if (Clock.Milliseconds > _stopConnectingTick)
        {
            Close();
            return;
        }
        Status = ConnectionStatus.Connecting;
        _connectionId ??= _transport!.Connect(ConnectionIp, ConnectionPort);
    }

    private void BecomeConnected(ITransport transport)
    {
        _isConnecting = false;
        _serverPeer = new PeerLanvex(transport, _connectionId!.Value, topology);
        _serverPeer.SetIsConnected(true);
        ReplacePeer(_serverPeer);
        Status = ConnectionStatus.Connected;
        RaiseConnected();
    }

    /// <summary>Closes the connection or the attempt, without raising the event Disconnected.</summary>
    private void Close()
    {
        SvUpdateRunner.Remove(this);
        _transport?.Dispose();
        _transport = null;
        _connectionId = null;
        _isConnecting = false;
        _serverPeer?.SetIsConnected(false);
        Status = ConnectionStatus.Disconnected;
    }

    private void TellDisconnected()
    {
        _serverPeer?.End();
        RaiseDisconnected();
    }
}
