using System.Net.WebSockets;

namespace Ironvale.Engine.Websockets;

/// <summary>
/// Sends the frames of a websocket in order, one at a time, each as a binary message. Any thread can use it. If the other side
/// receives so slowly that too much is waiting to be sent, the connection is ended. Otherwise the waiting frames could fill the
/// memory.
/// </summary>
public sealed class FrameSender(WebSocket socket, BatchingStream? stream = null) : IThreadPoolWorkItem
{
    // With more unsent bytes than this, no further requests should be answered.
    private const int ManyUnsentBytes = 64 * 1024;

    // With more unsent bytes than this, sending another message ends the connection. A single message may be larger.
    private const int MostUnsentBytes = 256 * 1024;

    // The connection is ended if the other side takes longer than this, in milliseconds, to receive the frames that were waiting.
    private const int TimeToRead = 20_000;

    private static readonly TimeSpan AnswerToGoodbye = TimeSpan.FromSeconds(5);

    private readonly Lock gate = new();
    private readonly TaskCompletionSource hasEnded = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private FrameBatch queue = new();
    private FrameBatch beingSent = new();
    private int beingSentBytes;
    private long writingSince = long.MaxValue;
    private int holds;
    private bool isWriting;
    private bool hasFailed;
    private Goodbye? goodbye;

    /// <summary>Whether so much is unsent that no further requests of this connection should be answered for now.</summary>
    public bool IsCongested => !hasFailed && UnsentBytes > ManyUnsentBytes;

    /// <summary>How many bytes the operating system hasn't taken yet.</summary>
    public int UnsentBytes => queue.Length + beingSentBytes;

    /// <summary>Completes when nothing more can be sent, whichever side ended the connection.</summary>
    public Task Ended => hasEnded.Task;

    public void Send(ReadOnlySpan<byte> frame)
    {
        lock (gate)
        {
            if (goodbye is not null || hasFailed)
                return;
            if (UnsentBytes > MostUnsentBytes)
            {
                Fail();
                return;
            }
            queue.Add(frame);
            Start();
        }
    }

    /// <summary>
    /// Holds back all frames until <see cref="Release"/> has been called as often as this method, and then sends them together.
    /// </summary>
    public void Hold()
    {
        lock (gate)
            holds++;
    }

    public void Release()
    {
        lock (gate)
        {
            holds--;
            Start();
        }
    }

    /// <summary>Sends the remaining frames, then closes the connection.</summary>
    public void Close(WebSocketCloseStatus status = WebSocketCloseStatus.NormalClosure, string? reason = null)
    {
        lock (gate)
        {
            goodbye ??= new Goodbye(status, reason);
            Start();
        }
    }

    /// <summary>Ends the connection if the other side has stopped reading. Servers call it regularly.</summary>
    public void CheckProgress()
    {
        lock (gate)
        {
            if (writingSince < Environment.TickCount64 - TimeToRead)
                Fail();
        }
    }

    /// <summary>Waits after <see cref="Close"/> until everything has been sent, but for five seconds at most.</summary>
    public Task WaitForEnd() => Task.WhenAny(hasEnded.Task, Task.Delay(AnswerToGoodbye));

    async void IThreadPoolWorkItem.Execute()
    {
        try
        {
            Goodbye? ending;
            while (TakeQueue(out ending))
            {
                for (var i = 0; i < beingSent.Count; i++)
                {
                    if (stream is not null)
                        stream.HoldsBack = i < beingSent.Count - 1;
                    await socket.SendAsync(
                        beingSent[i], WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
                }
            }
            if (ending is not null)
                await Say(ending);
        }
        catch (Exception)
        {
            // The connection has failed. The code that receives from this socket reports it.
            lock (gate)
                Fail();
        }
    }

    private void Fail()
    {
        hasFailed = true;
        queue.Clear();
        socket.Abort();
        hasEnded.TrySetResult();
    }

    private void Start()
    {
        if (isWriting || hasFailed || (goodbye is null && (holds > 0 || queue.Count == 0)))
            return;
        isWriting = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private bool TakeQueue(out Goodbye? ending)
    {
        lock (gate)
        {
            ending = goodbye;
            beingSent.Clear();
            beingSentBytes = 0;
            // After Close, isWriting stays true, so that nothing more is sent.
            if (queue.Count == 0)
            {
                isWriting = goodbye is not null;
                writingSince = long.MaxValue;
                return false;
            }
            (queue, beingSent) = (beingSent, queue);
            beingSentBytes = beingSent.Length;
            writingSince = Environment.TickCount64;
            return true;
        }
    }

    private async Task Say(Goodbye ending)
    {
        if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await socket.CloseOutputAsync(ending.Status, ending.Reason, CancellationToken.None);
        hasEnded.TrySetResult();
        if (socket.State == WebSocketState.CloseSent)
            await Task.Delay(AnswerToGoodbye);
        socket.Abort();
    }

    private sealed record Goodbye(WebSocketCloseStatus Status, string? Reason);
}
