namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// One connection of a <see cref="ServerSocketWsWisp"/>: carries its frames between its background task and the main thread.
/// </summary>
public sealed class WsService : BaseWsService
{
    // A sender that is faster than the main thread has to wait: its frames stay in the network.
    private const int MostWaitingBytes = 64 * 1024;
    private const int MostWaitingFrames = 1024;

    private readonly Lock _gate = new();
    private FrameBatch _messageQueue = new();
    private FrameBatch _beingHandled = new();
    private bool _isReported;

    // Known to the main thread alone.
    private readonly FrameBatch _answers = new();
    private int _handled;
    private bool _isHandling;

    // Present while nothing may be received: at first until the peer is announced, later while too much waits.
    private TaskCompletionSource? _closedGate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal WsService(ServerSocketWsWisp serverSocket)
    {
        ServerSocket = serverSocket;
        Peer = serverSocket.MakePeer(this);
    }

    internal ServerSocketWsWisp ServerSocket { get; }

    internal PeerWsServerWisp Peer { get; }

    /// <summary>Lets frames come in.</summary>
    internal void OpenGate()
    {
        TaskCompletionSource? gate;
        lock (_gate)
        {
            gate = _closedGate;
            _closedGate = null;
        }
        gate?.SetResult();
    }

    /// <summary>
    /// Hands the waiting frames to the peer, on the main thread. Their answers leave together. False when the answers have
    /// become so long that the rest has to wait.
    /// </summary>
    internal bool HandOn()
    {
        if (_handled == _beingHandled.Count)
            TakeQueue();
        _isHandling = true;
        while (_handled < _beingHandled.Count && _answers.Length < FrameSender.ManyUnsentBytes)
            Peer.HandleDataReceived(_beingHandled[_handled++].Span, 0);
        _isHandling = false;
        SendAnswers();
        if (_handled < _beingHandled.Count)
            return false;
        OpenGate();
        return true;
    }

    /// <summary>Any thread may call it; what is sent while frames are handled waits for the rest.</summary>
    internal void Send(ReadOnlySpan<byte> frame)
    {
        if (_isHandling && Thread.CurrentThread == GameLoop.MainThread)
            _answers.Add(frame);
        else
            SendData(frame);
    }

    /// <summary>For the main thread. What was sent before still goes out.</summary>
    internal void Close(string? reason = null)
    {
        SendAnswers();
        Disconnect(reason);
    }

    private void SendAnswers()
    {
        SendData(_answers);
        _answers.Clear();
    }

    private void TakeQueue()
    {
        _beingHandled.Clear();
        _handled = 0;
        lock (_gate)
        {
            (_messageQueue, _beingHandled) = (_beingHandled, _messageQueue);
            _isReported = false;
        }
    }

    protected override void OnOpen() => ServerSocket.Announce(this);

    protected override void OnClose() => ServerSocket.Remove(this);

    protected override void OnMessage(ReadOnlySpan<byte> data)
    {
        lock (_gate)
        {
            _messageQueue.Add(data);
            if (_messageQueue.Length < MostWaitingBytes && _messageQueue.Count < MostWaitingFrames)
                return;
            _closedGate ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        }
        OnCaughtUp();
    }

    /// <summary>What arrived together is handled and answered together.</summary>
    protected override void OnCaughtUp()
    {
        lock (_gate)
        {
            if (_isReported || _messageQueue.Count == 0)
                return;
            _isReported = true;
        }
        ServerSocket.ReportMessages(this);
    }

    protected override Task WaitUntilReady()
    {
        lock (_gate)
            return _closedGate?.Task ?? Task.CompletedTask;
    }
}
