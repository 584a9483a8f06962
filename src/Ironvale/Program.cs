using Ironvale.Content.Scenes;
using Ironvale.Engine.Graphics;
using Ironvale.MasterServer.Core;

StartOptions.Read(args);
GameWorld.Begin();
if (Svm.Args.StartMaster)
    Serve(new MasterScene());
else if (Svm.Args.IsProvided(Svm.Args.Names.StartSpawner))
    Serve(new SpawnerScene());
else if (!Play())
    return 1;
return GameLoop.Run();

// Nothing moves by itself in these roles, so a frame starts when there is something to answer.
static void Serve(Scene scene)
{
    GameLoop.WaitsForMessages = true;
    Scenes.Register(scene.Name, () => scene);
    Scenes.Load(scene.Name);
}

static bool Play()
{
    if (!StartOptions.IsBatchMode && !StartOptions.HasNoGraphics && !Window.Open("Ironvale"))
        return false;
    GameScenes.Register();
    Scenes.Load(nameof(StartScene));
    return true;
}
