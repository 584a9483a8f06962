using System.Net;
using System.Net.Sockets;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Assigns ports to the game servers that a spawner starts. Ports that are in use, or assigned by another spawner of the same
/// user on the machine, are skipped.
/// </summary>
internal sealed class PortPool
{
    private static readonly string Folder = Path.Combine(Path.GetTempPath(), $"ironvale-ports-{Environment.UserName}");

    // The assigned ports, each with the lock file that tells other spawners about it; null if the file couldn't be written.
    private readonly Dictionary<int, MachineLock?> _taken = [];
    private readonly Queue<int> _free = [];
    private int _next;

    /// <summary>
    /// Takes a free port: the one that was released first, or otherwise the next new one from <paramref name="first"/> on.
    /// </summary>
    public int Take(int first)
    {
        for (var left = _free.Count; left > 0; left--)
        {
            var known = _free.Dequeue();
            if (TryTake(known))
                return known;
            _free.Enqueue(known);
        }
        for (_next = Math.Max(_next, first); _next <= IPEndPoint.MaxPort;)
        {
            var port = _next++;
            if (TryTake(port))
                return port;
        }
        throw new InvalidOperationException($"No port from {first} on is free.");
    }

    public void Release(int port)
    {
        if (_taken.Remove(port, out var held))
            held?.Dispose();
        _free.Enqueue(port);
    }

    private bool TryTake(int port)
    {
        // A process takes a moment until it listens on its port. Until then this lock tells other spawners that the port
        // is taken.
        MachineLock? held = null;
        try
        {
            held = MachineLock.TryTake(Path.Combine(Folder, $"{port}"));
            if (held is null)
                return false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Without a lock file the port can still be used. If two spawners take the same port at the same moment, one of their
            // processes fails.
        }
        if (IsFree(port, SocketType.Dgram, ProtocolType.Udp) && IsFree(port, SocketType.Stream, ProtocolType.Tcp))
        {
            _taken.Add(port, held);
            return true;
        }
        held?.Dispose();
        return false;
    }

    private static bool IsFree(int port, SocketType type, ProtocolType protocol)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, type, protocol);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Any, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
