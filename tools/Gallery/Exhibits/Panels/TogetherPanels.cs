using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The ways to play with others.</summary>
public abstract class TogetherPanels : GaragePanels
{
    /// <summary>Modes and maps, of which panels let players choose.</summary>
    protected static void PlaceSettings()
    {
        GameLayers.Define();
        GameScenes.Register();
        new SceneObject("Settings").Add(new GameSettings
        {
            modeList = ModeEntry.ReadAll(),
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
        Equip(PlayerDataManager.Instance!);
    }
}

public class PanelQuickPlay : TogetherPanels
{
    public override string About => "quick play";

    protected override void Open(WindowsManager windows)
    {
        PlaceSettings();
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 25);
        windows.ChangeTo(windows.m_PlayPanel1, saveHistory: true);
    }
}

public sealed class PanelQuickSearch : PanelQuickPlay
{
    public override string About => "quick play while it looks for others";

    protected override void Open(WindowsManager windows)
    {
        base.Open(windows);
        KvQueueRunner.ExecuteAfterTime(0.5f, () =>
        {
            var play = windows.m_PlayPanel1!.Object.Require<UIPlayNetworkNewGame>();
            play.onMatchmakerCreateGeme(pCustomMatchMaker: true);
            play.onMatchmakerStateChanged(StatusMatchemakr.Preparations, 12, 7, "");
        });
    }
}
