using System.Net;
using System.Net.Sockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Accepts the TCP connections of a <see cref="ServerSocketWsWisp"/>, turns them into websockets and passes each to the
/// service for its path.
/// </summary>
public sealed class WebSocketServerWisp(IEnumerable<string>? supportedSubProtocols = null) : IDisposable
{
    /// <summary>The longest message that is accepted, in bytes.</summary>
    public const int DEFAULT_BUFFER_SIZE = 10240;

    // The largest number of refused connections that are kept open at the same time. Each of them needs memory.
    private const int MostDetained = 200;

    private static readonly TimeSpan UpgradePatience = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan PauseWhileWatching = TimeSpan.FromMilliseconds(20);
    private static readonly TimeSpan Detention = TimeSpan.FromSeconds(1);

    private readonly Dictionary<string, Func<BaseWsService>> _hosts = [];
    private readonly HashSet<string> _supportedSubProtocols = [.. supportedSubProtocols ?? []];
    private readonly Doorkeeper _door = new();
    private int _detained;
    private bool _hasWarned;
    private TcpListener? _listener;
    private volatile bool _isDisposed;

    /// <summary>Adds a service. <paramref name="make"/> creates one for each connection, on a background task.</summary>
    public void AddWebSocketService(string path, Func<BaseWsService> make)
    {
        CheckPath(path);
        if (!_hosts.TryAdd(path, make))
            throw new ArgumentException("Already in use.", nameof(path));
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public bool RemoveService(string path)
    {
        CheckPath(path);
        var trimmed = path.TrimEnd('/');
        return _hosts.Remove(trimmed.Length == 0 ? "/" : trimmed);
    }

    /// <summary>Starts listening. Throws if the port is in use.</summary>
    public void Listen(int port)
    {
        try
        {
            _listener = new TcpListener(IPAddress.Any, port);
            _listener.Start(backlog: 4096);
        }
        catch (Exception e) when (e is SocketException or ArgumentOutOfRangeException)
        {
            throw new InvalidOperationException(
                $"Error listening on port {port}. Make sure IIS or another application is not running and consuming your port.",
                e);
        }
        _ = AcceptAll(_listener);
    }

    /// <summary>The first of the requested protocols that the server supports, or null.</summary>
    public string? GetSubProtocol(IEnumerable<string> requested) => requested.FirstOrDefault(_supportedSubProtocols.Contains);

    /// <summary>Admits waiting clients. Must be called in every frame.</summary>
    internal void LetIn() => _door.LetIn();

    public void Dispose()
    {
        _isDisposed = true;
        _listener?.Dispose();
    }

    private async Task AcceptAll(TcpListener listener)
    {
        while (!_isDisposed)
        {
            try
            {
                // While connections are limited, several are accepted together, which costs less.
                if (_door.IsWatching && !listener.Pending())
                    await Task.Delay(PauseWhileWatching);
                _ = Serve(await listener.AcceptTcpClientAsync());
            }
            catch (SocketException) when (!_isDisposed)
            {
                // There are too many open files, or the client has given up. The next attempt may succeed.
                await Task.Delay(100);
            }
            catch (Exception) when (_isDisposed)
            {
                return;
            }
        }
    }

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        IPAddress? home = null;
        try
        {
            home = ((IPEndPoint)client.Client.RemoteEndPoint!).Address;
            var isProxy = Svm.Advanced.Proxies.Contains(home);
            if (!_door.Enter(home, client.Client, isTrusted: isProxy || IPAddress.IsLoopback(home)))
                return;
            var stream = new BatchingStream(client.GetStream());
            if (HasGone(client.Client) || await ReadRequest(stream) is not ({ } request, { } make))
            {
                if (!isProxy)
                    _door.Find(home).Complain();
                await Detain(client.Client);
                return;
            }
            var address = AddressOf(client.Client);
            if (isProxy && request.ForwardedFor is { } forwarded)
            {
                _door.Leave(home, client.Client);
                home = HomeOf(forwarded);
                address = home.ToString();
                if (!_door.Enter(home, client.Client))
                    return;
            }
            else if (request.ForwardedFor is not null)
            {
                // The client isn't on this machine, even if the proxy is.
                address = home.ToString();
                WarnOfProxy(address);
            }
            if (!await _door.Ask(home, () => HasGivenUp(client.Client)))
            {
                await Detain(client.Client);
                return;
            }
            if (_isDisposed)
                return;
            client.NoDelay = true;
            // Limits how much data the operating system keeps for a client that reads slowly.
            client.SendBufferSize = 64 * 1024;
            using var socket = await request.Accept(
                stream,
                WebsocketTerms.KeepAliveInterval,
                WebsocketTerms.KeepAliveTimeout,
                GetSubProtocol(request.SubProtocols));
            await make().Run(socket, stream, new Visitor(_door.Find(home), address));
        }
        catch (Exception)
        {
            // The connection failed before it was reported to the server, so there is nothing to do.
        }
        finally
        {
            if (home is not null)
                _door.Leave(home, client.Client);
        }
    }

