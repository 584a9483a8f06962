namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Listens for connections to a server. Its events are raised on the main thread.</summary>
public interface IServerSocket
{
    /// <summary>Raised for each new connection, before any of its messages is handled.</summary>
    event PeerActionHandler? Connected;

    /// <summary>Raised once for each connection, when it has ended, whatever the reason.</summary>
    event PeerActionHandler? Disconnected;

    /// <summary>An alias of <see cref="Connected"/>.</summary>
    event PeerActionHandler? OnConnected
    {
        add => Connected += value;
        remove => Connected -= value;
    }

    /// <summary>An alias of <see cref="Disconnected"/>.</summary>
    event PeerActionHandler? OnDisconnected
    {
        add => Disconnected += value;
        remove => Disconnected -= value;
    }

    /// <summary>Whether the socket accepts connections.</summary>
    bool IsListening { get; }

    /// <summary>
    /// Starts listening. If the port is in use, that is logged, and <see cref="IsListening"/> stays false.
    /// </summary>
    void Listen(int port);

    /// <summary>Stops accepting connections. It depends on the class whether this also ends the existing ones.</summary>
    void Stop();
}
