namespace Ironvale.Engine.Multiplayer;

/// <summary>The layer's share of each frame: messages come in at its start and go out together at its end.</summary>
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
