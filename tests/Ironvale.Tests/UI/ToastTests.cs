/*
 * Checks when, where and in which order short messages appear on the notification panel. Toast,
 * Answer and TellEnd hand over a text, the game loop lets time pass, and Shown reads back the
 * texts that are visible. During a match messages stack up, in menus they take turns, and several
 * panels and dialogs hold them back until they close. Further tests compare the area of a message
 * with the buttons and cards that it must leave free. A check right after a call, without a step
 * between, tests what the call does at once.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Tests.UI;

public class ToastTests : ScreenTest
{
    /// <summary>
    /// The rows are read afresh on each access, so the result is valid for the current frame and
    /// has to be read again after a step.
    /// </summary>
    private List<string> Shown =>
        [.. Windows.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>().Select(static row => row
            .GetNotificationText())];

    [Fact]
    public void Messages_in_a_match_stand_above_each_other()
    {
        // This switches to the way messages are shown in a match, where several are visible
        // together. They still enter one by one: after one step there is just the first.
        Windows.PutToastsAside(aside: true);
        for (var i = 1; i <= 4; i++)
            WindowsManager.Toast($"message {i}", 4);
        GameLoop.Step();
        Assert.Equal(["message 1"], Shown);
        for (var i = 0; i < 180; i++)
        {
            GameLoop.Step();
            var rows = Windows.m_NotificationPanel!.Object
                .GetAllInTree<InGameNotification>()
                .Select(static row => row.Object.Require<UiRect>().ScreenArea)
                .ToList();
            // Neighbouring rows are compared in each frame, since they could overlap while they
            // move. Y grows upwards, so the lower edge of the earlier row must be at or above the
            // upper edge of the next, with one pixel of tolerance.
            Assert.All(rows.Zip(rows.Skip(1)), pair => Assert.True(pair.First.Y >= pair.Second.MaxY - 1, $"frame {i}: {pair}"));
        }
        Assert.Equal(["message 1", "message 2", "message 3", "message 4"], Shown);
    }

    [Fact]
    public void Messages_appear_in_the_middle_of_the_menu_again_after_a_match()
    {
        var before = PlaceOf("before");
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        GameLoop.StepFor(1);
        Assert.NotEqual(before, PlaceOf("during"));
        Windows.ExitGameScene(null);
        GameLoop.StepFor(1);
        Assert.Equal(before, PlaceOf("after."));

        // Returns the left edge of a message. The three texts have six characters each, so that
        // their length does not account for a different place.
        float PlaceOf(string message)
        {
            WindowsManager.Toast(message, 1);
            GameLoop.StepFor(0.5);
            var place = Windows.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>().Single()
                .Object.Require<UiRect>().ScreenArea.X;
            // The message has to be gone before the next call, because Single fails when two rows
            // are visible.
            GameLoop.StepFor(3);
            return place;
        }
    }

    [Fact]
    public void A_message_is_not_repeated_while_it_can_be_read()
    {
        for (var i = 0; i < 2; i++)
            WindowsManager.Toast("again", 2);
        WindowsManager.Toast("again", 2, ignoreRepeat: true);
        GameLoop.StepFor(4);
        Assert.Equal(["again"], Shown);
        GameLoop.StepFor(3);
        Assert.Empty(Shown);
        // An empty panel is not enough: no copy may be left waiting in the queue either.
        Assert.False(WindowsManager.ExistToast("again"));
    }

    [Fact]
    public void Messages_wait_while_the_game_is_paused()
    {
        WindowsManager.Toast("wait", 1);
        GameLoop.StepFor(0.5);
        Clock.TimeScale = 0;
        // With the time scale at zero, these five seconds must not use up the single second of the
        // message. It ends after the clock runs again.
        GameLoop.StepFor(5);
        Assert.Equal(["wait"], Shown);
        Clock.TimeScale = 1;
        GameLoop.StepFor(2);
        Assert.Empty(Shown);
    }

    [Fact]
    public void Messages_wait_until_a_promotion_has_been_celebrated()
    {
        Windows.ChangeToLevelUpPanel(2, 300, 0, null);
        // The message arrives while the promotion is on show. It has to be kept, not dropped, and
        // appear once the main panel is back.
        WindowsManager.Toast("by the way", 4);
        GameLoop.StepFor(3);
        Assert.Empty(Shown);
        Windows.BackToMainPanel();
        GameLoop.StepFor(0.5);
        Assert.Equal(["by the way"], Shown);
    }

    [Fact]
    public void The_reason_why_a_match_ended_comes_first_and_not_in_the_next_game()
    {
        WindowsManager.Toast("by the way", 4);
        GameLoop.StepFor(1);
        Windows.ChangeToLevelUpPanel(2, 300, 0, null);
        // The promotion panel holds back the ordinary message, but not the reason for the end,
        // which appears although that panel is still open.
        WindowsManager.TellEnd("the host is gone");
        GameLoop.StepFor(7);
        Assert.Equal(["the host is gone"], Shown);
        GameLoop.StepFor(3);
        Assert.Empty(Shown);
        Windows.ShowMessage("read this first");
        WindowsManager.TellEnd("the host is gone again");
        // The open dialog has kept the second reason from being shown. Forgetting it here means
        // that closing the dialog brings back the interrupted message and not an outdated reason.
        Windows.ForgetEnd();
        Windows.CloseMessage(pressBack: false);
        Windows.BackToMainPanel();
        GameLoop.StepFor(1);
        Assert.Equal(["by the way"], Shown);
    }

    [Fact]
    public void An_answer_to_the_player_comes_before_other_messages_and_never_later()
    {
        WindowsManager.Toast("well done", 20);
        WindowsManager.Toast("by the way", 4);
        GameLoop.StepFor(3);
        WindowsManager.Answer("at once", 3);
        // The first message would run for 20 seconds, but the answer must have taken its place
        // within 0.7.
        GameLoop.StepFor(0.7);
        Assert.Equal(["at once"], Shown);
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        GameLoop.StepFor(2);
        Assert.Empty(Shown);
        Windows.ExitGameScene(null);
        GameLoop.StepFor(1);
        // The start of the match cut the answer short, and it must not return afterwards. The
        // message that was still waiting does appear, and nothing follows it.
        Assert.Equal(["by the way"], Shown);
        GameLoop.StepFor(5);
        Assert.Empty(Shown);
    }

    [Fact]
    public void Messages_wait_until_the_player_has_left_the_crates()
    {
        // The crates hold messages back just as a promotion does, until the player is back at the
        // main panel.
        Windows.ChangeToDailyReward(0, showVideoReward: false);
        WindowsManager.Toast("by the way", 4);
        GameLoop.StepFor(3);
        Assert.Empty(Shown);
        Windows.BackToMainPanel();
        GameLoop.StepFor(0.5);
        Assert.Equal(["by the way"], Shown);
    }

    [Fact]
    public void Messages_wait_while_a_box_or_dialog_is_open()
    {
        // Eight seconds are long enough for the message to be interrupted twice, first by a dialog
        // and then by a panel, and to come back both times.
        WindowsManager.Toast("by the way", 8);
        GameLoop.StepFor(1);
        Windows.ShowMessage("read this first");
        GameLoop.StepFor(1);
        Assert.Empty(Shown);
        Windows.CloseMessage(pressBack: false);
        GameLoop.StepFor(1);
        Assert.Equal(["by the way"], Shown);
        Windows.ChangeToNextLevelPanel();
        GameLoop.StepFor(1);
        Assert.Empty(Shown);
        Windows.BackToMainPanel();
        GameLoop.StepFor(1);
        Assert.Equal(["by the way"], Shown);
    }

    [Fact]
    public void The_news_can_say_by_a_message_why_a_page_does_not_open()
    {
        // The news page is an exception among the panels: a message shows while it is open,
        // because it may explain a failure on that very page.
        Windows.ShowRSS();
        WindowsManager.Toast("no connection", 4);
        GameLoop.StepFor(1);
        Assert.Equal(["no connection"], Shown);
    }

    [Fact]
    public void Messages_leave_the_tip_of_the_loading_screen_free()
    {
        WindowsManager.Toast("by the way", 8);
        GameLoop.StepFor(1);
        Assert.Equal(["by the way"], Shown);
        // The call itself has to hide the message, as no step runs before the check.
        Windows.ShowSplashInProgress();
        // The picture stands still from here on while the match is built, so a message that shows now would stay over the tip.
        Assert.Empty(Shown);
        GameLoop.StepFor(3);
        Assert.Empty(Shown);
        Windows.ExitGameScene(null);
        GameLoop.StepFor(0.5);
        Assert.Equal(["by the way"], Shown);
    }

    [Fact]
    public void Messages_cover_neither_the_main_menu_s_buttons_nor_a_panel_s_card_nor_the_garage_s_items()
    {
        WindowsManager.Toast("Graphics quality was lowered to keep the game fluid.", 8);
        GameLoop.StepFor(1);
        Assert.False(Message().Overlaps(FindShown("Training").ScreenArea));
        Windows.ChangeTo(Windows.m_PlaySinglePanel, saveHistory: true);
        GameLoop.StepFor(1);
        // The message is compared with the card in the panel's body and not with the whole panel,
        // which it may well cover in part.
        Assert.False(Message().Overlaps(Windows.currentPanel!.Object.Find("Body/Card")!.Require<UiRect>().ScreenArea));
        Windows.BackToMainPanel();
        Click("Garage");
        GameLoop.StepFor(1);
        Assert.All(Windows.currentPanel!.Object.GetAllInTree<UICelUpgInventory>(), cell =>
            Assert.False(Message().Overlaps(cell.Object.Require<UiRect>().ScreenArea)));
        Assert.False(Message().Overlaps(FindShown("AboutItem").ScreenArea));
        // The row must be gone before the next message, because Message expects exactly one.
        Windows.ClearToasts();
        GameLoop.StepFor(1);
        Windows.DisplayMessageAchievement("Achievement unlocked\nReach the second rank", Texture.White, isPartial: false);
        GameLoop.StepFor(4);
        // Two lines and a picture make this message taller, and its upper edge must still lie
        // within the window's height of 720.
        Assert.InRange(Message().MaxY, 0, 720);
        Windows.ClearToasts();
        GameLoop.StepFor(1);
        // The next message uses the same row, but has no picture.
        WindowsManager.Toast("Saved", 4);
        GameLoop.StepFor(1);
        Assert.Null(Windows.m_NotificationPanel!.Object.GetInTree<bbIcon>()?.texture);

        // Measures the plate, which is the visible background of the message, and not the row
        // around it. It is evaluated anew on each call, since the message moves between panels.
        Rect Message() => Windows.m_NotificationPanel!.Object
            .GetAllInTree<InGameNotification>()
            .Single()
            .Object.Find("Plate")!.Require<UiRect>().ScreenArea;
    }

    [Fact]
    public void Messages_cover_no_button_of_a_menu_with_many_buttons()
    {
        foreach (var panel in (UiRect[])
        [
            Windows.m_PlayNetworkPanel!, Windows.m_PlayNetworkNewRoomPanel!, Windows.m_PlayNetworkLobbyPlayerPanel!,
        ])
        {
            Windows.ChangeTo(panel, saveHistory: true);
            WindowsManager.Toast(Strings.DecresseLevelMsg, 4);
            GameLoop.StepFor(1.5);
            var message = Windows.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>().Single()
                .Object.Find("Plate")!.Require<UiRect>().ScreenArea;
            Assert.All(panel.Object.GetAllInTree<Button>(), button =>
                Assert.False(message.Overlaps(button.Rect.ScreenArea), $"{panel.Object.Name}: {button}"));
            // Without this, the message would still be there on the next panel and Single would
            // find two rows.
            Windows.ClearToasts();
            GameLoop.StepFor(0.5);
        }
    }

    [Fact]
    public void Messages_in_menus_come_one_after_another_even_if_a_dialog_interrupts_them()
    {
        string[] messages = ["first", "second", "third"];
        foreach (var message in messages)
            WindowsManager.Toast(message, 4);
        GameLoop.StepFor(1);
        // The dialog opens while the first message is on show, so that one has to return before
        // the second gets its turn.
        Windows.ShowMessage("read this first");
        GameLoop.StepFor(1);
        Windows.CloseMessage(pressBack: false);
        var seen = new List<string>();
        for (var second = 0; second < 20; second++)
        {
            GameLoop.StepFor(1);
            Assert.True(Shown.Count <= 1);
            // Adds just the texts that have not been seen yet. A message visible in several
            // samples is thus noted once, and the list keeps the order of first appearance.
            seen.AddRange(Shown.Except(seen));
        }
        Assert.Equal(messages, seen);
    }

    [Fact]
    public void A_lost_gamepad_is_named_with_its_player()
    {
        // The listener has to be registered before the event is posted, or nobody would turn the
        // event into a message.
        WindowsManager.InitListener();
        TimeEventManager.PostNotification("EVT.PLAYER_JOYSTICK_LOST", new PlayerJoystickLost("Old Pad", 2));
        GameLoop.Step();
        Assert.Equal(["Player 2's gamepad (Old Pad) was disconnected."], Shown);
    }
}
