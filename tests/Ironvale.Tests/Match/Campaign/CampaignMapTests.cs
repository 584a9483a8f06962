/*
 * Drives the campaign's menu as a player would, with clicks at screen positions, and checks which
 * levels can be chosen and played. The helpers at the end find a control by name in the current
 * panel, wait for it and click its centre. One test goes the whole way from the map through a won
 * battle and back.
 */
using Ironvale.Content.Panels.Campaign;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

public class CampaignMapTests : MatchTest
{
    /// <summary>
    /// Read anew at each use, because a click may have opened another panel.
    /// </summary>
    private static UiRect Panel => WindowsManager.Instance!.currentPanel!;

    [Fact]
    public void A_press_on_the_island_chooses_the_level_that_is_drawn_there()
    {
        ClickInPanel("Campaign");
        var island = Find("Island").ScreenArea;
        var scale = IslandView.Scale(island.Height);
        for (var level = 0; level < Island.Places.Length; level++)
        {
            // The place of a level is an offset from the island's centre, scaled to the height at
            // which the island is drawn.
            Click(island.Centre + Island.SeenMiddle(level) * scale);
            Assert.Equal($"Level{level + 1}", UISelecteTerritory.s_lastSelect!.Name);
        }
    }

    [Fact]
    public void A_player_who_has_won_a_level_returns_to_the_map_and_finds_the_next_one_chosen()
    {
        ClickInPanel("Campaign");
        ClickInPanel("Continue");
        ClickInPanel("Select");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Kill(Own, null);
        StepUntil(static () => Own.IsAlive);
        // The destruction of the same enemy is reported again and again, until the level is won.
        var enemy = Scenes.FindFirst<Npc>();
        // No game step runs in this loop, so the notifications alone must end the match.
        while (GameManager.Instance!.rulesProcessor is { MatchOver: false })
            TimeEventManager.PostNotification(GameConsts.k_EVENT_DESTROY_NPC, enemy);
        StepUntil(static () => Panel.Name == "LevelEnd", 20);
        GameLoop.StepFor(6);
        ClickInPanel("Menu");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
        GameLoop.StepFor(2);
        Assert.Equal(("Campaign", "Level2"), (Panel.Name, UISelecteTerritory.s_lastSelect!.Name));
        Assert.NotNull(Scenes.Find("/Island"));
    }

    [Fact]
    public void A_player_can_play_the_levels_that_are_won_and_the_next_one()
    {
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList.FindAll(static level => level.enabled)[..4];
        foreach (var won in levels[..2])
            PlayerDataManager.Instance!.GetLevelData(won.itemId).objectivesAchieved = [true, false, false];
        // Levels one and two are won, which opens the third; the fourth stays closed.
        Assert.Equal([true, true, true, false], levels.Select(static level => CampaignProgress.IsOpen(level.itemId)));
    }

    /// <summary>
    /// Of several controls with the same name the last in the tree is taken; without any, the test
    /// fails here.
    /// </summary>
    private static UiRect Find(string name) => Panel.Object.GetAllInTree<UiRect>().Last(rect => rect.Name == name);

    private static void ClickInPanel(string button)
    {
        // The second lets a panel opened by the previous click settle before positions are read.
        GameLoop.StepFor(1);
        Click(Find(button).ScreenArea.Centre);
    }

    private static void Click(Vector2 at)
    {
        InputFeed.Click(at);
        GameLoop.StepFor(0.1);
    }
}
