using System.Buffers;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;
using Ironvale.Engine.Websockets;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A link of a <see cref="WebsocketTransport"/>. It receives on background tasks, also while the main thread is busy. The first
/// byte of each websocket message tells its kind.
/// </summary>
/// <param name="number">The link's number.</param>
/// <param name="isGuarded">Whether the other side is a client, which may send only so much.</param>
/// <param name="events">The queue that gets the link's events.</param>
internal sealed class WebsocketLink(int number, bool isGuarded, ConcurrentQueue<TransportEvent> events)
{
    private const byte Packet = 0;
    private const byte Ping = 1;
    private const byte Pong = 2;

    private const int LongestFromClient = 64 * 1024;

    // With more bytes than this waiting for the main thread, nothing more is read from a client. Each packet counts as some more
    // bytes than it has, because empty ones need memory too.
    private const int MostWaiting = 256 * 1024;
    private const int PacketCost = 100;

    // With more unsent bytes than this, what may be lost isn't sent: on a slow line it would only delay what follows.
    private const int MostUnsent = 4 * 1024;

    private const int SmallFrame = 1024;
    private const int KeptRoundTrips = 8;

    private static readonly TimeSpan AnswerToGoodbye = TimeSpan.FromSeconds(5);

    // The computing time in milliseconds that a client's frames may cost. Without this limit, pings would have none.
    private readonly Allowance effort = new() { Most = 100, PerSecond = 20 };

    private readonly Queue<int> roundTrips = [];
    private FrameSender? sender;
    private WebSocket? socket;
    private long pingSent;
    private int waiting;
    private int hasEnded;

    /// <summary>The smallest of the last round-trip times in milliseconds, because a lost packet makes one too large.</summary>
    public int RoundTripTime { get; private set; }

    /// <summary>Opens the link and receives until it ends.</summary>
    public async Task Run(WebSocket connected, string address, BatchingStream? stream = null)
    {
        socket = connected;
        sender = new FrameSender(connected, stream);
        if (isGuarded && stream is not null)
            stream.Pay = Pay;
        events.Enqueue(new TransportEvent(TransportEventKind.Opened, number, Address: address));
        var error = NetError.TimedOut;
        try
        {
            var receiver = new FrameReceiver(connected, isGuarded ? LongestFromClient : int.MaxValue);
            while (await receiver.Receive() is { } frame)
            {
                Receive(frame.Span);
                while (isGuarded && Volatile.Read(ref waiting) > MostWaiting && hasEnded == 0)
                    await Task.Delay(10);
            }
            error = NetError.Left;
        }
        catch (Exception)
        {
            // Interrupted connections and invalid data are normal on a public port, so they aren't logged.
        }
        End(error);
        sender.Close();
        await sender.WaitForEnd();
    }

    public void Send(ReadOnlySpan<byte> packet) => Send(Packet, packet);

    public void SendOnce(ReadOnlySpan<byte> packet)
    {
        if (sender is { UnsentBytes: < MostUnsent })
            Send(Packet, packet);
    }

    /// <summary>Measures the round-trip time, unless the last answer is still missing.</summary>
    public void Measure()
    {
        if (sender is not null && Interlocked.CompareExchange(ref pingSent, Stopwatch.GetTimestamp(), 0) == 0)
            Send(Ping, []);
    }

    /// <summary>Takes note that the main thread has taken a packet out of the queue.</summary>
    public void Took(int length) => Interlocked.Add(ref waiting, -length - PacketCost);

    /// <summary>Reports the link's end once; what arrives later is dropped.</summary>
    public void End(NetError error)
    {
        if (Interlocked.Exchange(ref hasEnded, 1) == 0)
            events.Enqueue(new TransportEvent(TransportEventKind.Closed, number, Error: error));
    }

    /// <summary>Ends the link, and tells the other side. The task completes when that has been sent.</summary>
    public Task Leave()
    {
        End(NetError.Left);
        if (sender is null)
            return Task.CompletedTask;
        sender.Close();
        // The other side may never answer or even read.
        _ = Task.Delay(AnswerToGoodbye).ContinueWith(_ => socket!.Abort(), TaskScheduler.Default);
        return sender.Ended;
    }

    private void Receive(ReadOnlySpan<byte> frame)
    {
        if (frame.IsEmpty || hasEnded != 0)
            return;
        switch (frame[0])
        {
            case Packet:
                var length = frame.Length - 1;
                var packet = ArrayPool<byte>.Shared.Rent(length);
                frame[1..].CopyTo(packet);
                Interlocked.Add(ref waiting, length + PacketCost);
                events.Enqueue(
                    new TransportEvent(TransportEventKind.Received, number, new ArraySegment<byte>(packet, 0, length)));
                break;
            case Ping:
                Send(Pong, []);
                break;
            case Pong when Interlocked.Exchange(ref pingSent, 0) is var sent and > 0:
                roundTrips.Enqueue((int)Stopwatch.GetElapsedTime(sent).TotalMilliseconds);
                if (roundTrips.Count > KeptRoundTrips)
                    roundTrips.Dequeue();
                RoundTripTime = roundTrips.Min();
                break;
        }
    }

    private void Send(byte kind, ReadOnlySpan<byte> packet)
    {
        var length = packet.Length + 1;
        var frame = length <= SmallFrame ? stackalloc byte[length] : new byte[length];
        frame[0] = kind;
        packet.CopyTo(frame[1..]);
        sender?.Send(frame);
    }

    private async Task Pay(double milliseconds)
    {
        effort.Spend(milliseconds);
        while (!effort.IsLeft && hasEnded == 0)
            await Task.Delay(20);
    }
}
