using System.Diagnostics;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// One connection of a <see cref="ServerSocketWsWisp"/>: carries its frames between its background task and the main thread.
/// </summary>
public sealed class WsService : BaseWsService
{
    // A sender that is faster than the main thread has to wait: its frames stay in the network.
    private const int MostWaitingBytes = 64 * 1024;
    private const int MostWaitingFrames = 1024;

    // Whoever asks for costly things waits for the rest until all others had their turn.
    private static readonly long Turn = Stopwatch.Frequency / 2000;

    // Milliseconds that a message may count, since the machine may have had other things to do meanwhile.
    private const double MostOfMessage = 1;

    // Milliseconds of the processor. Honest clients need a fraction of them.
    private const double MostTime = 50;
    private const double TimePerSecond = 2;

    // Seconds. Nobody honest comes for less, again and again.
    private const double ShortVisit = 1;

    // Both for whoever holds the first.
    private readonly Allowance _time = new() { Most = MostTime, PerSecond = TimePerSecond };
    private double _spent;

    private readonly Lock _gate = new();
    private FrameBatch _messageQueue = new();
    private FrameBatch _beingHandled = new();
    private bool _isReported;

    // Known to the main thread alone.
    private readonly Attention _attention;
    private double _begin;
    private int _handled;
    private bool _isSentAway;

    // Present while nothing may be received: at first until the peer is announced, later while too much waits.
    private TaskCompletionSource? _closedGate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal WsService(ServerSocketWsWisp serverSocket)
    {
        ServerSocket = serverSocket;
        Peer = serverSocket.MakePeer(this);
        _attention = new Attention(Peer);
    }

    internal ServerSocketWsWisp ServerSocket { get; }

    internal PeerWsServerWisp Peer { get; }

    /// <summary>Nothing more comes. For the main thread.</summary>
    internal bool HasEnded { get; set; }

    /// <inheritdoc cref="PeerWsServerWisp.IsBehind"/>
    internal bool IsBehind => IsCongested;

    /// <summary>Whether another turn would be of no use yet.</summary>
    internal bool IsWaiting => IsHeldUp || !HasTimeLeft;

    private bool IsHeldUp => Peer.IsBusy || IsCongested || _attention.IsSpent;

    private bool HasTimeLeft
    {
        get
        {
            lock (_time)
                return _time.IsLeft;
        }
    }

    /// <summary>
    /// Counts what the connection has cost, in milliseconds: whoever costs too much is heard more slowly. Any thread may call it.
    /// </summary>
    internal void Spend(double milliseconds)
    {
        lock (_time)
        {
            _spent += milliseconds;
            _time.Spend(milliseconds);
        }
    }

    /// <summary>Called when the peer is announced.</summary>
    internal void Begin()
    {
        _begin = Clock.RealTime;
        // Others from there have used up what a newcomer is given.
        if (Visitor.IsWatched)
        {
            lock (_time)
                _time.Spend(MostTime);
        }
        OpenGate();
    }

    /// <summary>Called when its end is told.</summary>
    internal void SettleUp()
    {
        if (_isSentAway || !HasTimeLeft || Clock.RealTime - _begin < ShortVisit)
            Visitor.Complain(_spent);
    }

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
    /// Hands waiting frames to the peer, on the main thread, for as long as its turn lasts. Their answers leave together. False
    /// when some have to wait: for the next turn, for the peer's work on the last one, for its other side to read the answers, or
    /// since it has cost the server or others enough.
    /// </summary>
    internal bool HandOn()
    {
        TakeQueue();
        if (HasTimeLeft)
            TakeTurn();
        // Who asked for too much and went without waiting would be served for minutes.
        if (_isSentAway || (HasEnded && !HasTimeLeft))
            _handled = _beingHandled.Count;
        if (_handled < _beingHandled.Count || Peer.IsBusy || (!HasEnded && !HasTimeLeft))
            return false;
        OpenGate();
        // What was left over from the last turn kept others from being taken.
        lock (_gate)
            return _messageQueue.Count == 0;
    }

    /// <summary>For the main thread. What was sent before still goes out, but nothing is heard any more.</summary>
    internal void Close(string? reason = null)
    {
        _isSentAway = true;
        Disconnect(reason);
    }

    /// <summary>
    /// Has the server call <see cref="HandOn"/>, once however often it is reported until then. Any thread may call it.
    /// </summary>
    /// <param name="isUrgent">Whether a frame should begin for it.</param>
    internal void Report(bool isUrgent = true)
    {
        lock (_gate)
        {
            if (_isReported)
                return;
            _isReported = true;
        }
        ServerSocket.Enqueue(this, isUrgent);
    }

    protected override void OnOpen()
    {
        HoldData();
        ServerSocket.Announce(this);
    }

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
        Report();
    }

    /// <summary>What arrived together is handled and answered together.</summary>
    protected override void OnCaughtUp()
    {
        lock (_gate)
        {
            if (_messageQueue.Count == 0)
                return;
        }
        Report();
    }

    /// <summary>Whoever has cost too much isn't read until the main thread finds that he may go on.</summary>
    protected override Task Pay(double milliseconds)
    {
        Spend(milliseconds);
        if (HasTimeLeft)
            return Task.CompletedTask;
        Task mayGoOn;
        lock (_gate)
            mayGoOn = (_closedGate ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
        Report(isUrgent: false);
        return mayGoOn;
    }

    protected override Task WaitUntilReady()
    {
        lock (_gate)
            return _closedGate?.Task ?? Task.CompletedTask;
    }

    private void TakeTurn()
    {
        var cost = 0.0;
        var now = Stopwatch.GetTimestamp();
        var end = now + Turn;
        HoldData();
        while (_handled < _beingHandled.Count && !_isSentAway && !IsHeldUp && now < end)
        {
            var begin = now;
            _attention.Handle(_beingHandled[_handled++].Span);
            now = Stopwatch.GetTimestamp();
            cost += Math.Min(Stopwatch.GetElapsedTime(begin, now).TotalMilliseconds, MostOfMessage);
        }
        ReleaseData();
        Spend(cost);
    }

    private void TakeQueue()
    {
        lock (_gate)
        {
            _isReported = false;
            if (_handled < _beingHandled.Count)
                return;
            _beingHandled.Clear();
            _handled = 0;
            (_messageQueue, _beingHandled) = (_beingHandled, _messageQueue);
        }
    }
}
