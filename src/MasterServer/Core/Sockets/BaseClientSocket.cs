namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The base class of client sockets for all transports. It has the status, the listeners and the handlers of messages.
/// </summary>
public abstract class BaseClientSocket : IClientSocket
{
    // What a friend's device may send. A full lobby whose players all come back from a match needs less than half of it.
    private const int FriendsMessages = 500;
    private const int FriendsMessagesPerSecond = 100;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(BaseClientSocket));

    private readonly Dictionary<short, IPacketHandler> _handlers = [];
    private ConnectionStatus _status = ConnectionStatus.Disconnected;

    // Null if the connection leads to the operator's master server.
    private Allowance? _patience;

    public event Action? Connected;

    public event Action? Disconnected;

    public event Action<ConnectionStatus>? StatusChanged;

    public IPeer Peer { get; private set; } = new UnconnectedPeer();

    public ConnectionStatus Status
    {
        get => _status;
        protected set
        {
            if (_status == value)
                return;
            _status = value;
            StatusChanged?.Invoke(value);
        }
    }

    public abstract bool IsConnected { get; }

    public virtual bool IsConnecting => Status == ConnectionStatus.Connecting;

    public string ConnectionIp { get; protected set; } = "";

    public int ConnectionPort { get; protected set; }

    public bool LeadsToDefaultMaster { get; set; } = true;

    public abstract IClientSocket Connect(string ip, int port, int timeoutMillis);

    public abstract IClientSocket Connect(string ip, int port);

    public abstract void Disconnect();

    public void Reconnect()
    {
        Disconnect();
        Connect(ConnectionIp, ConnectionPort);
    }

    public void WaitConnection(Action<IClientSocket> connectionCallback, float timeoutSeconds = 10)
    {
        if (IsConnected)
        {
            connectionCallback(this);
            return;
        }
        var isWaiting = true;
        Connected += Finish;
        SvTimer.AfterSeconds(timeoutSeconds, Finish);

        void Finish()
        {
            Connected -= Finish;
            if (!isWaiting)
                return;
            isWaiting = false;
            connectionCallback(this);
        }
    }

    public void AddConnectionListener(Action callback, bool invokeInstantlyIfConnected = true)
    {
        Connected += callback;
        if (IsConnected && invokeInstantlyIfConnected)
            callback();
    }

    public void RemoveConnectionListener(Action callback) => Connected -= callback;

    public IPacketHandler SetHandler(IPacketHandler handler) => _handlers[handler.OpCode] = handler;

    public IPacketHandler SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handlerMethod) =>
        SetHandler(new PacketHandler(opCode, terms, handlerMethod));

    public void RemoveHandler(IPacketHandler handler)
    {
        if (_handlers.GetValueOrDefault(handler.OpCode) == handler)
            _handlers.Remove(handler.OpCode);
    }

    /// <summary>
    /// Replaces <see cref="Peer"/>. Messages that the new one receives are passed to the handlers; those of the old one are
    /// ignored.
    /// </summary>
    protected void ReplacePeer(BasePeer peer)
    {
        Peer.MessageReceived -= HandleMessage;
        Peer.Dispose();
        Peer = peer;
        peer.IsDefaultMaster = LeadsToDefaultMaster;
        _patience = LeadsToDefaultMaster
            ? null
            : new Allowance { Most = FriendsMessages, PerSecond = FriendsMessagesPerSecond };
        peer.MessageReceived += HandleMessage;
    }

    protected void RaiseConnected()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Connected))
            Guard.Call(listener);
    }

    protected void RaiseDisconnected()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Disconnected))
            Guard.Call(listener);
    }

    private void HandleMessage(IIncommingMessage message)
    {
        // Each message takes time, and somebody who has changed the game could stop the devices of his guests with thousands.
        if (_patience?.Take() == false)
        {
            if (IsConnected)
                Logger.Warn("The host's device has sent too many messages, so the connection to it ends.");
            Disconnect();
            return;
        }
        if (!_handlers.TryGetValue(message.OpCode, out var handler))
        {
            if (!message.IsExpectingResponse)
                return;
            Logger.Error($"Connection is missing a handler. OpCode: {message.OpCode}");
            message.Respond(ResponseStatus.Error);
            return;
        }
        try
        {
            if (handler.Terms.Admit(message))
                handler.Handle(message);
        }
        catch (Exception e)
        {
            Logger.Error($"Failed to handle a message. OpCode: {message.OpCode}");
            Logger.Error(e);
            if (message.IsExpectingResponse)
                Guard.Call(message, static failed => failed.Respond(ResponseStatus.Error));
        }
    }
}
