using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;

namespace Ironvale.Startup;

/// <summary>Sets up what every process of the game, also a server, needs before its first scene.</summary>
public static class GameWorld
{
    /// <summary>
    /// Creates an empty world. The calling thread becomes the main thread. With the same seed and date, a world always develops
    /// in the same way.
    /// </summary>
    public static void Begin(int? seed = null, DateTime? date = null)
    {
        GameLayers.Define();
        GameLoop.Begin(seed, date);
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
        if (Svm.Args.WebGl)
            NetSession.MakeTransport = static () => new WebsocketTransport();
    }
}
