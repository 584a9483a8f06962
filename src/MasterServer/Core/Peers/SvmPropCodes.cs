namespace Ironvale.MasterServer.Core.Peers;

/// <summary>The ids of the data that a master server attaches to its connections.</summary>
public static class SvmPropCodes
{
    public const short Start = 32000;

    /// <summary>The rooms (games that players can join) that a game server has registered, by id.</summary>
    public const short RegisteredRooms = 32001;

    /// <summary>The spawners, which start game servers on their machine, that a process has registered, by id.</summary>
    public const short RegisteredSpawners = 32002;

    /// <summary>The latest process whose start a client has requested.</summary>
    public const short ClientSpawnRequest = 32003;
}
