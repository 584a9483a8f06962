using Ironvale.Content.Scenes;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The game a few seconds after its start.</summary>
public sealed class GameStart : Exhibit
{
    public override string About => "the game as it starts, with what stands behind its menus";

    public override float SecondsBeforePicture => 3;

    public override void Show()
    {
        GameLayers.Define();
        KvQueueRunner.Initialize();
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
    }
}

/// <summary>The message for a player who starts the game twice.</summary>
public sealed class GameStartTwice : Exhibit
{
    public override string About => "the game when it runs already";

    public override void Show()
    {
        KvQueueRunner.Initialize();
        GameScenes.Register();
        Scenes.Load(nameof(AlreadyRunningScene));
    }
}
