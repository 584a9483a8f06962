namespace Ironvale.MasterServer.Core.Peers;

/// <summary>The framework's own properties of peers.</summary>
public static class SvmPropCodes
{
    public const short Start = 32000;

    /// <summary>The rooms a game server registered, by id.</summary>
    public const short RegisteredRooms = 32001;

    /// <summary>The spawners a process registered, by id.</summary>
    public const short RegisteredSpawners = 32002;

    /// <summary>The latest process a client asked for.</summary>
    public const short ClientSpawnRequest = 32003;
}
