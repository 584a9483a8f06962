/*
 * Keeps listening sockets in a static table by port, where client sockets look them up instead of
 * using a network. Accept then links two peers, announces the server's end through Connected and
 * returns the other.
 */
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.MasterServer.Core.Timing;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>A server socket that accepts only clients of this process.</summary>
internal sealed class MemoryServerSocket : IServerSocket
{
    private static readonly Dictionary<int, MemoryServerSocket> Listening = [];

    private int port;

    public event PeerActionHandler? Connected;

    public event PeerActionHandler? Disconnected;

    public bool IsListening => Listening.GetValueOrDefault(port) == this;

    public static void Forget()
    {
        Listening.Clear();
        MemoryPeer.Lag = 0;
    }

    public static MemoryServerSocket? Find(int port) => Listening.GetValueOrDefault(port);

    public void Listen(int port)
    {
        this.port = port;
        // The first socket keeps the port. A second one isn't entered, and its IsListening stays
        // false.
        Listening.TryAdd(port, this);
    }

    public void Stop()
    {
        // The check keeps a socket that didn't get the port from removing the one that did.
        if (IsListening)
            Listening.Remove(port);
    }

    /// <summary>Makes a connection and returns the client's end.</summary>
    public MemoryPeer Accept(string home)
    {
        var client = new MemoryPeer();
        var server = new MemoryPeer { Home = home };
        client.Other = server;
        server.Other = client;
        server.WhenLost = () => Disconnected?.Invoke(server);
        SvUpdateRunner.Add(server);
        SvUpdateRunner.Add(client);
        // Raised after both ends know each other, because a handler may send at once and sending
        // goes through Other.
        Connected?.Invoke(server);
        return client;
    }
}
