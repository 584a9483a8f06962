namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>How far a spawned process has come. Below zero it has ended, or never began.</summary>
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
