namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Carries the frames of one connection between its background task and the main thread.</summary>
public sealed class WsService : BaseWsService
{
    // A sender that is faster than the main thread has to wait: its frames stay in the network.
    private const int MostWaitingBytes = 64 * 1024;
    private const int CostOfFrame = 64;

    private readonly Lock _gate = new();
    private List<byte[]> _messageQueue = [];
    private List<byte[]> _beingHandled = [];
    private int _waitingBytes;

    // Present while nothing may be received: at first until the peer is announced, later while too much waits.
    private TaskCompletionSource? _closedGate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal WsService(ServerSocketWsWisp serverSocket)
    {
        ServerSocket = serverSocket;
        Peer = new PeerWsServerWisp(this);
    }

    internal ServerSocketWsWisp ServerSocket { get; }

    internal PeerWsServerWisp Peer { get; }

    /// <summary>Lets frames come in.</summary>
    internal void OpenGate()
    {
        TaskCompletionSource? gate;
        lock (_gate)
            (gate, _closedGate) = (_closedGate, null);
        gate?.SetResult();
    }

    /// <summary>Hands all waiting frames to the peer, on the main thread. Their answers leave together.</summary>
    internal void HandOn()
    {
        lock (_gate)
        {
            (_messageQueue, _beingHandled) = (_beingHandled, _messageQueue);
            _waitingBytes = 0;
        }
        IsCorked = true;
        foreach (var frame in _beingHandled)
            Guard.Call((Peer, frame), static received => received.Peer.HandleDataReceived(received.frame, 0));
        IsCorked = false;
        _beingHandled.Clear();
        OpenGate();
    }

    protected override void OnOpen() => ServerSocket.Announce(this);

    protected override void OnClose(string description) => ServerSocket.Remove(this);

    protected override void OnMessage(byte[] data)
    {
        bool isFirst;
        lock (_gate)
        {
            isFirst = _messageQueue.Count == 0;
            _messageQueue.Add(data);
            _waitingBytes += data.Length + CostOfFrame;
            if (_waitingBytes > MostWaitingBytes)
                _closedGate ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        }
        if (isFirst)
            ServerSocket.ReportMessages(this);
    }

    protected override Task WaitUntilReady()
    {
        lock (_gate)
            return _closedGate?.Task ?? Task.CompletedTask;
    }
}
