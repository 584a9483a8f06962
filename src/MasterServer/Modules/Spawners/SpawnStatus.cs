namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// The progress of a game server's process that was requested. Negative values mean that it is being ended, has ended or was
/// never started.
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
