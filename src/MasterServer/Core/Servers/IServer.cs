namespace Ironvale.MasterServer.Core.Servers;

/// <summary>What modules use of the server they belong to.</summary>
public interface IServer
{
    /// <summary>Raised as long as the server is there, unlike the peers' own events.</summary>
    event PeerActionHandler? PeerDisconnected;

    void AddModule(IServerModule module);

    /// <summary>False when a module, not necessarily this one, lacks what it depends on.</summary>
    bool AddModuleAndInitialize(IServerModule module);

    /// <summary>Whether there is a module of exactly that type.</summary>
    bool ContainsModule(IServerModule module);

    /// <summary>False when a module lacks what it depends on.</summary>
    bool InitializeModules();

    /// <summary>The module of that type, else the first one that derives from it or implements it.</summary>
    T? GetModule<T>() where T : class;

    List<IServerModule> GetInitializedModules();

    List<IServerModule> GetUninitializedModules();

    /// <summary>One handler per operation code: the last one set.</summary>
    void SetHandler(IPacketHandler handler);

    void SetHandler(short opCode, IncommingMessageHandler handler);

    /// <summary>A connected peer, or null.</summary>
    IPeer? GetPeer(int peerId);

    /// <summary>Whether the peer may do what asks for that level.</summary>
    bool HasPermission(IPeer peer, int level);
}
