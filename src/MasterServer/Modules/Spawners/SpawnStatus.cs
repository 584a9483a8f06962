namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// The progress of a game server's process that was requested. Negative values mean that it is being ended, has ended or was
/// never started. A request that waits for its process has the status <see cref="None"/>: <see cref="InQueue"/> and
/// <see cref="StartingProcess"/> are never set, but other programs know their numbers.
/// </summary>
public enum SpawnStatus
{
    Killed = -3,
    Aborted = -2,
    Aborting = -1,
    None = 0,
    InQueue = 1,
    StartingProcess = 2,
    WaitingForProcess = 3,
    ProcessRegistered = 4,
    Finalized = 5,
}
