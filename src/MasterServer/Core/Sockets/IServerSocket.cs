namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A server's listening end. Its events are raised on the main thread.</summary>
public interface IServerSocket
{
    /// <summary>Raised before any message of the new peer is read.</summary>
    event PeerActionHandler? Connected;

    /// <summary>Raised once for each connected peer, however its connection ended.</summary>
    event PeerActionHandler? Disconnected;

    /// <summary>The same event as <see cref="Connected"/>.</summary>
    event PeerActionHandler? OnConnected
    {
        add => Connected += value;
        remove => Connected -= value;
    }

    /// <summary>The same event as <see cref="Disconnected"/>.</summary>
    event PeerActionHandler? OnDisconnected
    {
        add => Disconnected += value;
        remove => Disconnected -= value;
    }

    /// <summary>Whether connections are accepted.</summary>
    bool IsListening { get; }

    /// <summary>Starts at once; a port that can't be had is logged and leaves <see cref="IsListening"/> false.</summary>
    void Listen(int port);

    /// <summary>Accepts nobody new; open connections stay.</summary>
    void Stop();
}
