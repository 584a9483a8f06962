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

    // If a message seems to take more milliseconds than this, the thread is asked how long it has really computed. The machine may
    // have done other things meanwhile, but asking takes longer than handling a usual message.
    private const double UsualMessage = 0.5;

    // The computing time in milliseconds that a connection can have in reserve, and what it gets per second. Normal clients need
    // a fraction of it.
    private const double MostTime = 50;
    private const double TimePerSecond = 2;

    // The computing time with which a connection begins if its address has caused much trouble. It is enough to sign in.
    private const double TimeOfSuspect = 6;

    // A connection that ends within this time, in seconds, counts as useless. After many of them, the server admits new ones from
    // their address only slowly.
    private const double ShortVisit = 1;

    // The most milliseconds that a connection pays for one message or computation in the background. The first player of a new
    // server, whose code isn't compiled yet, and one who has signed in needn't wait afterwards. The address pays for everything.
    private const double MostOfWork = 5;

    // The most that an address pays for a computation in the background, because the machine may have done other things meanwhile.
    private const double MostOfWorkForHouse = 200;

    // The least number of bytes that is counted for a message to others, because short ones cause work too.
    private const int LeastForOthers = 100;

    // The client whose message is being handled on the main thread, how many messages have been handled, and how many bytes this
    // one has caused for the client that gets most of them.
    private static WsService? handled;
    private static long number;
    private static int forOthers;

    private readonly Budget _budget = new(MostTime, TimePerSecond);

    // What the connection has cost, if its address doesn't pay for it. About right, since two threads add to it.
    private double _unpaid;

    private readonly Lock _gate = new();
    private FrameBatch _messageQueue = new();
    private FrameBatch _beingHandled = new();
    private bool _isReported;

    // The following fields are used only on the main thread.
    private double _begin;
    private int _handled;
    private bool _isSentAway;

    // How many bytes the message with this number has caused for this client.
    private long _numberOfCause;
    private int _ofCause;

    // Not null while nothing may be read: first until the server knows of the connection, and later whenever too many messages
    // wait or the connection has used too much computing time.
    private TaskCompletionSource? _closedGate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal WsService(ServerSocketWsWisp serverSocket)
    {
        ServerSocket = serverSocket;
        Peer = serverSocket.MakePeer(this);
    }

    internal ServerSocketWsWisp ServerSocket { get; }

    internal PeerWsServerWisp Peer { get; }

    /// <summary>Whether no more messages will arrive. To be used on the main thread only.</summary>
    internal bool HasEnded { get; set; }

    /// <summary>Whether the client reads so slowly that too many sent messages wait.</summary>
    internal bool IsBehind => IsCongested;

    /// <summary>Whether the next messages can't be handled yet.</summary>
    internal bool IsWaiting => IsHeldUp || !HasTimeLeft;

    private bool IsHeldUp => Peer.IsBusy || IsCongested;

    private bool HasTimeLeft => _budget.IsLeft && (!SharesBudget || Visitor.House.Budget.IsLeft);

    // This machine may be a proxy for all players, and one machine runs many game servers.
    private bool SharesBudget => !Visitor.IsLocal && !IsServer;

    private bool IsServer => Peer.GetExtension<PeerSecurityExtension>() is { PermissionLevel: > 0 };

    /// <summary>Records that the client whose message is being handled has something sent to another one.</summary>
    internal static void Note(WsService receiver, int length)
    {
        if (handled is null || handled == receiver)
            return;
        if (receiver._numberOfCause != number)
            (receiver._numberOfCause, receiver._ofCause) = (number, 0);
        receiver._ofCause += Math.Max(length, LeastForOthers);
        forOthers = Math.Max(forOthers, receiver._ofCause);
    }

    /// <summary>Pays for a computation in the background, in milliseconds.</summary>
    internal void SpendOnWork(double milliseconds) =>
        Spend(Math.Min(milliseconds, MostOfWork), Math.Min(milliseconds, MostOfWorkForHouse));

    /// <summary>Called on the main thread when the server knows of the connection.</summary>
    internal void Begin()
    {
        _begin = Clock.RealTime;
        // For addresses with many useless connections, a new one starts with little computing time.
        if (Visitor.House.IsWatched)
            _budget.Spend(MostTime - TimeOfSuspect);
        OpenGate();
    }

    /// <summary>Called when the connection has ended and no messages are left.</summary>
    internal void SettleUp()
    {
        if (_isSentAway || !_budget.IsLeft || Clock.RealTime - _begin < ShortVisit)
            Visitor.House.Complain(_unpaid);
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
        if (_isSentAway || (HasEnded && !_budget.IsLeft))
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
        Spend(milliseconds, milliseconds);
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
        var own = 0.0;
        var ofHouse = 0.0;
        var now = Stopwatch.GetTimestamp();
        var end = now + Turn;
        HoldData();
        while (_handled < _beingHandled.Count && !_isSentAway && !IsHeldUp && now < end)
        {
            var begin = now;
            var price = Handle(_beingHandled[_handled++].Span);
            now = Stopwatch.GetTimestamp();
            var took = Stopwatch.GetElapsedTime(begin, now).TotalMilliseconds;
            if (took > UsualMessage)
                took = Math.Min(took, ServerSocket.TakeComputingTime());
            own += price + Math.Min(took, MostOfWork);
            ofHouse += price + took;
        }
        ReleaseData();
        // Any long answer waits at first. A connection has at most one of them, but an address can have many connections.
        if (IsCongested)
            ofHouse += WaitingBytes / 1024.0 * Budget.OfWaitingKilobyte;
        Spend(own, ofHouse);
    }

    /// <summary>
    /// Handles a message. Returns the price of what it has sent to other clients. Without one, a client could have so much sent
    /// to another that the server would disconnect the receiver.
    /// </summary>
    private double Handle(ReadOnlySpan<byte> frame)
    {
        handled = this;
        number++;
        forOthers = 0;
        Peer.HandleDataReceived(frame, 0);
        handled = null;
        // Game servers send messages for many players.
        return forOthers == 0 || IsServer
            ? 0
            : forOthers / 1024.0 * Budget.OfKilobyteForOthers;
    }

    private void Spend(double own, double ofHouse)
    {
        _budget.Spend(own);
        if (SharesBudget)
            Visitor.House.Budget.Spend(ofHouse);
        else
            _unpaid += own;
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
