/*
 * Checks through the menus' own buttons which mode and vehicle a battle against bots gets. Each
 * test presses buttons, waits until GameManager reports Playing, and then compares the settings
 * with what was chosen. The base class supplies a started menu, the clicks and the waiting. Mode
 * reads the settings of the current battle, so it must be read after that wait.
 */
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

public class LastModeTests : MatchTest
{
    private static string Mode => GameSettings.Instance!.mode!.Id;

    [Fact]
    public void A_mode_chosen_online_is_played_against_bots_if_no_server_answers_and_again_by_Play_on_the_main_menu()
    {
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        GameLoop.StepFor(3);
        Click("NextMode");
        GameLoop.StepFor(1);
        Click("Start");
        StepUntil(static () => Windows.m_infoPanel is { Object.ActiveInTree: true });
        GameLoop.StepFor(0.5);
        InputFeed.Click(Windows.m_infoPanel!.m_bbOne.Rect.ScreenArea.Centre);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        // The seven bots and the player make the eight tanks of a battle.
        Assert.Equal(("TeamDeathmatch", 7), (Mode, Bots.Count()));

        // The match has to end and the main menu has to be the current panel before Play can be
        // clicked.
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene && Windows.currentPanel == Windows.mainPainel);
        GameLoop.StepFor(2);
        Click("Play");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Assert.Equal("TeamDeathmatch", Mode);
    }

    [Fact]
    public void The_main_menu_names_the_mode_that_Play_starts_and_changes_it()
    {
        GameLoop.StepFor(1);
        Assert.Equal("Against bots: Free for all", Caption());
        // Goes through the modes until the caption names the wanted one, so the test doesn't
        // depend on their order.
        while (Caption() != "Against bots: Team deathmatch")
            Click("Mode");
        Click("Play");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Assert.Equal("TeamDeathmatch", Mode);

        static string Caption() => Windows.mainPainel!.Object.Require<UIMainPanel>().m_bb_mode.Caption().Text;
    }

    [Fact]
    public void A_battle_against_bots_in_another_mode_and_vehicle_is_one_press_away_where_these_are_chosen()
    {
        // The last assertion expects this vehicle after a single press of Next, so it has to be
        // unlocked before the panel opens.
        PlayerDataManager.Instance!.SetTankUnlocked(
            "hornet", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Click("Online");
        GameLoop.StepFor(1);
        Click("Next");
        Click("NextMode");
        GameLoop.StepFor(1);
        Click("Bots");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Assert.Equal(("TeamDeathmatch", "hornet", 7), (Mode, PlayerDataManager.Instance.SelectedTank, Bots.Count()));
    }
}
