namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// The base class of connections over all transports. It numbers requests, ends them after their time-out, and keeps the data
/// that other code attaches to a connection. Messages are sent and handled on the main thread.
/// </summary>
public abstract class BasePeer : IPeer
{
    public const int DefaultTimeoutSecs = 60;

    private static readonly Lock IdGeneration = new();
    private static int nextPeerId;

    private readonly Dictionary<int, (ResponseCallback Callback, long Deadline)> _acks = [];
    private readonly Dictionary<int, object?> _data = [];
    private readonly Dictionary<Type, object> _extensions = [];
    private SvTimer? _timer;
    private int _id = -1;
    private int _nextAckId = 1;
    private int _workUnderWay;

    static BasePeer() => GameLoop.Resetting += static () => nextPeerId = 0;

    public event PeerActionHandler? Disconnected;

    public event Action<IIncommingMessage>? MessageReceived;

    public event Action<IIncommingMessage>? OnMessage
    {
        add { }
        remove { }
    }

    public abstract bool IsConnected { get; }

    /// <summary>
    /// The address of the other machine. Empty if it is unknown, or if it is this machine's own, which all clients behind a local
    /// proxy would have.
    /// </summary>
    public virtual string Address => "";

    IPeer IMsgDispatcher.Peer => this;

    /// <summary>
    /// The longest encoded message that the other side accepts, in bytes. It would end the connection at a longer one, so that
    /// isn't sent.
    /// </summary>
    protected virtual int LongestFrame => int.MaxValue;

    /// <summary>Whether the operator's master server is at the other end. Never true on the master server itself.</summary>
    internal bool IsDefaultMaster { get; set; }

    /// <summary>
    /// Whether work for the last message that was received over this connection still goes on in the background, so that the next
    /// message must wait.
    /// </summary>
    internal bool IsBusy => _workUnderWay > 0;

    public int Id
    {
        get
        {
            lock (IdGeneration)
            {
                if (_id < 0)
                    _id = nextPeerId++;
                return _id;
            }
        }
    }

    public abstract void Disconnect(string reason);

    public abstract void SendMessage(IMessage message, DeliveryMethod deliveryMethod);

    public int SendMessage(IMessage message, ResponseCallback responseCallback, int timeoutSecs, DeliveryMethod deliveryMethod)
    {
        if (!IsConnected)
        {
            responseCallback(ResponseStatus.NotConnected, AnswerMyself(ResponseStatus.NotConnected, Refusals.ConnectionClosed));
            return -1;
        }
        // The request's id adds four bytes.
        if (message.FrameLength + 4 > LongestFrame)
        {
            responseCallback(ResponseStatus.Invalid, AnswerMyself(ResponseStatus.Invalid, Refusals.TooLong));
            return -1;
        }
        var id = Remember(responseCallback, timeoutSecs);
        message.AckRequestId = id;
        SendMessage(message, deliveryMethod);
        return id;
    }

    public void SetProperty(int id, object? data) => _data[id] = data;

    public object? GetProperty(int id) => _data.GetValueOrDefault(id);

    public object? GetProperty(int id, object? defaultValue) => GetProperty(id) ?? defaultValue;

    public T AddExtension<T>(T extension) where T : class
    {
        _extensions[typeof(T)] = extension;
        return extension;
    }

    public T? GetExtension<T>() where T : class => (T?)_extensions.GetValueOrDefault(typeof(T));

    public bool HasExtension<T>() => _extensions.ContainsKey(typeof(T));

    /// <summary>Ends the time-outs. Callbacks of open requests are never called.</summary>
    public virtual void Dispose()
    {
        if (_timer is not null)
            _timer.OnTick -= ExpireRequests;
        _timer = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Handles a received frame, which contains an encoded message. Called by the transport on the main thread. Damaged frames
    /// are dropped, and exceptions of handlers and callbacks are caught.
    /// </summary>
    public void HandleDataReceived(ReadOnlySpan<byte> buffer, int start)
    {
        if (MessageHelper.FromBytes(buffer, start, this) is not { } message)
            return;
        try
        {
            if (message.AckRequestId is { } id)
                Forget(id)?.Invoke(message.Status, message);
            else
                HandleMessage(message);
        }
        catch (Exception e)
        {
            if (this.MayComplain())
                Log.Exception(e, this);
        }
    }

    internal void BeginWork() => _workUnderWay++;

    /// <param name="milliseconds">The time that the work has taken.</param>
    internal virtual void EndWork(double milliseconds) => _workUnderWay--;

    protected virtual void HandleMessage(IIncommingMessage message) => NotifyMessageEvent(message);

    protected void NotifyMessageEvent(IIncommingMessage message) => MessageReceived?.Invoke(message);

    protected void NotifyDisconnectEvent() => Disconnected?.Invoke(this);

    private int Remember(ResponseCallback callback, int timeoutSecs)
    {
        if (!_timer.IsAlive())
        {
            _timer = SvTimer.Instance;
            _timer.OnTick += ExpireRequests;
        }
        lock (_acks)
        {
            // The current second has already begun, so one is added.
            _acks.Add(_nextAckId, (callback, SvTimer.CurrentTick + timeoutSecs + 1));
            return _nextAckId++;
        }
    }

    private ResponseCallback? Forget(int id)
    {
        lock (_acks)
            return _acks.Remove(id, out var ack) ? ack.Callback : null;
    }

    private void ExpireRequests(long tick)
    {
        if (_acks.Count == 0)
            return;
        int[] late;
        lock (_acks)
            late = [.. _acks.Where(ack => ack.Value.Deadline <= tick).Select(ack => ack.Key).Order()];
        foreach (var id in late)
            Forget(id)?.Invoke(ResponseStatus.Timeout, AnswerMyself(ResponseStatus.Timeout, Refusals.NoAnswer));
    }

    private IncommingMessage AnswerMyself(ResponseStatus status, string text) =>
        new(SvmOpCodes.Error, text.ToBytes(), this) { Status = status };
}