    /// <summary>Reads a request and finds its service. Returns null if either isn't possible.</summary>
    private async Task<(UpgradeRequest Request, Func<BaseWsService> Make)?> ReadRequest(Stream stream)
    {
        using var patience = new CancellationTokenSource(UpgradePatience);
        var request = await UpgradeRequest.Read(stream, patience.Token);
        return request is not null && _hosts.TryGetValue(request.Path, out var make) ? (request, make) : null;
    }

    /// <summary>Keeps a refused connection open for a moment, because the client would otherwise try again immediately.</summary>
    private async Task Detain(Socket client)
    {
        if (HasGone(client))
            return;
        if (Interlocked.Increment(ref _detained) <= MostDetained)
            await Task.Delay(Detention);
        Interlocked.Decrement(ref _detained);
    }

    /// <summary>
    /// Whether the client has closed the connection. This is much faster than trying to read, which would throw.
    /// </summary>
    private static bool HasGone(Socket client) =>
        client.Poll(0, SelectMode.SelectRead)
            && (client.Receive(stackalloc byte[1], SocketFlags.Peek, out var error) == 0 || error != SocketError.Success);

    /// <summary>
    /// Whether a client that waits for the response has closed the connection, or the server has. The client sends nothing
    /// meanwhile, so readable data means its end.
    /// </summary>
    internal static bool HasGivenUp(Socket client)
    {
        try
        {
            return client.Poll(0, SelectMode.SelectRead);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            return true;
        }
    }

    private void WarnOfProxy(string address)
    {
        if (Interlocked.Exchange(ref _hasWarned, true))
            return;
        Log.Warning(
            $"A client came through a proxy at {address}, which isn't among those that this server trusts. All clients of this proxy "
                + "together may do only as much as one address. Name the proxy when you start the server, if it is yours.");
    }

    /// <summary>The address from which the client has connected, as text; empty for this machine.</summary>
    private static string AddressOf(Socket client) =>
        client is { RemoteEndPoint: IPEndPoint remote, LocalEndPoint: IPEndPoint local }
        && !IPAddress.IsLoopback(remote.Address) && !remote.Address.Equals(local.Address)
            ? remote.Address.ToString()
            : "";

    /// <summary>
    /// Returns what stands for all addresses of a client. With IPv6, each client has a whole network of them, and can change its
    /// own at any time.
    /// </summary>
    private static IPAddress HomeOf(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            return address.MapToIPv4();
        var bytes = address.GetAddressBytes();
        if (bytes.Length > 4)
            bytes.AsSpan(8).Clear();
        return new IPAddress(bytes);
    }

    private static void CheckPath(string path)
    {
        ArgumentNullException.ThrowIfNull(path);
        if (path.Length == 0)
            throw new ArgumentException("An empty string.", nameof(path));
        if (path[0] != '/')
            throw new ArgumentException("Not an absolute path.", nameof(path));
        if (path.AsSpan().ContainsAny('?', '#'))
            throw new ArgumentException("It includes either or both query and fragment components.", nameof(path));
    }
}
