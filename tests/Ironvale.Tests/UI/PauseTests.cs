/*
 * Tests the pause panel and how keys, gamepad and focus behave around a match. A match is imitated
 * by two calls in fixed order, ShowSplashInProgress for loading and GameInProgress for the running
 * game, and ends with ExitGameScene. In between the tests tap keys or pad controls and compare the
 * current panel, the time scale and the focused button. The GameSettings placed by the constructor
 * supply the mode and scene from which the pause panel takes its texts.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public class PauseTests : ScreenTest
{
    private readonly GameSettings settings;

    /// <summary>
    /// The settings need at least one mode in their list, so an empty one is enough.
    /// </summary>
    public PauseTests() => settings = new SceneObject("Settings").Add(new GameSettings
    {
        modeList = new([new ModeDetails()]),
    });

    [Fact]
    public void The_pause_panel_stops_a_game_against_bots_but_not_a_match_with_other_people()
    {
        InputFeed.Attach(Pad);
        var session = new SceneObject("session").Add(new NetSession { Port = 0 });
        // The last two cases differ only in whether the session is open to others. That alone
        // decides if time stops (scale 0) or runs on (scale 1). The tutorial has a text of its
        // own.
        foreach (var (setUp, isOpen, scale, text) in ((Action, bool, float, string)[])
        [
            (() => settings.SetupSinglePlayer(new SceneItemDetail(), new ModeDetails()), false, 0, "AbandonGamePanel.tx_msg"),
            (() => settings.SetupTutorial(new SceneItemDetail(), new ModeDetails()), false, 0,
                "AbandonGamePanel.tx_msg_tutorial"),
            (() => settings.SetupMultiPlayer("", MatchGame.Create()), false, 0, "AbandonGamePanel.tx_msg"),
            (() => settings.SetupMultiPlayer("", MatchGame.Create()), true, 1, "AbandonGamePanel.tx_msg"),
        ])
        {
            // The kind of game and its openness are set before the host starts, and the session is
            // stopped at the end of each round, so that the next case begins afresh.
            setUp();
            session.IsOpenToOthers = isOpen;
            session.StartHost();
            Windows.ShowSplashInProgress();
            Windows.GameInProgress(hidesUI: true);
            Tap(PadControl.Start);
            Assert.Equal(("Pause", scale), (CurrentPanel, Clock.TimeScale));
            Assert.Equal(
                Strings.GetValue(text), Windows.m_AbandonGamePanel!.Object.Require<UIAbandonGamePanel>().m_AbandonText.Text);
            // The panel remembers the pad that paused the game. Closing it must clear the device
            // again, or it would still belong to that pad the next time.
            Assert.Same(Pad, Windows.abandonGamePanel!.playerInputDevice);
            // Lets the panel finish opening before the button is pressed.
            GameLoop.StepFor(0.3);
            Tap(PadControl.Action1);
            Assert.Equal(
                ("Hud", 1f, (InputDevice?)null), (CurrentPanel, Clock.TimeScale, Windows.abandonGamePanel.playerInputDevice));
            Windows.ExitGameScene(null);
            session.StopServer();
        }
    }

    /// <summary>
    /// The text is looked up by the id of the scene: "PAYDAY" leads to
    /// "SceneItemDetail.PAYDAY_Goal". It must also be visible, not merely set.
    /// </summary>
    [Fact]
    public void The_pause_panel_tells_how_the_match_is_won()
    {
        settings.SetupSinglePlayer(new SceneItemDetail { itemId = "PAYDAY" }, new ModeDetails());
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        Tap(Key.Escape);
        var goal = Windows.abandonGamePanel!.m_Goal;
        Assert.Equal((Strings.GetValue("SceneItemDetail.PAYDAY_Goal"), true), (goal.Text, goal.Object.ActiveInTree));
    }

    [Fact]
    public void In_a_match_only_the_keyboard_goes_back_by_the_menus_own_actions()
    {
        InputFeed.Attach(Pad);
        Windows.ShowSplashInProgress();
        // While the match loads, neither key may open the pause panel or leave the loading screen.
        Tap(Key.Escape);
        Tap(PadControl.Start);
        Assert.Equal("Loading", CurrentPanel);
        Windows.GameInProgress(hidesUI: true);
        // Action2 means "back" in the menus, but in a match the player uses it for the game. It
        // must do nothing there, whereas Escape opens and closes the pause panel.
        Tap(PadControl.Action2);
        Assert.Equal("Hud", CurrentPanel);
        Tap(Key.Escape);
        Assert.Equal("Pause", CurrentPanel);
        Tap(Key.Escape);
        Assert.Equal("Hud", CurrentPanel);

        // Outside a match Action2 goes back again, which shows that the rule ends with the match.
        Windows.ExitGameScene(null);
        Windows.ChangeTo(AddPanel("panel"), saveHistory: true);
        Tap(PadControl.Action2);
        Assert.Equal("Main", CurrentPanel);
    }

    [Fact]
    public void The_first_arrow_already_moves_in_a_pause_menu_that_was_opened_by_a_key()
    {
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        // A click switches the interface to the mouse, which hides the focus. Opening the panel by
        // a key must show it again, or the first arrow would be spent on showing it and the focus
        // would stay on "Resume".
        Click(new Vector2(640, 300)); // The player fires by mouse.
        Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        Assert.Equal(("Resume", true), (Focus.Current?.Name, UiInput.ShowsFocus));
        Tap(Key.Right);
        Assert.Equal("Leave", Focus.Current?.Name);
    }

    /// <summary>
    /// Two messages lie over the game here. The first Escape closes the upper one and leaves
    /// "Repair" open, the second leads to the pause panel and not out of the match.
    /// </summary>
    [Fact]
    public void In_a_match_back_closes_a_message_before_it_pauses()
    {
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        Windows.ShowRepairConfir(PlayerDataManager.Instance!.SelectedTank, false, true, true, static _ => { }, null);
        GameLoop.StepFor(0.3);
        Windows.ShowMessage("There is no video.");
        GameLoop.StepFor(0.3);
        Tap(Key.Escape);
        Assert.Equal(("Repair", false), (CurrentPanel, Windows.AnyModalActive()));
        Assert.Equal("Menu", Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Back.Object.GetInTree<Label>()!.Text);
        Tap(Key.Escape);
        Assert.Equal("Pause", CurrentPanel);
    }

    [Fact]
    public void A_player_who_still_fights_when_the_match_has_ended_presses_no_button_in_the_menu()
    {
        InputFeed.Attach(Pad);
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        // The key goes down in the match and comes up in the menu, a second after the match has
        // ended. Its release must not press a button.
        InputFeed.Press(Key.Space);
        GameLoop.StepFor(0.1);
        Windows.ExitGameScene(null);
        GameLoop.StepFor(1);
        InputFeed.Release(Key.Space);
        // The taps follow each other within 0.2 seconds, like those of a player who is still
        // firing. None may even set the focus, as the next tap would then press the focused
        // button.
        foreach (var control in (PadControl[])[PadControl.Action1, PadControl.Action2, PadControl.DPadDown, PadControl.Action1])
        {
            GameLoop.StepFor(0.2);
            Tap(control);
            Assert.Null(Focus.Current);
        }
        Assert.False(GameLoop.IsQuitting);
        // After a second without input the menu accepts the pad again and focuses "Play".
        GameLoop.StepFor(1);
        Assert.Equal("Play", Focus.Current?.Name);
    }

    [Fact]
    public void A_match_leads_back_to_the_menu_from_which_it_was_started()
    {
        var lobby = AddPanel("lobby");
        // A message is no place to return to. It and the waiting sign must vanish when loading
        // begins, and the history must end with the lobby beneath them.
        var message = AddPanel("message", Ironvale.UI.Framework.PanelTraits.IsMessage);
        Windows.ChangeTo(lobby, saveHistory: true);
        Windows.ChangeTo(message, saveHistory: true, hideCurrentPanel: false);
        Windows.ShowWait();
        Windows.ShowSplashInProgress();
        Assert.Equal(("Loading", false), (CurrentPanel, Windows.AnyModalActive()));
        Windows.GameInProgress(hidesUI: true);
        Assert.Same(lobby, Windows.LastPanelInHistory());
        // What was opened during the match is dropped at its end. Escape then leads from the lobby
        // to "Main", so neither the garage nor the message is left in the history.
        Windows.ChangeTo(AddPanel("garage"), saveHistory: true);
        Windows.ShowMessage("text");
        Windows.ExitGameScene(lobby);
        Assert.Equal(("lobby", false), (CurrentPanel, Windows.AnyModalActive()));
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);

        // The lobby is shown even if the player had left it before the match began.
        Windows.ShowSplashInProgress();
        // The loading panel was faded or hidden after the first match and must be fully opaque
        // again for the second.
        Assert.Equal(1, Windows.loadPanel!.Object.Require<UiGroup>().Alpha);
        Windows.GameInProgress(hidesUI: true);
        Windows.ExitGameScene(lobby);
        Assert.Equal("lobby", CurrentPanel);
    }
}
