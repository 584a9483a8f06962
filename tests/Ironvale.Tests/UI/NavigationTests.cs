/*
 * Drives the menus with mouse, keys and pad and checks which panel is current, where the focus
 * lies and whether the program is about to end. Most tests begin at the main menu, open panels by
 * their buttons or through Windows, and go back by Escape, the pad or a call. Panels made with
 * AddPanel stand in where the real ones would bring rules of their own. Leaving the program takes
 * two presses, of which the first changes the caption of Quit, and presses that come too soon
 * after a change are ignored. That is why the pauses between the steps are part of what is tested.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Links;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public class NavigationTests : ScreenTest
{
    /// <summary>
    /// Reads the caption anew at each use. It needs the main menu on screen, since the button is
    /// looked up among those shown.
    /// </summary>
    private bool WarnsBeforeQuit => FindShown("Quit").Object.Require<Button>().Caption().Text.EndsWith("Press again to quit");

    [Fact]
    public void A_player_finds_the_way_to_a_text_and_back_with_the_mouse()
    {
        Click("Options");
        Click("About");
        Assert.Equal("About", CurrentPanel);
        Click("Licence");
        GameLoop.StepFor(0.2);
        Assert.Equal("ReadMe", CurrentPanel);
        Assert.StartsWith("<size=24>Ironvale", Windows.m_ReadmePanel!.Object.Require<UIReadMePanel>().textReadme);
        Click(new Vector2(20, 400)); // beside the text
        Assert.Equal("About", CurrentPanel);
        Click("Back");
        Click("Back");
        Assert.Equal("Main", CurrentPanel);
        // When the game itself asks to go back from the main menu, the program doesn't end.
        Windows.GoBackWindow();
        Assert.Equal(("Main", false), (CurrentPanel, GameLoop.IsQuitting));
        // "Quit" lies where "Back" was, so a player who clicks "Back" once too often hits it.
        Click("Quit");
        // This click comes right after the panel changed and counts for nothing, not even as the
        // first of the two. After a second the count begins: one click warns and the next one
        // ends.
        Assert.False(GameLoop.IsQuitting);
        GameLoop.StepFor(1);
        Click("Quit");
        Assert.Equal((true, false), (WarnsBeforeQuit, GameLoop.IsQuitting));
        Click("Quit");
        Assert.True(GameLoop.IsQuitting);
    }

    [Theory]
    [InlineData(true, "Play")]
    [InlineData(false, "Select")]
    public void The_garage_names_what_choosing_a_vehicle_does(bool startsMatch, string name)
    {
        var chosen = "";
        // The callback stores the chosen vehicle. The last argument is the opposite of
        // startsMatch: a garage that starts a match stays open and leaves the rest to its caller,
        // while the other one returns to the main menu.
        Windows.ShowmUpgradePanel(
            "", enumInitialFocus.defaultFocus, null, id => chosen = id, hideCurrentPanel: true,
            goBackWindowsWhenSelectTank: !startsMatch);
        GameLoop.StepFor(0.5);
        var button = Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().m_bb_select;
        Assert.Equal(name, button.Caption().Text);
        Click(button.Rect.ScreenArea.Centre);
        Assert.Equal(PlayerDataManager.Instance!.SelectedTank, chosen);
        Assert.Equal(startsMatch ? "Garage" : "Main", CurrentPanel);
    }

    [Fact]
    public void The_bar_at_the_top_is_disabled_while_a_message_lies_over_the_panel()
    {
        Click("Options");
        Click("About");
        var about = Windows.currentPanel;
        var user = Windows.m_topPanel!.Object.GetAllInTree<Button>().Single(static button => button.Object.Name == "User");
        // Each entry opens a different panel or message over About. CloseAllWindowsTo returns
        // there after each round, so the next one starts from the same place.
        foreach (var open in (Action[])
        [
            () => Click("Licence"), Windows.ChangeToNextLevelPanel, () => Windows.ChangeToLevelUpPanel(2, 300, 0, null),
            () => Windows.ShowBonusPanel(2, 300, 0, null), () => Windows.ShowConfirmUsingItem("", "", null, null, null),
            () => Windows.ShowRepairConfir(PlayerDataManager.Instance!.SelectedTank, false, false, false, null, null),
        ])
        {
            open();
            GameLoop.StepFor(0.5);
            Assert.NotEqual(about, Windows.currentPanel);
            Assert.False(Windows.TopBar!.isButtonsEnable);
            Click(user.Rect.ScreenArea.Centre);
            Assert.NotEqual("User", CurrentPanel);
            Windows.CloseAllWindowsTo(about);
        }
        // The same click that did nothing above now works, which shows that it was aimed well and
        // that the bar is enabled again.
        Click(user.Rect.ScreenArea.Centre);
        Assert.Equal("User", CurrentPanel);
    }

    [Fact]
    public void Keys_choose_from_a_list_that_was_opened_by_mouse()
    {
        Click("Options");
        Click("Display");
        GameLoop.StepFor(0.5);
        var languages = FindShown("Languages").Object.Require<Dropdown>();
        Click("Languages");
        GameLoop.StepFor(0.5);
        Tap(Key.Down);
        Tap(Key.Enter);
        // Index 1 is the second language, one press down from the first, and Enter closes the list
        // with that choice.
        Assert.Equal((1, false), (languages.Index, languages.IsOpen));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Keys_and_pads_lead_the_same_way(bool withPad)
    {
        if (withPad)
            InputFeed.Attach(Pad);
        // Packs the three controls into actions, so that the rest of the test is the same for both
        // devices.
        var (up, submit, back) = withPad
            ? ((Action)(() => Tap(PadControl.DPadUp)), (Action)(() => Tap(PadControl.Action1)),
                (Action)(() => Tap(PadControl.Action2)))
            : (() => Tap(Key.Up), () => Tap(Key.Enter), () => Tap(Key.Escape));
        up(); // The first press only makes the focus visible.
        GameLoop.StepFor(0.3);
        Assert.Equal("Play", Focus.Current?.Name);
        up();
        Assert.Equal("User", Focus.Current?.Name);
        // Sets the focus directly, because this test is about where a button leads and not about
        // the way to it.
        Focus.Set(FindShown("Options").Object);
        submit();
        Assert.Equal("Options", CurrentPanel);
        GameLoop.StepFor(0.3);
        // A player with a pad may want to set it up.
        Assert.Equal(withPad ? "Gamepad" : "Display", Focus.Current?.Name);
        Focus.Set(FindShown("About").Object);
        submit();
        Assert.Equal("About", CurrentPanel);
        GameLoop.StepFor(0.3);
        Assert.Equal("Privacy", Focus.Current?.Name);
        submit();
        Assert.Equal("ReadMe", CurrentPanel);
        // The focus of each panel returns to its place and stays there.
        foreach (var (panel, focus) in (ReadOnlySpan<(string, string)>)
            [("About", "Privacy"), ("Options", "About"), ("Main", "Options")])
        {
            back();
            Assert.Equal((panel, focus), (CurrentPanel, Focus.Current?.Name));
            // Looks a second time after the panel has settled, since something that runs later
            // could still move the focus.
            GameLoop.StepFor(0.5);
            Assert.Equal(focus, Focus.Current?.Name);
        }
        // A message over the main menu must also give the focus back, though it adds no step to
        // the way.
        Windows.ShowRepairConfir(PlayerDataManager.Instance!.SelectedTank, false, false, false, null, null);
        GameLoop.StepFor(0.5);
        back();
        GameLoop.StepFor(0.5);
        Assert.Equal("Options", Focus.Current?.Name);
    }

    [Fact]
    public void Keys_go_on_at_the_button_that_led_away_last_also_if_it_was_clicked()
    {
        // Campaign comes again after Garage, so an old memory of the focus can't pass for a new
        // one. Clicks and keys alternate, because both must be remembered.
        foreach (var (button, isClicked) in (ReadOnlySpan<(string, bool)>)
            [("Campaign", false), ("Garage", true), ("Campaign", false), ("Friends", true)])
        {
            if (isClicked)
            {
                Click(button);
            }
            else
            {
                // The first key only makes the focus visible, so it is spent before the focus is
                // set and Enter is pressed.
                Tap(Key.Down);
                Focus.Set(FindShown(button).Object);
                Tap(Key.Enter);
            }
            GameLoop.StepFor(1);
            Assert.NotEqual("Main", CurrentPanel);
            Tap(Key.Escape);
            GameLoop.StepFor(1);
            Assert.Equal(("Main", button), (CurrentPanel, Focus.Current?.Name));
        }
    }

    [Fact]
    public void Going_back_while_the_menu_still_appears_doesnt_end_the_program()
    {
        // Starts the menu once more from the loading panel, to catch it while it still appears.
        // Escape after half a second does nothing; two seconds after the start it counts.
        Windows.ChangeTo(Windows.loadPanel);
        Windows.StartWindowsManager();
        GameLoop.StepFor(0.5);
        Tap(Key.Escape);
        Assert.False(GameLoop.IsQuitting);
        GameLoop.StepFor(1.5);
        // The first press shows what the next one does.
        Tap(Key.Escape);
        Assert.Equal((true, false), (WarnsBeforeQuit, GameLoop.IsQuitting));
        Tap(Key.Escape);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void Quick_presses_on_back_stop_at_the_first_menu_and_the_next_one_warns_before_the_program_ends()
    {
        Click("Options");
        // The first of the six presses leaves the options. The other five reach the main menu
        // without a pause and are ignored, so there is not even a warning.
        for (var i = 0; i < 6; i++)
            Tap(Key.Escape);
        Assert.Equal(("Main", false), (CurrentPanel, GameLoop.IsQuitting));
        Assert.False(WarnsBeforeQuit);
        GameLoop.StepFor(1);
        Tap(Key.Escape);
        Assert.Equal((true, false), (WarnsBeforeQuit, GameLoop.IsQuitting));
        Tap(Key.Escape);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void A_link_that_leads_back_from_the_first_menu_only_warns_like_the_first_press_on_quit()
    {
        // Calls the link's handler directly with no arguments. One frame is enough for the warning
        // to show.
        new WebViewDispatcherBack().onFire([]);
        GameLoop.Step();
        Assert.Equal((true, false), (WarnsBeforeQuit, GameLoop.IsQuitting));
    }

    [Fact]
    public void A_player_who_presses_pause_just_as_the_match_is_lost_stays_in_the_program()
    {
        WindowsManager.Toast(Strings.ConnectionFailure, 4);
        GameLoop.StepFor(1);
        // This press comes while the notice of the lost connection is still shown. It may be meant
        // for the match, so it must not end the program.
        Tap(Key.Escape);
        Assert.False(GameLoop.IsQuitting);
        GameLoop.StepFor(10);
        Tap(Key.Escape);
        Tap(Key.Escape);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void Going_back_from_a_message_over_the_first_menu_closes_the_message_alone()
    {
        Windows.DisplayErroMessage("no answer");
        GameLoop.StepFor(0.5);
        Tap(Key.Escape);
        Assert.Equal((false, false), (Windows.AnyModalActive(), GameLoop.IsQuitting));
        Tap(Key.Escape);
        Tap(Key.Escape);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void Going_back_closes_the_question_over_a_form_before_the_form()
    {
        var form = AddPanel("form", PanelTraits.IsMessage);
        // The form stays over a visible panel and is itself a message, so the question lies on a
        // second layer. Each Escape takes away one layer, from the top.
        Windows.ChangeTo(form, saveHistory: true, hideCurrentPanel: false);
        Windows.ShowMessage("Sure?");
        GameLoop.StepFor(0.5);
        Tap(Key.Escape);
        Assert.Equal((false, form), (Windows.AnyModalActive(), Windows.currentPanel));
        Tap(Key.Escape);
        Assert.NotEqual(form, Windows.currentPanel);
    }

    [Fact]
    public void The_first_press_of_Enter_uses_the_first_button_of_a_panel()
    {
        Click("Options");
        GameLoop.StepFor(0.5);
        // Unlike the arrow keys, whose first press only shows the focus, Enter acts at once.
        Tap(Key.Enter);
        Assert.Equal("DisplayOptions", CurrentPanel);
    }

    [Fact]
    public void The_caller_of_a_panel_hears_once_how_it_was_left()
    {
        var told = "";
        var panel = AddPanel("panel");
        // The first callback throws, yet the ones queued after it must still run, and the error
        // must appear among the complaints.
        Windows.ChangeTo(panel, saveHistory: true, backAction: () => throw new InvalidOperationException("broken"));
        Windows.OnBackAction!.Enqueue(() => told += $"back {Windows.IsPressBackButton} ");
        Windows.OnContinueAction!.Enqueue(() => told += "on ");
        // The panel is already open, so this call opens nothing and its callback is never heard.
        Windows.ChangeTo(panel, backAction: () => told += "never ");
        Tap(Key.Escape);
        // Going back dropped the first "on" unheard. The panel is opened again and now left
        // forwards, which runs just the new "on"; the result is therefore "back True on ".
        Windows.ChangeTo(panel, saveHistory: true);
        Windows.OnContinueAction!.Enqueue(() => told += "on ");
        Windows.ChangeTo(AddPanel("next"), saveHistory: true);
        Assert.Equal("back True on ", told);
        Assert.Contains(Complaints, text => text.Contains("broken"));
    }

    [Fact]
    public void Going_back_to_a_panel_shows_none_of_those_between()
    {
        var a = AddPanel("a");
        var b = AddPanel("b");
        var c = AddPanel("c");
        var shown = 0;
        var told = "";
        // Each callback adds the name of its own panel, so told shows whose callbacks ran.
        foreach (var panel in (UiRect[])[a, b, c])
            Windows.ChangeTo(panel, saveHistory: true, backAction: () => told += panel.Object.Name);
        b.Object.Add<Witness>().Shown = () => shown++;
        // A panel that isn't in the history is no place to go back to, so c stays open.
        Windows.CloseAllWindowsTo(AddPanel("stranger"));
        Assert.Equal("c", CurrentPanel);
        Windows.CloseAllWindowsTo(a);
        // Only the panel that was open hears that it was left. The one between is neither shown
        // nor told, as the zero and the missing "b" prove.
        Assert.Equal(("a", 0, "c"), (CurrentPanel, shown, told));
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);
    }

    [Fact]
    public void A_jump_back_to_a_panel_forgets_the_panels_after_it()
    {
        var a = AddPanel("a");
        var b = AddPanel("b");
        Windows.ChangeTo(a, saveHistory: true);
        Windows.ChangeTo(b, saveHistory: true);
        // The panel is unknown to the history, so the jump is refused and b stays.
        Windows.ChangeToPanel(AddPanel("stranger"), saveInHistory: false, isGoBack: true);
        Assert.Equal("b", CurrentPanel);
        Windows.ChangeToPanel(a, saveInHistory: false, isGoBack: true);
        // The step before a is the main menu again, so b has left the history and a later step
        // back can't reach it.
        Assert.Equal(("a", "Main"), (CurrentPanel, Windows.LastPanelInHistory().Object.Name));
    }

    [Theory]
    [InlineData(true, "first")]
    [InlineData(false, "Main")]
    public void A_button_decides_whether_a_step_back_leads_to_its_panel(bool isKept, string back)
    {
        var first = AddPanel("first");
        // Puts the component under test on a button that AddPanel made. If the panel isn't kept, a
        // step back from the second one passes over the first and ends at the main menu.
        first.Object.Find("first left")!.Add(new UIGoToPanel { m_ShowPanel = AddPanel("second"), m_SaveHistory = isKept });
        Windows.ChangeTo(first, saveHistory: true);
        Click("first left");
        Assert.Equal("second", CurrentPanel);
        Tap(Key.Escape);
        Assert.Equal(back, CurrentPanel);
    }

    [Fact]
    public void An_open_list_closes_before_its_panel()
    {
        var panel = AddPanel("panel");
        var list = panel.AddDropdown("list", new DropdownOption("one"), new DropdownOption("two"));
        list.Rect.At(Align.Centre, 0, 100, 200, 40);
        Windows.ChangeTo(panel, saveHistory: true);
        // Tries the key and the direct call, because both must close the list before they leave
        // the panel.
        foreach (var back in (Action[])[() => Tap(Key.Escape), Windows.PressBackButton])
        {
            Click("list");
            Assert.True(list.IsOpen);
            back();
            Assert.Equal((false, "panel"), (list.IsOpen, CurrentPanel));
        }
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);
    }

    [Fact]
    public void A_message_keeps_the_panel_below_it_in_view_but_out_of_reach_of_the_pad()
    {
        InputFeed.Attach(Pad);
        var panel = AddPanel("panel");
        var message = AddPanel("message", PanelTraits.IsMessage);
        var clicks = 0;
        var button = panel.Object.Find("panel left")!;
        button.Require<Button>().Clicked.Add(() => clicks++);
        button.Add<KvExButton>().joyButtonAction = PadControl.Action4;
        // Lies above the message's button as a bait: without a barrier, the pad's step up would
        // move the focus here.
        panel.AddButton("above", "", Theme.SteelButton).Rect.At(Align.Centre, 200, 120, 100, 50);
        Windows.ChangeTo(panel, saveHistory: true);
        Tap(PadControl.Action4);
        GameLoop.StepFor(0.3);
        Assert.Equal(1, clicks);

        Windows.ChangeTo(message, saveHistory: true, hideCurrentPanel: false);
        Assert.True(panel.Object.ActiveInTree);
        // The panel is still active in the tree, so its control could fire. The count must stay at
        // 1 until the message is closed.
        Tap(PadControl.Action4);
        GameLoop.StepFor(0.3);
        Focus.Set(message.Object.Find("message right"));
        Tap(PadControl.DPadUp);
        Assert.Equal((1, "message right"), (clicks, Focus.Current?.Name));

        // Closes the message and uses the control at once, which shows that the panel is within
        // reach again without a wait.
        Tap(PadControl.Action2);
        Tap(PadControl.Action4);
        GameLoop.StepFor(0.3);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void The_main_menu_names_who_is_signed_in_in_the_players_language()
    {
        // Reads the label at each call, so a change of language or account shows without opening
        // the menu again.
        string User() => FindShown("User").Object.GetAllInTree<Label>().Last().Text;
        Assert.Equal("Player", User());
        Texts.Choose(Texts.Find("pt")!);
        Assert.Equal(Strings.GetValue("MainPanel.bb_user"), User());
        Assert.NotEqual("Player", User());
        // The name contains a tag on purpose: it must appear as it was typed.
        StartOptions.Read(["-account", "<b>Ana"]);
        GamesService.Authenticate(silent: true, _ => Windows.mainPainel!.Object.Require<UIMainPanel>().UpdateTextButton());
        new SceneObject("Accounts").Add<SocialManager>();
        GameLoop.StepFor(0.1);
        Assert.Equal("<b>Ana", User());
    }

    /// <summary>
    /// Reports each time that its object is enabled, which lets a test notice a panel that is shown
    /// for just a moment.
    /// </summary>
    private sealed class Witness : Component
    {
        /// <summary>
        /// Must be set before the object is next enabled, because OnEnabled calls it without a
        /// check for null.
        /// </summary>
        public Action Shown = null!;

        protected override void OnEnabled() => Shown();
    }
}
