using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>A wish for a game server that waits until another machine has been rented for it.</summary>
public sealed class SpawnTaskNewGDS(
    int spawnId, RegisteredSpawner noSpawner, Dictionary<string, string> properties, string customArgs)
    : SpawnTask(spawnId, noSpawner, properties, customArgs)
{
    /// <summary>Whether no real spawner has it yet.</summary>
    public bool IsWaiting => Spawner.SpawnerId < 0;

    /// <summary>As long as it waits there is no process to end.</summary>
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
