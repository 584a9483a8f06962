using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Writes the frames of one websocket in the order they were sent, each as one binary message, never two at a time.
/// Any thread may send. A receiver that reads too slowly is cut off instead of filling the memory.
/// </summary>
internal sealed class FrameSender(WebSocket socket, BatchingStream? stream = null) : IThreadPoolWorkItem
{
    /// <summary>From here on no more requests should be answered.</summary>
    public const int ManyUnsentBytes = 64 * 1024;

    // One message may be larger, but nothing piles up behind it.
    private const int MostUnsentBytes = 1024 * 1024;

    private static readonly TimeSpan AnswerToGoodbye = TimeSpan.FromSeconds(5);

    private readonly Lock _gate = new();
    private readonly TaskCompletionSource _hasEnded = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private FrameBatch _queue = new();
    private FrameBatch _beingSent = new();
    private bool _isWriting;
    private (WebSocketCloseStatus Status, string? Reason)? _goodbye;

    /// <summary>Time to answer no further requests of this connection until it has read the answers it got.</summary>
    public bool IsCongested => _queue.Length > ManyUnsentBytes;

    public void Send(ReadOnlySpan<byte> frame)
    {
        lock (_gate)
        {
            if (!HasRoom())
                return;
            _queue.Add(frame);
            Start();
        }
    }

    public void Send(FrameBatch frames)
    {
        lock (_gate)
        {
            if (frames.Count == 0 || !HasRoom())
                return;
            _queue.Add(frames);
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

    /// <summary>After <see cref="Close"/>: until the goodbye is out, or for a moment when the other side doesn't read.</summary>
    public Task WaitForEnd() => Task.WhenAny(_hasEnded.Task, Task.Delay(AnswerToGoodbye));

    async void IThreadPoolWorkItem.Execute()
    {
        try
        {
            (WebSocketCloseStatus Status, string? Reason)? goodbye;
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
            if (goodbye is var (status, reason))
                await SayGoodbye(status, reason);
        }
        catch (Exception)
        {
            // The connection broke. The receiving side notices the same and reports it, once.
            socket.Abort();
            _hasEnded.TrySetResult();
        }
    }

    private bool HasRoom()
    {
        if (_goodbye is not null)
            return false;
        if (_queue.Length <= MostUnsentBytes)
            return true;
        socket.Abort();
        return false;
    }

    private void Start()
    {
        if (_isWriting)
            return;
        _isWriting = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private bool TakeQueue(out (WebSocketCloseStatus Status, string? Reason)? goodbye)
    {
        lock (_gate)
        {
            goodbye = _goodbye;
            _beingSent.Clear();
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
        _hasEnded.TrySetResult();
        if (socket.State == WebSocketState.CloseSent)
            await Task.Delay(AnswerToGoodbye);
        socket.Abort();
    }
}
