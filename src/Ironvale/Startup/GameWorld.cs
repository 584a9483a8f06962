namespace Ironvale.Startup;

/// <summary>Starts the program's world: what must stand before any scene, whatever the process's role.</summary>
public static class GameWorld
{
    /// <summary>
    /// An empty world on the calling thread, which becomes the main thread. With a seed and a date it repeats exactly.
    /// </summary>
    public static void Begin(int? seed = null, DateTime? date = null)
    {
        GameLayers.Define();
        GameLoop.Begin(seed, date);
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
    }
}
