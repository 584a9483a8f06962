using Ironvale.Content.Music;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;

StartOptions.Read(args);
GameWorld.Begin();
if (Svm.Args.StartMaster)
    Serve(new MasterScene());
else if (Svm.Args.IsProvided(Svm.Args.Names.StartSpawner))
    Serve(new SpawnerScene());
else if (KvSystemInfo.IsGameServer())
    ServeMatch();
else if (!Play())
    return 1;
return GameLoop.Run();

// The master server and the spawner, which starts match servers, run no match themselves. A message starts their next frame at
// once, so that it is answered quickly.
static void Serve(Scene scene)
{
    GameLoop.WaitsForMessages = true;
    Scenes.Register(scene.Name, () => scene);
    Scenes.Load(scene.Name);
}

static void ServeMatch()
{
    GameLoop.IsWatched = false;
    GameScenes.Register();
    Scenes.Load(nameof(GameServerScene));
}

static bool Play()
{
    // Only one game at a time may use the data folder.
    var mayPlay = DataFolder.Claim();
    if (!mayPlay)
        Log.Error(
            $"The game isn't started: {AlreadyRunningScene.Reason}, {DataFolder.Path}. "
            + "Close it, or choose another one with -dataFolder.");
    var isShown = !StartOptions.IsBatchMode && !StartOptions.HasNoGraphics;
    if (isShown ? !Window.Open("Ironvale") : !mayPlay)
        return false;
    // The menu needs its music as soon as it opens. Computing the music takes long, so that begins before the scenes are loaded.
    if (Window.IsOpen && Loudspeaker.Open())
        MenuMusic.Theme.Prepare();
    GameScenes.Register();
    Scenes.Load(mayPlay ? nameof(StartScene) : nameof(AlreadyRunningScene));
    return true;
}
