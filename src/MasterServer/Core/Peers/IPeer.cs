namespace Ironvale.MasterServer.Core.Peers;

/// <summary>One end of a connection to or from a master server.</summary>
public interface IPeer : IMsgDispatcher, IDisposable
{
    /// <summary>Unique in this process, and given at the first look.</summary>
    int Id { get; }

    bool IsConnected { get; }

    event PeerActionHandler? Disconnected;

    /// <summary>Every message that answers no request of ours.</summary>
    event Action<IIncommingMessage>? MessageReceived;

    /// <summary>Takes listeners and never calls them: messages come by <see cref="MessageReceived"/> alone.</summary>
    event Action<IIncommingMessage>? OnMessage;

    /// <summary>The reason stays on this machine.</summary>
    void Disconnect(string reason);

    /// <summary>Sends a request and returns its id, or -1 when there is no connection.</summary>
    int SendMessage(IMessage message, ResponseCallback responseCallback, int timeoutSecs, DeliveryMethod deliveryMethod);

    /// <summary>The message may be used again as soon as this returns.</summary>
    void SendMessage(IMessage message, DeliveryMethod deliveryMethod);

    /// <summary>The framework's own ids are in <see cref="SvmPropCodes"/>.</summary>
    void SetProperty(int id, object? data);

    object? GetProperty(int id);

    object? GetProperty(int id, object? defaultValue);

    /// <summary>Hangs a module's record of this connection on the peer, one per type.</summary>
    T AddExtension<T>(T extension) where T : class;

    T? GetExtension<T>() where T : class;

    bool HasExtension<T>();
}
