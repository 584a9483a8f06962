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

    private static readonly TimeSpan UpgradePatience = TimeSpan.FromSeconds(10);

    private readonly Dictionary<string, Func<BaseWsService>> _hosts = [];
    private readonly HashSet<string> _supportedSubProtocols = [.. supportedSubProtocols ?? []];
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
            client.NoDelay = true;
            // What a slow reader can keep in the system's memory.
            client.SendBufferSize = 64 * 1024;
            var stream = new BatchingStream(client.GetStream());
            if (await Upgrade(stream) is not { } make || _isDisposed)
                return;
            using var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions
            {
                IsServer = true,
                KeepAliveInterval = WebsocketTerms.KeepAliveInterval,
                KeepAliveTimeout = WebsocketTerms.KeepAliveTimeout,
            });
            await make().Run(socket, stream, AddressOf(client.Client));
        }
        catch (Exception)
        {
            // Whoever breaks off in the middle of the upgrade was never announced to anybody.
        }
    }

    /// <summary>Null when it is no request for one of the services.</summary>
    private async Task<Func<BaseWsService>?> Upgrade(Stream stream)
    {
        using var patience = new CancellationTokenSource(UpgradePatience);
        var request = await UpgradeRequest.Read(stream, patience.Token);
        if (request is null || !_hosts.TryGetValue(request.Path, out var make))
            return null;
        await stream.WriteAsync(request.Accept(GetSubProtocol(request.SubProtocols)), patience.Token);
        return make;
    }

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
