using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Writes the frames of one websocket in the order they were sent, each as one binary message, never two at a time.
/// Any thread may send. A receiver that reads too slowly is cut off instead of filling the memory.
/// </summary>
internal sealed class FrameSender(WebSocket socket, BatchingStream? stream = null) : IThreadPoolWorkItem
{
    // From here on nothing is added that could wait.
    private const int ManyUnsentBytes = 64 * 1024;

    // One message may be larger, but nothing piles up behind it.
    private const int MostUnsentBytes = 1024 * 1024;

    private static readonly TimeSpan AnswerToGoodbye = TimeSpan.FromSeconds(5);

    private readonly Lock _gate = new();
    private Queue<byte[]> _queue = new();
    private Queue<byte[]> _beingSent = new();
    private int _unsentBytes;
    private bool _isWriting;
    private bool _isCorked;
    private (WebSocketCloseStatus Status, string? Reason)? _goodbye;

    /// <summary>Time to answer no further requests of this connection until it has read the answers it got.</summary>
    public bool IsCongested => Volatile.Read(ref _unsentBytes) > ManyUnsentBytes;

    /// <summary>While set, frames gather; clearing it sends them together.</summary>
    public bool IsCorked
    {
        set
        {
            lock (_gate)
            {
                _isCorked = value;
                Start();
            }
        }
    }

    public void Send(byte[] frame)
    {
        lock (_gate)
        {
            if (_goodbye is not null)
                return;
            if (_unsentBytes > MostUnsentBytes)
            {
                socket.Abort();
                return;
            }
            _queue.Enqueue(frame);
            _unsentBytes += frame.Length;
            Start();
        }
    }

    /// <summary>Sends what is left, then says goodbye. The receiving side sees the end of the connection, as ever.</summary>
    public void Close(WebSocketCloseStatus status = WebSocketCloseStatus.NormalClosure, string? reason = null)
    {
        lock (_gate)
        {
            _goodbye ??= (status, reason);
            Start();
        }
    }

    async void IThreadPoolWorkItem.Execute()
    {
        try
        {
            while (TakeQueue())
            {
                while (_beingSent.TryDequeue(out var frame))
                {
                    if (stream is not null)
                        stream.HoldsBack = _beingSent.Count > 0;
                    await socket.SendAsync(frame, WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
                    Interlocked.Add(ref _unsentBytes, -frame.Length);
                }
            }
            if (_goodbye is { } goodbye)
                await SayGoodbye(goodbye.Status, goodbye.Reason);
        }
        catch (Exception)
        {
            // The connection broke. The receiving side notices the same and reports it, once.
            socket.Abort();
        }
    }

    private void Start()
    {
        var hasWork = _goodbye is not null || (_queue.Count > 0 && (!_isCorked || IsCongested));
        if (_isWriting || !hasWork)
            return;
        _isWriting = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private bool TakeQueue()
    {
        lock (_gate)
        {
            // After a goodbye it stays "writing", so that nothing starts again.
            if (_queue.Count == 0)
            {
                _isWriting = _goodbye is not null;
                return false;
            }
            (_queue, _beingSent) = (_beingSent, _queue);
            return true;
        }
    }

    private async Task SayGoodbye(WebSocketCloseStatus status, string? reason)
    {
        if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await socket.CloseOutputAsync(status, reason, CancellationToken.None);
        await Task.Delay(AnswerToGoodbye);
        socket.Abort();
    }
}
