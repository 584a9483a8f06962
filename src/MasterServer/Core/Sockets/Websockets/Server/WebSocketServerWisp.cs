using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The port of a <see cref="ServerSocketWsWisp"/>: accepts TCP connections, upgrades them to websockets and gives each to the
/// service of its path.
/// </summary>
public sealed class WebSocketServerWisp(IEnumerable<string>? supportedSubProtocols = null) : IDisposable
{
    /// <summary>Bytes of the longest message it takes.</summary>
    public const int DEFAULT_BUFFER_SIZE = 10240;

    // They cost memory.
    private const int MostDetained = 200;

    private static readonly TimeSpan UpgradePatience = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan PauseWhileWatching = TimeSpan.FromMilliseconds(20);
    private static readonly TimeSpan Detention = TimeSpan.FromSeconds(1);

    private readonly Dictionary<string, Func<BaseWsService>> _hosts = [];
    private readonly HashSet<string> _supportedSubProtocols = [.. supportedSubProtocols ?? []];
    private readonly Doorkeeper _door = new();
    private int _detained;
    private TcpListener? _listener;
    private volatile bool _isDisposed;

    /// <summary>The function makes one service for each connection, on a background task.</summary>
    public void AddWebSocketService(string path, Func<BaseWsService> make)
    {
        CheckPath(path);
        if (!_hosts.TryAdd(path, make))
            throw new ArgumentException("Already in use.", nameof(path));
    }

    public bool RemoveService(string path)
    {
        CheckPath(path);
        var trimmed = path.TrimEnd('/');
        return _hosts.Remove(trimmed.Length == 0 ? "/" : trimmed);
    }

    /// <summary>Listens when it returns; a port that is taken throws.</summary>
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

    /// <summary>The first one that both sides know, or null.</summary>
    public string? GetSubProtocol(IEnumerable<string> requested) => requested.FirstOrDefault(_supportedSubProtocols.Contains);

    /// <summary>To be called in every frame.</summary>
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
                // Many at once cost less than one after the other.
                if (_door.IsWatching && !listener.Pending())
                    await Task.Delay(PauseWhileWatching);
                _ = Serve(await listener.AcceptTcpClientAsync());
            }
            catch (SocketException) when (!_isDisposed)
            {
                // Too many open files, or a client that gave up while it waited: the next one may have more luck.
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
        try
        {
            var home = ((IPEndPoint)client.Client.RemoteEndPoint!).Address;
            var stream = new BatchingStream(client.GetStream());
            if (HasGone(client.Client) || await ReadRequest(stream) is not ({ } request, { } make))
            {
                _door.Complain(home);
                await Detain(client.Client);
                return;
            }
            // Until it is answered, the client has nothing to say.
            if (!await _door.Ask(home, () => client.Client.Poll(0, SelectMode.SelectRead)))
            {
                await Detain(client.Client);
                return;
            }
            if (_isDisposed)
                return;
            client.NoDelay = true;
            // What a slow reader can keep in the system's memory.
            client.SendBufferSize = 64 * 1024;
            await stream.WriteAsync(request.Accept(GetSubProtocol(request.SubProtocols)));
            using var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions
            {
                IsServer = true,
                KeepAliveInterval = WebsocketTerms.KeepAliveInterval,
                KeepAliveTimeout = WebsocketTerms.KeepAliveTimeout,
            });
            await make().Run(socket, stream, new Visitor(_door, home, AddressOf(client.Client)));
        }
        catch (Exception)
        {
            // Whoever breaks off in the middle of the upgrade was never announced to anybody.
        }
    }

    /// <summary>Null when it is no request for one of the services.</summary>
    private async Task<(UpgradeRequest Request, Func<BaseWsService> Make)?> ReadRequest(Stream stream)
    {
        using var patience = new CancellationTokenSource(UpgradePatience);
        var request = await UpgradeRequest.Read(stream, patience.Token);
        return request is not null && _hosts.TryGetValue(request.Path, out var make) ? (request, make) : null;
    }

    /// <summary>Whoever is refused would come back at once, so he isn't told for a while.</summary>
    private async Task Detain(Socket client)
    {
        if (HasGone(client))
            return;
        if (Interlocked.Increment(ref _detained) <= MostDetained)
            await Task.Delay(Detention);
        Interlocked.Decrement(ref _detained);
    }

    /// <summary>Costs much less than an attempt to read, which would throw.</summary>
    private static bool HasGone(Socket client) =>
        client.Poll(0, SelectMode.SelectRead)
            && (client.Receive(stackalloc byte[1], SocketFlags.Peek, out var error) == 0 || error != SocketError.Success);

    /// <summary>Empty when both ends are this machine.</summary>
    private static string AddressOf(Socket client) =>
        client is { RemoteEndPoint: IPEndPoint remote, LocalEndPoint: IPEndPoint local }
        && !IPAddress.IsLoopback(remote.Address) && !remote.Address.Equals(local.Address)
            ? remote.Address.ToString()
            : "";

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
