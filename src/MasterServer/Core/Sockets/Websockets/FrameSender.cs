using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Writes the frames of one websocket in the order they were sent, each as one binary message, never two at a time. Any thread
/// may send. It is the only place where frames wait, so it knows all that the other side has not taken yet: a receiver that reads
/// too slowly is cut off instead of filling the memory.
/// </summary>
internal sealed class FrameSender(WebSocket socket, BatchingStream? stream = null) : IThreadPoolWorkItem
{
    // From here on no more requests should be answered.
    private const int ManyUnsentBytes = 64 * 1024;

    // One message may be larger, but nothing piles up behind it.
    private const int MostUnsentBytes = 256 * 1024;

    // Milliseconds for what is written at once.
    private const int TimeToRead = 20_000;

    private static readonly TimeSpan AnswerToGoodbye = TimeSpan.FromSeconds(5);

    private readonly Lock _gate = new();
    private readonly TaskCompletionSource _hasEnded = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private FrameBatch _queue = new();
    private FrameBatch _beingSent = new();
    private int _beingSentBytes;
    private long _writingSince = long.MaxValue;
    private int _holds;
    private bool _isWriting;
    private bool _hasFailed;
    private Goodbye? _goodbye;

    /// <summary>Time to answer no further requests of this connection until it has read the answers it got.</summary>
    public bool IsCongested => !_hasFailed && _queue.Length + _beingSentBytes > ManyUnsentBytes;

    /// <summary>Ends with the connection's writing side, whoever ended it.</summary>
    public Task Ended => _hasEnded.Task;

    public void Send(ReadOnlySpan<byte> frame)
    {
        lock (_gate)
        {
            if (_goodbye is not null || _hasFailed)
                return;
            if (_queue.Length + _beingSentBytes > MostUnsentBytes)
            {
                Fail();
                return;
            }
            _queue.Add(frame);
            Start();
        }
    }

    /// <summary>What is sent from now on waits for <see cref="Release"/>, and then leaves together.</summary>
    public void Hold()
    {
        lock (_gate)
            _holds++;
    }

    public void Release()
    {
        lock (_gate)
        {
            _holds--;
            Start();
        }
    }

    /// <summary>Sends what is left, then says goodbye. The receiving side sees the end of the connection, as ever.</summary>
    public void Close(WebSocketCloseStatus status = WebSocketCloseStatus.NormalClosure, string? reason = null)
    {
        lock (_gate)
        {
            _goodbye ??= new Goodbye(status, reason);
            Start();
        }
    }

    /// <summary>To be called now and then: ends a connection whose other side has stopped reading.</summary>
    public void CheckProgress()
    {
        lock (_gate)
        {
            if (_writingSince < Environment.TickCount64 - TimeToRead)
                Fail();
        }
    }

    /// <summary>After <see cref="Close"/>: until the goodbye is out, or for a moment when the other side doesn't read.</summary>
    public Task WaitForEnd() => Task.WhenAny(_hasEnded.Task, Task.Delay(AnswerToGoodbye));

    async void IThreadPoolWorkItem.Execute()
    {
        try
        {
            Goodbye? goodbye;
            while (TakeQueue(out goodbye))
            {
                for (var i = 0; i < _beingSent.Count; i++)
                {
                    if (stream is not null)
                        stream.HoldsBack = i < _beingSent.Count - 1;
                    await socket.SendAsync(
                        _beingSent[i], WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
                }
            }
            if (goodbye is not null)
                await Say(goodbye);
        }
        catch (Exception)
        {
            // The connection broke, or nobody reads at its other end. The receiving side reports it, once.
            lock (_gate)
                Fail();
        }
    }

    private void Fail()
    {
        _hasFailed = true;
        _queue.Clear();
        socket.Abort();
        _hasEnded.TrySetResult();
    }

    private void Start()
    {
        if (_isWriting || _hasFailed || (_goodbye is null && (_holds > 0 || _queue.Count == 0)))
            return;
        _isWriting = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private bool TakeQueue(out Goodbye? goodbye)
    {
        lock (_gate)
        {
            goodbye = _goodbye;
            _beingSent.Clear();
            _beingSentBytes = 0;
            // After a goodbye it stays "writing", so that nothing starts again.
            if (_queue.Count == 0)
            {
                _isWriting = _goodbye is not null;
                _writingSince = long.MaxValue;
                return false;
            }
            (_queue, _beingSent) = (_beingSent, _queue);
            _beingSentBytes = _beingSent.Length;
            _writingSince = Environment.TickCount64;
            return true;
        }
    }

    private async Task Say(Goodbye goodbye)
    {
        if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await socket.CloseOutputAsync(goodbye.Status, goodbye.Reason, CancellationToken.None);
        _hasEnded.TrySetResult();
        if (socket.State == WebSocketState.CloseSent)
            await Task.Delay(AnswerToGoodbye);
        socket.Abort();
    }

    private sealed record Goodbye(WebSocketCloseStatus Status, string? Reason);
}
