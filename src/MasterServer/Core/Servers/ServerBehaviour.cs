namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// The base class of the master server. It keeps the list of connected clients, passes each message to the handler of its
/// operation code, and starts the server's modules.
/// </summary>
public partial class ServerBehaviour : Component, IServer
{
    private const string InternalServerErrorMessage = "Internal Server Error";

    private static readonly Logger ServerLogger = Svm.Create.Logger(nameof(ServerBehaviour));

    public event PeerActionHandler? PeerConnected;

    public event PeerActionHandler? PeerDisconnected;

    /// <summary>Raised when the server listens, before its modules are initialised.</summary>
    public event Action? Started;

    /// <summary>Whether the server looks for modules when it starts.</summary>
    public bool LookForModules { get; set; } = true;

    /// <summary>
    /// Whether the server looks for modules only on its own object and the objects below it, instead of in the whole scene.
    /// </summary>
    public bool LookInChildrenOnly { get; set; } = true;

    public List<PermissionEntry> Permissions { get; } = [];

    /// <summary>The handlers by operation code.</summary>
    protected Dictionary<short, IPacketHandler> Handlers { get; } = [];

    public IServerSocket Socket { get; private set; } = null!;

    public Dictionary<int, IPeer> ConnectedPeers { get; } = [];

    public Dictionary<Guid, IPeer> PeersByGuidLookup { get; } = [];

    /// <summary>
    /// Whether the server listens. It hides <see cref="Component.IsRunning"/>, which tells whether the component is
    /// enabled.
    /// </summary>
    public new bool IsRunning { get; private set; }

    public virtual void SetHandler(IPacketHandler handler) => Handlers[handler.OpCode] = handler;

    public virtual void SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handler) =>
        SetHandler(new PacketHandler(opCode, terms, handler));

    public void Intercept(short opCode, Action<IIncommingMessage, IncommingMessageHandler> check)
    {
        var next = Handlers[opCode];
        SetHandler(opCode, next.Terms, message => check(message, next.Handle));
    }

    public virtual IPeer? GetPeer(int peerId) => ConnectedPeers.GetValueOrDefault(peerId);

    public IPeer? GetPeer(Guid secretId) => PeersByGuidLookup.GetValueOrDefault(secretId);

    /// <summary>Starts listening. If the port is in use, that is logged, and <see cref="IsRunning"/> stays false.</summary>
    public virtual void StartServer(int port)
    {
        Socket.Listen(port);
        if (!Socket.IsListening)
            return;
        IsRunning = true;
        Started?.Invoke();
        if (!LookForModules)
            return;
        var modules = LookInChildrenOnly ? Object.GetAllInTree<IServerModule>() : Scenes.FindAll<IServerModule>();
        foreach (var module in modules)
            AddModule(module);
        InitializeModules();
    }

    /// <summary>
    /// Stops accepting connections. Whether existing ones end depends on the classes of the server and its socket. If
    /// <see cref="LookForModules"/> is set, the server can't be started again, because it would add its modules a second time.
    /// </summary>
    public virtual void StopServer()
    {
        IsRunning = false;
        Socket.Stop();
        OnServerStopped();
    }

    protected override void OnCreated()
    {
        Socket = Svm.Create.ServerSocket();
        Socket.Connected += Connect;
        Socket.Disconnected += Disconnect;
        var key = MessageTerms.Text(Sender.Anybody, LongestKey);
        SetHandler(SvmOpCodes.AesKeyRequest, key, HandleAesKeyRequest);
        SetHandler(SvmOpCodes.RequestPermissionLevel, key, HandlePermissionLevelRequest);
        SetHandler(SvmOpCodes.PeerGuidRequest, MessageTerms.Number(Sender.Anybody), HandleGetPeerGuidRequest);
    }

    protected override void OnDestroyed()
    {
        Socket.Connected -= Connect;
        Socket.Disconnected -= Disconnect;
        Socket.Stop();
    }

    protected virtual void OnPeerConnected(IPeer peer)
    {
    }

    protected virtual void OnPeerDisconnected(IPeer peer)
    {
    }

    protected virtual void OnServerStopped()
    {
    }

    protected virtual void OnMessageReceived(IIncommingMessage message)
    {
        if (!Handlers.TryGetValue(message.OpCode, out var handler))
        {
            ReportUnknown(message);
            return;
        }
        try
        {
            if (handler.Terms.Admit(message))
                handler.Handle(message);
        }
        catch (Exception e)
        {
            ReportFailure(message, e);
        }
    }

    // A separate method, because the texts below need stack space, which other messages shouldn't use.
    private static void ReportUnknown(IIncommingMessage message)
    {
        if (message.Peer.MayComplain())
            ServerLogger.Warn($"Handler for OpCode {message.OpCode} does not exist");
        if (message.IsExpectingResponse)
            message.Respond(InternalServerErrorMessage, ResponseStatus.NotHandled);
    }

    internal static void ReportFailure(IIncommingMessage message, Exception e)
    {
        if (message.Peer.MayComplain())
        {
            ServerLogger.Error($"Error while handling a message from Client. OpCode: {message.OpCode}");
            ServerLogger.Error(e);
        }
        if (message.IsExpectingResponse)
            message.Respond(InternalServerErrorMessage, ResponseStatus.Error);
    }

    private void Connect(IPeer peer)
    {
        peer.MessageReceived += OnMessageReceived;
        ConnectedPeers[peer.Id] = peer;
        var security = peer.AddExtension(new PeerSecurityExtension());
        PeersByGuidLookup[security.UniqueGuid] = peer;
        PeerConnected?.Invoke(peer);
        OnPeerConnected(peer);
    }

    private void Disconnect(IPeer peer)
    {
        peer.MessageReceived -= OnMessageReceived;
        ConnectedPeers.Remove(peer.Id);
        if (peer.GetExtension<PeerSecurityExtension>() is { } security)
            PeersByGuidLookup.Remove(security.UniqueGuid);
        PeerDisconnected?.Invoke(peer);
        OnPeerDisconnected(peer);
    }
}
