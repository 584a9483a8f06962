using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.MasterServer.Core;

/// <summary>
/// The requests that game servers send to the master server, grouped by subject. Spawners, the processes that start game servers,
/// use them too.
/// </summary>
public sealed class SvmServer(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>The databases that the modules of a master server use.</summary>
    public SvmDbAccessorFactory DbAccessors { get; } = new();

    public SvmRoomsServer Rooms { get; } = new(connection);

    public SvmSpawnersServer Spawners { get; } = new(connection);

    public SvmAuthServer Auth { get; } = new(connection);

    public SvmLobbiesServer Lobbies { get; } = new(connection);

    public SvmProfilesServer Profiles { get; } = new(connection);
}
