namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Connects the multiplayer layer to the game loop: messages are received at the start of each frame and sent at its end.
/// </summary>
internal static class NetModule
{
    static NetModule()
    {
        Scenes.Opening += SceneObjects.Collect;
        Scenes.Changed += static _ =>
        {
            if (NetServer.IsActive)
                SceneObjects.StartOnServer();
        };
    }

    public static void AttachToLoop()
    {
        GameLoop.Attach(LoopPhase.Receive, static () =>
        {
            NetServer.Receive();
            NetClient.Receive();
        });
        GameLoop.Attach(LoopPhase.Send, static () =>
        {
            NetServer.Send();
            NetClient.Send();
        });
    }
}
