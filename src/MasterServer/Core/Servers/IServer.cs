namespace Ironvale.MasterServer.Core.Servers;

/// <summary>What a server offers to its modules, each of which provides one service, such as accounts or chat.</summary>
public interface IServer
{
    /// <summary>Raised for every client that disconnects.</summary>
    event PeerActionHandler? PeerDisconnected;

    void AddModule(IServerModule module);

    /// <summary>
    /// Adds and initialises a module. Returns false if a module on which any of the modules depends is missing.
    /// </summary>
    bool AddModuleAndInitialize(IServerModule module);

    /// <summary>Whether the server has a module of the same type.</summary>
    bool ContainsModule(IServerModule module);

    /// <summary>Initialises all modules. Returns false if a module on which any of them depends is missing.</summary>
    bool InitializeModules();

    /// <summary>The module of a type. If there is none, the first one that derives from the type or implements it.</summary>
    T? GetModule<T>() where T : class;

    List<IServerModule> GetInitializedModules();

    List<IServerModule> GetUninitializedModules();

    /// <summary>
    /// Sets the handler for one kind of message, identified by its operation code. It gets only messages that keep to the terms.
    /// An earlier handler is replaced.
    /// </summary>
    void SetHandler(IPacketHandler handler);

    void SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handler);

    /// <summary>
    /// Lets a module check or change one kind of message before the present handler gets it. The module passes the message on by
    /// calling that handler.
    /// </summary>
    void Intercept(short opCode, Action<IIncommingMessage, IncommingMessageHandler> check);

    /// <summary>The connection with this id, or null if there is none.</summary>
    IPeer? GetPeer(int peerId);

    /// <summary>The connection with this secret id, which only the client itself is told; null if there is none.</summary>
    IPeer? GetPeer(Guid secretId);

    /// <summary>Whether the connection has this permission level or a higher one.</summary>
    bool HasPermission(IPeer peer, int level);
}
