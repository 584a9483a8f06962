using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Sends the frames of a websocket in order, one at a time, each as a binary message. Any thread can use it. If the other side
/// receives so slowly that too much is waiting to be sent, the connection is ended. Otherwise the waiting frames could fill the
/// memory.
/// </summary>
internal sealed class FrameSender(WebSocket socket, BatchingStream? stream = null) : IThreadPoolWorkItem
{
    // With more unsent bytes than this, no further requests should be answered.
    private const int ManyUnsentBytes = 64 * 1024;

    // With more unsent bytes than this, sending another message ends the connection. A single message may be larger.
    private const int MostUnsentBytes = 256 * 1024;

    // The connection is ended if the other side takes longer than this, in milliseconds, to receive the frames that were waiting.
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

    /// <summary>Whether so much is unsent that no further requests of this connection should be answered for now.</summary>
    public bool IsCongested => !_hasFailed && _queue.Length + _beingSentBytes > ManyUnsentBytes;

    /// <summary>Completes when nothing more can be sent, whichever side ended the connection.</summary>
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

    /// <summary>
    /// Holds back all frames until <see cref="Release"/> has been called as often as this method, and then sends them together.
    /// </summary>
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

    /// <summary>Sends the remaining frames, then closes the connection.</summary>
    public void Close(WebSocketCloseStatus status = WebSocketCloseStatus.NormalClosure, string? reason = null)
    {
        lock (_gate)
        {
            _goodbye ??= new Goodbye(status, reason);
            Start();
        }
    }

    /// <summary>Ends the connection if the other side has stopped reading. Servers call it regularly.</summary>
    public void CheckProgress()
    {
        lock (_gate)
        {
            if (_writingSince < Environment.TickCount64 - TimeToRead)
                Fail();
        }
    }

    /// <summary>Waits after <see cref="Close"/> until everything has been sent, but for five seconds at most.</summary>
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
            // The connection has failed. The code that receives from this socket reports it.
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
            // After Close, _isWriting stays true, so that nothing more is sent.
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
