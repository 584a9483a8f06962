using Ironvale.Content.Scenes;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The whole game from its start on, with "Play" pressed as soon as the main menu stands.</summary>
public class BattleWithBots : Exhibit
{
    public override string About => "a match against bots, with its display";

    public override float SecondsBeforePicture => 14;

    public override void Show()
    {
        DataFolder.Use(Path.Combine(Path.GetTempPath(), "ironvale-gallery"));
        GameLayers.Define();
        KvQueueRunner.Initialize();
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
        Scenes.Changed += Play;
    }

    /// <summary>Called when the tanks have fought for a while.</summary>
    protected virtual void Continue() { }

    private void Play(string scene)
    {
        if (scene == nameof(LobbyScene))
            KvQueueRunner.ExecuteAfterTime(0.5f, static () =>
                WindowsManager.Instance!.mainPainel!.Object.Require<UIMainPanel>().Play());
        else if (scene != nameof(StartScene))
            KvQueueRunner.ExecuteAfterTime(9, Continue);
    }
}
