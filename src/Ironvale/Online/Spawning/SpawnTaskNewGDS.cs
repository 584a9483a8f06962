using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>A task to start a game server. It waits until a machine is rented for the server.</summary>
public sealed class SpawnTaskNewGDS(
    int spawnId, RegisteredSpawner noSpawner, Dictionary<string, string> properties, string customArgs)
    : SpawnTask(spawnId, noSpawner, properties, customArgs)
{
    /// <summary>Whether the task still waits for a spawner, the program that starts game servers on the rented machine.</summary>
    public bool IsWaiting => Spawner.SpawnerId < 0;

    /// <summary>Aborts the task. While it waits, there is no process to end.</summary>
    public override void Abort()
    {
        if (!IsWaiting)
            base.Abort();
        else if (!IsAborted)
            Status = SpawnStatus.Aborted;
    }

    public override void KillSpawnedProcess()
    {
        if (!IsWaiting)
            base.KillSpawnedProcess();
    }
}
