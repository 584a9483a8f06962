using Ironvale.Content.Scenes;
using Ironvale.Foundation;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The whole game from its start on, with "Play" pressed as soon as the main menu is ready.</summary>
public class BattleWithBots : Exhibit
{
    public override string About => "a match against bots, with its display";

    public override float SecondsBeforePicture => 14;

    public override void Show()
    {
        GameLayers.Define();
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
        KvQueueRunner.RunCoroutine(Play());
    }

    protected virtual void Begin() => WindowsManager.Instance!.mainPainel!.Object.Require<UIMainPanel>().Play();

    /// <summary>Called nine seconds after the main menu was left.</summary>
    protected virtual void Continue() { }

    private IEnumerator<Wait?> Play()
    {
        yield return Wait.Until(static () => Scenes.ActiveName == nameof(LobbyScene));
        yield return Wait.Seconds(0.5);
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        Begin();
        yield return Wait.Until(static () => Scenes.ActiveName != nameof(LobbyScene));
        yield return Wait.Seconds(9);
        Continue();
    }
}
