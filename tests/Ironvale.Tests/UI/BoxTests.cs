/*
 * Checks how modal boxes such as messages, questions, the countdown and the waiting boxes keep
 * input from the panel below them, and which callbacks run when they close. The constructor opens
 * a panel with two buttons as the ground for the tests. Answers append words to one string, so its
 * text shows which callbacks ran and in what order. Taps and clicks drive the boxes, and the tests
 * step the game loop where the focus needs time to settle.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Tests.UI;

public class BoxTests : ScreenTest
{
    /// <summary>
    /// Starts empty for each test, since xUnit makes a new instance of the class for every one.
    /// </summary>
    private string told = "";

    /// <summary>
    /// The history is saved so that a step back has somewhere to lead, which is Main.
    /// </summary>
    public BoxTests() => Windows.ChangeTo(AddPanel("panel"), saveHistory: true);

    [Fact]
    public void A_step_back_closes_the_most_important_box_first_and_the_panel_last()
    {
        // With both boxes open, Escape must reach the message alone: its cancel callback runs, its
        // button callback doesn't, and the countdown becomes the active box.
        Windows.ShowCount(5, "", autoClose: false);
        Windows.ShowMessage("text", "button", () => told += "click ", () => told += "cancel ");
        Tap(Key.Escape);
        Assert.Equal(("cancel ", "Countdown", "panel"), (told, Windows.GetModalActive()?.Name, CurrentPanel));
        // Escape in the countdown also leaves the panel below it, which is the lobby in the game.
        Tap(Key.Escape);
        Assert.Equal((null, "Main"), (Windows.GetModalActive(), CurrentPanel));
    }

    [Fact]
    public void A_question_runs_the_chosen_answer_and_closes()
    {
        Windows.ShowGenericQuestion("Leave?", "Yes", () => told += "yes ", "No", () => told += "no ");
        // Buttons go by the names of their objects, not by their labels: Second is the one that
        // says No.
        Click("Second");
        Assert.Equal(("no ", false), (told, Windows.AnyModalActive()));
        // An empty label without a callback leaves out the second button, while the third keeps
        // its name.
        Windows.ShowGenericQuestion("title", "Leave?", "Yes", () => told += "yes ", "", null, "Later", () => told += "later ");
        Assert.Throws<InvalidOperationException>(() => FindShown("Second"));
        Click("Third");
        Assert.Equal("no later ", told);
    }

    [Fact]
    public void A_box_that_its_own_answer_opens_again_stays_open()
    {
        // The answer opens a message while the question is still handling the click. A box that
        // closed itself afterwards without a check would take the new message with it.
        Windows.ShowGenericQuestion(
            "No internet. Go on?", "Yes", () => Windows.DisplayErroMessage("It failed."), "No", null);
        Click("First");
        Assert.Equal("It failed.", Windows.m_infoPanel!.infoText.Text);
        Assert.True(Windows.AnyModalActive());
        Click("First");
        Assert.False(Windows.AnyModalActive());
    }

    [Fact]
    public void A_refusal_of_another_machine_is_shown_without_its_markup()
    {
        // Angle brackets turn into similar quotation marks, the line break into a space, and a
        // space splits each @#, so neither a size nor a text key takes effect.
        Windows.DisplayErroMessage("<size=900>No\nroom [@#null(Global.Yes)@#]");
        Assert.Equal("‹size=900›No room [@ #null(Global.Yes)@ #]", Windows.m_infoPanel!.infoText.Text);
    }

    [Fact]
    public void A_cancelled_connection_calls_all_waiting_listeners()
    {
        foreach (var cancel in (Action[])[() => Click("First"), () => Tap(Key.Escape)])
        {
            Windows.DisplayIsConnecting(() => told += "a", null, () => told += "b");
            cancel();
        }
        // Each way to cancel calls both listeners once, in the order of the arguments. A listener
        // left over from the first round would add a letter in the second.
        Assert.Equal("abab", told);
    }

    [Fact]
    public void The_player_cannot_go_back_while_a_box_makes_the_player_wait()
    {
        foreach (var (show, close) in ((Action, Action)[])
        [
            (Windows.ShowWait, Windows.CloseWait),
            (() => Windows.ShowBlockMessage("Making a room"), Windows.CloseBlockMessage),
        ])
        {
            show();
            Tap(Key.Escape);
            Click("panel left");
            Assert.Equal(("panel", true), (CurrentPanel, Windows.IsBlockPanel()));
            close();
            Assert.False(Windows.IsBlockPanel());
        }
        // The same key works again once both boxes are closed.
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);
    }

    [Fact]
    public void A_pad_still_reaches_the_panels_buttons_after_two_boxes()
    {
        InputFeed.Attach(Pad);
        Tap(PadControl.DPadLeft);
        Focus.Set(Windows.currentPanel!.Object.Find("panel left"));
        Windows.ShowWait();
        Windows.ShowMessage("first");
        Windows.ShowMessage("second");
        // The waiting box closes beneath the messages, which must not pull the focus away from
        // them.
        Windows.CloseWait();
        GameLoop.StepFor(0.3);
        Assert.Equal("First", Focus.Current?.Name);
        Tap(PadControl.DPadLeft);
        Assert.Equal("First", Focus.Current?.Name);
        // One press is enough to leave, and the focus returns to the button that had it before the
        // boxes.
        Tap(PadControl.Action1);
        Assert.Equal("panel left", Focus.Current?.Name);
        Tap(PadControl.DPadRight);
        Assert.Equal("panel right", Focus.Current?.Name);
    }

    [Fact]
    public void Enter_answers_a_box_however_soon_it_follows_the_last_one()
    {
        InputFeed.Attach(Pad);
        Tap(PadControl.DPadLeft);
        Click("panel left");
        Windows.ShowMessage("first");
        Tap(Key.Escape);
        // Opens with no extra time after the Escape, so the focus may still be on its way back to
        // the panel.
        Windows.ShowMessage("second");
        GameLoop.StepFor(0.3);
        Tap(Key.Enter);
        Assert.False(Windows.AnyModalActive());
    }

    [Fact]
    public void The_focus_stays_on_a_box_though_a_button_appears_below_it()
    {
        var late = Windows.currentPanel!.Object.Find("panel right")!;
        // Hidden while the box opens, so a box that shuts out only the buttons it finds at that
        // moment would miss this one.
        late.Active = false;
        Windows.ShowMessage("text");
        late.Active = true;
        Tap(Key.Up);
        GameLoop.StepFor(0.3);
        foreach (var key in (Key[])[Key.Up, Key.Right, Key.Down, Key.Left])
        {
            Tap(key);
            Assert.Equal("First", Focus.Current?.Name);
        }
    }

    [Fact]
    public void A_box_stays_above_a_panel_that_opens_after_it()
    {
        var next = AddPanel("next");
        var clicks = 0;
        next.Object.Find("next left")!.Require<Button>().Clicked.Add(() => clicks++);
        Windows.ShowWait();
        Windows.ChangeTo(next, saveHistory: true);
        Click("next left");
        Assert.Equal(0, clicks);
        Windows.CloseWait();
        GameLoop.StepFor(0.5);
        Click("next left");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_countdown_hides_by_itself_at_zero_if_asked()
    {
        Windows.ShowCount(1, "Free for all", autoClose: true);
        Assert.Equal(("1", "Countdown"), (Windows.m_countdownPanel!.UITime.Text, Windows.GetModalActive()?.Name));
        Assert.Contains("Free for all", Windows.m_countdownPanel.UIText.Text);
        // No time passes between the calls, so it is the zero itself that closes the box.
        Windows.ShowCount(0, "Free for all", autoClose: true);
        Assert.Equal((null, "panel"), (Windows.GetModalActive(), CurrentPanel));
    }
}
