namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A process's end of its connection to a master. Handlers and listeners belong to the socket and survive reconnecting; the peer
/// doesn't.
/// </summary>
public interface IClientSocket : IMsgDispatcher
{
    event Action? Connected;

    event Action? Disconnected;

    event Action<ConnectionStatus>? StatusChanged;

    ConnectionStatus Status { get; }

    bool IsConnected { get; }

    bool IsConnecting { get; }

    /// <summary>The address of the last <see cref="Connect(string, int)"/>.</summary>
    string ConnectionIp { get; }

    int ConnectionPort { get; }

    IClientSocket Connect(string ip, int port, int timeoutMillis);

    /// <summary>Ends what the socket did before, an attempt under way included.</summary>
    IClientSocket Connect(string ip, int port);

    /// <summary>Calls back once, when connected or when the time is over; the socket tells which.</summary>
    void WaitConnection(Action<IClientSocket> connectionCallback, float timeoutSeconds = 10);

    void AddConnectionListener(Action callback, bool invokeInstantlyIfConnected = true);

    void RemoveConnectionListener(Action callback);

    /// <summary>One handler per operation code: the last one set.</summary>
    IPacketHandler SetHandler(IPacketHandler handler);

    IPacketHandler SetHandler(short opCode, IncommingMessageHandler handlerMethod);

    /// <summary>Does nothing when another handler has taken the place of this one.</summary>
    void RemoveHandler(IPacketHandler handler);

    void Reconnect();

    void Disconnect();
}
