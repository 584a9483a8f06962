using System.Buffers;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Ironvale.Engine.Websockets;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Carries matches over websockets, for networks that let no UDP through. Nothing gets lost, so after a bad moment everything
/// arrives late together.
/// </summary>
/// <param name="timeOut">Milliseconds without a sign of the other side after which a link is closed.</param>
public sealed class WebsocketTransport(int timeOut = 5000) : ITransport
{
    private const int MostVisitorsAtOnce = 100;

    // How long leaving may hold up the main thread, in milliseconds. The process may end right after it.
    private const int LongestGoodbye = 200;

    private readonly ConcurrentDictionary<int, WebsocketLink> links = [];
    private readonly ConcurrentQueue<TransportEvent> events = [];
    private readonly ConcurrentQueue<TcpClient> visitors = [];
    private readonly TimeSpan keepAliveInterval = TimeSpan.FromMilliseconds(timeOut / 5);
    private readonly TimeSpan keepAliveTimeout = TimeSpan.FromMilliseconds(timeOut - timeOut / 5);
    private Doorkeeper? door;
    private TcpListener? listener;
    private byte[]? lent;
    private double nextMeasurement;
    private int guests;
    private int nextLink;
    private volatile bool isDisposed;

    public int Port => (listener?.LocalEndpoint as IPEndPoint)?.Port ?? 0;

    public bool Listen(int port, int maxLinks)
    {
        var wanted = TcpListener.Create(port);
        try
        {
            wanted.Start();
        }
        catch (SocketException)
        {
            wanted.Dispose();
            return false;
        }
        listener = wanted;
        door = new Doorkeeper(() => Volatile.Read(ref guests) < maxLinks);
        _ = AcceptAll(wanted);
        return true;
    }

    public int Connect(string address, int port)
    {
        var (number, link) = AddLink(isGuarded: false);
        _ = Task.Run(() => Join(link, address, port));
        return number;
    }

    public void Send(int link, ReadOnlySpan<byte> packet) => links.GetValueOrDefault(link)?.Send(packet);

    public void SendOnce(int link, ReadOnlySpan<byte> packet) => links.GetValueOrDefault(link)?.SendOnce(packet);

    public void Disconnect(int link) => links.GetValueOrDefault(link)?.Leave();

    public int RoundTripTime(int link) => links.GetValueOrDefault(link)?.RoundTripTime ?? 0;

    public bool TryReceive(out TransportEvent next)
    {
        if (lent is not null)
            ArrayPool<byte>.Shared.Return(lent);
        lent = null;
        if (events.IsEmpty)
            Attend();
        if (!events.TryDequeue(out next))
            return false;
        if (next.Kind == TransportEventKind.Closed)
        {
            links.TryRemove(next.Link, out _);
        }
        else if (next.Kind == TransportEventKind.Received)
        {
            lent = next.Packet.Array;
            links.GetValueOrDefault(next.Link)?.Took(next.Packet.Count);
        }
        return true;
    }

    public void Dispose()
    {
        isDisposed = true;
        listener?.Dispose();
        while (visitors.TryDequeue(out var visitor))
            visitor.Dispose();
        Task.WaitAll([.. links.Values.Select(static link => link.Leave())], LongestGoodbye);
    }

    /// <summary>Lets clients in and measures round-trip times.</summary>
    private void Attend()
    {
        while (door is not null && visitors.TryDequeue(out var visitor))
        {
            if (visitor.Client.RemoteEndPoint is not IPEndPoint home || !door.Ask(home.Address, Answer))
                visitor.Dispose();

            void Answer(bool isWelcome)
            {
                if (isWelcome)
                    Interlocked.Increment(ref guests);
                _ = Serve(visitor, home, isWelcome);
            }
        }
        door?.LetIn();
        if (Clock.RealTime < nextMeasurement)
            return;
        nextMeasurement = Clock.RealTime + keepAliveInterval.TotalSeconds;
        foreach (var (_, link) in links)
            link.Measure();
    }

    private (int Number, WebsocketLink Link) AddLink(bool isGuarded)
    {
        var number = Interlocked.Increment(ref nextLink);
        return (number, links[number] = new WebsocketLink(number, isGuarded, events));
    }

    private async Task AcceptAll(TcpListener from)
    {
        while (!isDisposed)
        {
            try
            {
                visitors.Enqueue(await from.AcceptTcpClientAsync());
                while (visitors.Count >= MostVisitorsAtOnce && !isDisposed)
                    await Task.Delay(10);
            }
            catch (SocketException) when (!isDisposed)
            {
                // There are too many open files, or the client has given up. The next attempt may succeed.
                await Task.Delay(100);
            }
            catch (Exception) when (isDisposed)
            {
                return;
            }
        }
    }

    private async Task Serve(TcpClient client, IPEndPoint home, bool isWelcome)
    {
        using var _ = client;
        try
        {
            // Otherwise the system would hold small packets back until earlier ones are acknowledged.
            client.NoDelay = true;
            // Limits how much data the operating system keeps for a client that reads slowly.
            client.SendBufferSize = 64 * 1024;
            var stream = new BatchingStream(client.GetStream());
            using var patience = new CancellationTokenSource(timeOut);
            if (await UpgradeRequest.Read(stream, patience.Token) is not { } request || isDisposed)
                return;
            if (!isWelcome)
            {
                await stream.WriteAsync(UpgradeRequest.Refusal);
                return;
            }
            using var socket = await request.Accept(stream, keepAliveInterval, keepAliveTimeout);
            await AddLink(isGuarded: true).Link.Run(socket, $"{home}", stream);
        }
        catch (Exception)
        {
            // The connection failed before it became a link, so there is nothing to report.
        }
        finally
        {
            if (isWelcome)
                Interlocked.Decrement(ref guests);
        }
    }

    private async Task Join(WebsocketLink link, string address, int port)
    {
        using var socket = new ClientWebSocket();
        // The system's web proxy isn't used, because it would also handle connections to this machine.
        socket.Options.Proxy = null;
        socket.Options.KeepAliveInterval = keepAliveInterval;
        socket.Options.KeepAliveTimeout = keepAliveTimeout;
        socket.Options.CollectHttpResponseDetails = true;
        try
        {
            using var patience = new CancellationTokenSource(timeOut);
            await socket.ConnectAsync(new UriBuilder("ws", address, port).Uri, patience.Token);
        }
        catch (Exception)
        {
            link.End(socket.HttpStatusCode == HttpStatusCode.ServiceUnavailable ? NetError.Refused : NetError.NoAnswer);
            return;
        }
        if (!isDisposed)
            await link.Run(socket, $"{address}:{port}");
    }
}
