namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The connection of a process to a master server. Handlers and listeners belong to the socket and stay when it reconnects; the
/// <see cref="IPeer"/> through which it sends is replaced.
/// </summary>
public interface IClientSocket : IMsgDispatcher
{
    event Action? Connected;

    event Action? Disconnected;

    event Action<ConnectionStatus>? StatusChanged;

    ConnectionStatus Status { get; }

    bool IsConnected { get; }

    bool IsConnecting { get; }

    /// <summary>The address to which the socket has last tried to connect.</summary>
    string ConnectionIp { get; }

    int ConnectionPort { get; }

    /// <summary>
    /// Whether the next attempt to connect leads to the operator's master server. The one on a friend's device may not send all
    /// messages. True unless it is set.
    /// </summary>
    bool LeadsToDefaultMaster { get; set; }

    IClientSocket Connect(string ip, int port, int timeoutMillis);

    /// <summary>Starts connecting. An existing connection or attempt is ended.</summary>
    IClientSocket Connect(string ip, int port);

    /// <summary>
    /// Calls back once, either when connected or after the time-out. <see cref="IsConnected"/> tells which.
    /// </summary>
    void WaitConnection(Action<IClientSocket> connectionCallback, float timeoutSeconds = 10);

    void AddConnectionListener(Action callback, bool invokeInstantlyIfConnected = true);

    void RemoveConnectionListener(Action callback);

    /// <summary>
    /// Sets the handler for one kind of message, identified by its operation code. It gets only messages that keep to the terms.
    /// An earlier handler is replaced.
    /// </summary>
    IPacketHandler SetHandler(IPacketHandler handler);

    IPacketHandler SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handlerMethod);

    /// <summary>Removes a handler. Does nothing if it has been replaced by another one.</summary>
    void RemoveHandler(IPacketHandler handler);

    void Reconnect();

    void Disconnect();
}
