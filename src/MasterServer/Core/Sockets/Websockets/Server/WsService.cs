using System.Diagnostics;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A connection of a <see cref="ServerSocketWsWisp"/>. It passes frames between the background task and the main thread.
/// </summary>
public sealed class WsService : BaseWsService
{
    // When this much waits for the main thread, no more is read from the network.
    private const int MostWaitingBytes = 64 * 1024;
    private const int MostWaitingFrames = 1024;

    // After this time, half a millisecond in ticks of the stopwatch, the other connections have their turn before further
    // messages of this one are handled.
    private static readonly long Turn = Stopwatch.Frequency / 2000;

    // The most milliseconds that are counted for a message, because the machine may have done other things meanwhile.
    private const double MostOfMessage = 1;

    // The computing time in milliseconds that a connection can have in reserve, and what it gets per second. Normal clients need
    // a fraction of it.
    private const double MostTime = 50;
    private const double TimePerSecond = 2;

    // A connection that ends within this time, in seconds, counts as useless. After many of them, the server admits new ones from
    // their address only slowly.
    private const double ShortVisit = 1;

    // The computing time that the connection may still use, and what it has used so far. Both are changed only while _time is
    // locked.
    private readonly Allowance _time = new() { Most = MostTime, PerSecond = TimePerSecond };
    private double _spent;

    private readonly Lock _gate = new();
    private FrameBatch _messageQueue = new();
    private FrameBatch _beingHandled = new();
    private bool _isReported;

    // The following four fields are used only on the main thread.
    private readonly Attention _attention;
    private double _begin;
    private int _handled;
    private bool _isSentAway;

    // Not null while nothing may be read: first until the server knows of the connection, and later whenever too many messages
    // wait or the connection has used too much computing time.
    private TaskCompletionSource? _closedGate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal WsService(ServerSocketWsWisp serverSocket)
    {
        ServerSocket = serverSocket;
        Peer = serverSocket.MakePeer(this);
        _attention = new Attention(Peer);
    }

    internal ServerSocketWsWisp ServerSocket { get; }

    internal PeerWsServerWisp Peer { get; }

    /// <summary>Whether no more messages will arrive. To be used on the main thread only.</summary>
    internal bool HasEnded { get; set; }

    /// <summary>Whether the client reads so slowly that too many sent messages wait.</summary>
    internal bool IsBehind => IsCongested;

    /// <summary>Whether the next messages can't be handled yet.</summary>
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
    /// Counts computing time that the connection has cost, in milliseconds. If it is too much, messages are handled more
    /// slowly. Any thread may call it.
    /// </summary>
    internal void Spend(double milliseconds)
    {
        lock (_time)
        {
            _spent += milliseconds;
            _time.Spend(milliseconds);
        }
    }

    /// <summary>Called on the main thread when the server knows of the connection.</summary>
    internal void Begin()
    {
        _begin = Clock.RealTime;
        // For addresses with many useless connections, a new one starts without spare computing time.
        if (Visitor.IsWatched)
        {
            lock (_time)
                _time.Spend(MostTime);
        }
        OpenGate();
    }

    /// <summary>Called when the connection has ended and no messages are left.</summary>
    internal void SettleUp()
    {
        if (_isSentAway || !HasTimeLeft || Clock.RealTime - _begin < ShortVisit)
            Visitor.Complain(_spent);
    }

    /// <summary>Allows messages to be read.</summary>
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
    /// Handles waiting messages on the main thread, until this connection's turn is over. Responses given meanwhile are sent
    /// together. Returns true if nothing is left to do; otherwise it must be called again.
    /// </summary>
    internal bool HandOn()
    {
        TakeQueue();
        if (HasTimeLeft)
            TakeTurn();
        // After Close, the client's remaining messages are dropped. So are those of a connection that has ended after it used too
        // much time, because handling them slowly could take minutes.
        if (_isSentAway || (HasEnded && !HasTimeLeft))
            _handled = _beingHandled.Count;
        if (_handled < _beingHandled.Count || Peer.IsBusy || (!HasEnded && !HasTimeLeft))
            return false;
        OpenGate();
        // If messages were left from the last turn, new ones haven't been taken yet.
        lock (_gate)
            return _messageQueue.Count == 0;
    }

    /// <summary>
    /// Sends what still waits for the client, then closes the connection. The client's remaining messages aren't handled. To be
    /// called on the main thread only.
    /// </summary>
    internal void Close(string? reason = null)
    {
        _isSentAway = true;
        Disconnect(reason);
    }

    /// <summary>
    /// Makes the server call <see cref="HandOn"/>. Further calls before that have no effect. Any thread may call it.
    /// </summary>
    /// <param name="isUrgent">Whether the next frame of the game loop should start immediately.</param>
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

    /// <summary>
    /// Called when all received data has been read, so that messages that arrived together are handled together.
    /// </summary>
    protected override void OnCaughtUp()
    {
        lock (_gate)
        {
            if (_messageQueue.Count == 0)
                return;
        }
        Report();
    }

    /// <summary>
    /// Counts the cost of received data. If the connection has used too much time, no more is read until the main thread
    /// allows it.
    /// </summary>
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
