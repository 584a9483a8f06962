using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Core;

StartOptions.Read(args);
GameWorld.Begin();
if (Svm.Args.StartMaster)
{
    // Nothing moves here by itself, so a frame starts when there is something to answer.
    GameLoop.WaitsForMessages = true;
    Scenes.Register(nameof(MasterScene), () => new MasterScene());
    Scenes.Load(nameof(MasterScene));
}
return GameLoop.Run();
