namespace Ironvale.MasterServer.Core.Peers;

/// <summary>The other end of a connection, as a master server or its clients see it.</summary>
public interface IPeer : IMsgDispatcher, IDisposable
{
    /// <summary>A number that is unique in this process. It is assigned when it is first read.</summary>
    int Id { get; }

    bool IsConnected { get; }

    event PeerActionHandler? Disconnected;

    /// <summary>Raised for every message that isn't a response to a request of this process.</summary>
    event Action<IIncommingMessage>? MessageReceived;

    /// <summary>
    /// Never raised, and nothing in the game uses it: messages are reported by <see cref="MessageReceived"/>.
    /// </summary>
    event Action<IIncommingMessage>? OnMessage;

    /// <summary>Ends the connection. The reason isn't sent.</summary>
    void Disconnect(string reason);

    /// <summary>Sends a request and returns its id, or -1 if there is no connection.</summary>
    int SendMessage(IMessage message, ResponseCallback responseCallback, int timeoutSecs, DeliveryMethod deliveryMethod);

    /// <summary>Sends a message. The message object may be reused when this method returns.</summary>
    void SendMessage(IMessage message, DeliveryMethod deliveryMethod);

    /// <summary>Attaches data to the connection. The ids in <see cref="SvmPropCodes"/> are already used.</summary>
    void SetProperty(int id, object? data);

    object? GetProperty(int id);

    object? GetProperty(int id, object? defaultValue);

    /// <summary>
    /// Attaches an object to the connection, such as the player who is logged in on it. There can be one of each type.
    /// </summary>
    T AddExtension<T>(T extension) where T : class;

    T? GetExtension<T>() where T : class;

    bool HasExtension<T>();
}
