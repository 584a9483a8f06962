/*
 * Checks where and when messages appear during and around a match: how their plates fade, which
 * places they leave free, and which of them wait for the menu or end with the match. Further tests
 * cover the fading of plates on the display and the ways out of the results. Tests about places
 * usually switch the camera's control off, put tanks behind a point of the screen, step the game
 * loop and then read areas or opacities. The steps between an action and its assertion give a fade
 * or a delay time to finish, so their lengths matter.
 */
using Ironvale.Combat.Control;
using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class MessagesTests : MatchTest
{
    [Fact]
    public void The_plate_of_a_message_fades_and_its_text_stays_while_it_lies_over_the_players_tank()
    {
        StartMatch("FreeForAll");
        WindowsManager.Toast("somebody destroyed somebody", 60);
        GameLoop.StepFor(3);
        var plate = Windows.m_NotificationPanel!.Object.GetAllInTree<FadesOverTank>().Single().Object;
        Assert.Equal(1, plate.Require<Panel>().Fade);
        // The camera has to stand still, because Put chooses a place behind a point of the screen,
        // and a moving camera would shift the tank away from that point.
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        var home = Own.m_Instance.Position;
        Put(Own, plate.Require<UiRect>().ScreenArea.Centre);
        GameLoop.StepFor(0.3);
        Assert.InRange(plate.Require<Panel>().Fade, 0, 0.3f);
        // Only the panel behind the text may fade. The group's alpha would dim the label too, so
        // both the group and the label have to stay at 1.
        Assert.Equal((1, 1), (plate.Require<UiGroup>().Alpha, plate.GetAllInTree<Label>().Single().Fade));
        Own.m_Instance.Position = home;
        GameLoop.StepFor(0.7);
        Assert.Equal(1, plate.Require<Panel>().Fade);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_score_and_the_button_for_equipment_fade_only_for_a_mouse_that_points_at_an_enemy_behind(bool isScore)
    {
        StartMatch("TeamDeathmatch");
        var hud = HUDPanel.Instance!;
        // The equipment's plate is the parent of the weapon's image, so the component that fades
        // is looked up there and not on the image.
        var plate = isScore ? hud.m_PanelScore : hud.m_im_SecondaryWeapon.Object.Parent!.Require<UiRect>();
        var fading = plate.Object.Require<FadesOverTank>();
        var camera = Scenes.Find("/CameraRig")!;
        camera.Require<CameraControl>().Enabled = false;
        // In the middle of the map there is ground behind all plates.
        camera.Position -= Own.m_Instance.Position with { Y = 0 };
        // Gathers the tanks at one point, (640, 288) in a window of 1280 by 720, so that none of
        // them is behind the tested plate by chance. Kinematic bodies are not pushed apart there
        // by the physics.
        foreach (var tank in GameManager.s_Tanks)
        {
            tank.m_Instance.Require<Body>().IsKinematic = true;
            Put(tank, new Vector2(0.5f, 0.4f) * new Vector2(Window.Width, Window.Height));
        }
        var enemy = Bots.First(static bot => GameManager.AreOpponents(Own.m_Instance, bot.m_Instance));
        // A teammate comes first: the mouse points at the plate and a tank is behind it, yet the
        // opacity has to be 1. That shows that the fading below depends on the enemy and not on
        // the mouse or on just any tank.
        Put(Bots.First(static bot => !GameManager.AreOpponents(Own.m_Instance, bot.m_Instance)), plate.ScreenArea.Centre);
        InputFeed.MoveMouse(plate.ScreenArea.Centre);
        GameLoop.StepFor(1);
        Assert.Equal(1, fading.Opacity);
        Put(enemy, plate.ScreenArea.Centre);
        GameLoop.StepFor(0.3);
        Assert.InRange(fading.Opacity, 0, 0.3f);
        // The enemy stays behind the plate and only the mouse leaves, so the plate has to return
        // to its usual opacity in spite of the enemy.
        InputFeed.MoveMouse(default);
        GameLoop.StepFor(1);
        // With the mouse elsewhere the plate of the score rests at 0.25, and that of the equipment
        // at 1.
        var usual = isScore ? 0.25f : 1;
        Assert.Equal(usual, fading.Opacity);
        // A kill elsewhere shows its points there.
        Kill(Bots.Last(bot => bot != enemy && GameManager.AreOpponents(Own.m_Instance, bot.m_Instance)), Own);
        // Looks 20 times within one second, because a short flash of the plate would be over
        // before a single check at the end.
        for (var step = 0; step < 20; step++)
        {
            GameLoop.StepFor(0.05);
            Assert.Equal(usual, fading.Opacity);
        }
    }

    /// <summary>No mouse can point at the enemy there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_players_own_values_fade_over_an_enemy_only_on_a_touch_screen(bool isTouched)
    {
        StartMatch("FreeForAll");
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        var plate = HUDPanel.Instance!.m_tx_Score.Object.GetInAncestors<FadesOverTank>()!;
        TouchControl.AreEnabled = isTouched;
        Put(Bots.First(), plate.Object.Require<UiRect>().ScreenArea.Centre);
        GameLoop.StepFor(0.3);
        // Works in both directions: with touch control the opacity has to be below 0.3, and
        // without it the same enemy must leave the plate at 0.3 or more.
        Assert.Equal(isTouched, plate.Opacity < 0.3f);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void Messages_stay_at_one_place_at_the_left_side_whatever_is_behind_them(int width, int height)
    {
        Window.Resize(width, height);
        StartMatch("FreeForAll");
        Detectors.Radar.Make(null);
        GameLoop.StepFor(1);
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        // Moves the tanks away together, so that the first area is measured without a tank behind
        // the message.
        foreach (var tank in GameManager.s_Tanks)
        {
            tank.m_Instance.Require<Body>().IsKinematic = true;
            tank.m_Instance.Position += new Vector3(200, 0, 0);
        }
        WindowsManager.TellNews("The fight is the other way.", 60);
        GameLoop.StepFor(1.5);
        // In a window of 1280 by 720 the plate has to begin within the left 384 pixels, end by
        // 640, and have a MaxY of at most 288.
        var area = Plate().Require<UiRect>().ScreenArea;
        Assert.InRange(area.X, 0, 0.3f * width);
        Assert.InRange(area.MaxX, area.X, 0.5f * width);
        Assert.InRange(area.MaxY, area.Y, 0.4f * height);
        Assert.DoesNotContain(Scenes.FindAll<TakesPlace>(), plate => plate.Object.Require<UiRect>().ScreenArea.Overlaps(area));
        // The message lasts 60 s and is on the screen before either tank comes behind it, so it
        // has to keep its exact place. A message that appears when an enemy is already there goes
        // elsewhere, as the next test checks.
        foreach (var tank in (TankManager[])[Bots.First(), Own])
        {
            Put(tank, area.Centre);
            GameLoop.StepFor(1.5);
            Assert.Equal(area, Plate().Require<UiRect>().ScreenArea);
        }

        static SceneObject Plate() => Windows.m_NotificationPanel!.Object.GetAllInTree<FadesOverTank>().Single().Object;
    }

    [Fact]
    public void A_message_that_would_cover_an_enemy_appears_above_its_usual_place()
    {
        StartMatch("FreeForAll");
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        foreach (var tank in GameManager.s_Tanks)
        {
            tank.m_Instance.Require<Body>().IsKinematic = true;
            tank.m_Instance.Position += new Vector3(200, 0, 0);
        }
        // Messages from the start of the match have to be gone, because Show expects a single
        // plate and the place of a lone message.
        StepUntil(static () => !ShownMessages().Any());
        var usual = Show();
        StepUntil(static () => !ShownMessages().Any());
        var enemy = Bots.First();
        Put(enemy, usual.Centre);
        // The last message fades out.
        GameLoop.StepFor(2);
        Assert.False(SeenUnits.IsHullIn(Show(), except: null));

        // Reads the area after 1.5 s, while the message of 2 s is still shown. Single throws if an
        // older plate is still there, so callers first let the earlier messages go.
        static Rect Show()
        {
            WindowsManager.TellNews("Something stops your shots.", 2);
            GameLoop.StepFor(1.5);
            return Windows.m_NotificationPanel!.Object.GetAllInTree<FadesOverTank>().Single().Object.Require<UiRect>().ScreenArea;
        }
    }

    [Fact]
    public void Messages_leave_room_for_the_large_line_when_that_gives_way_to_the_players_tank()
    {
        StartMatch("FreeForAll");
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        var display = HUDPanel.Instance!;
        display.m_MessageText.Text = "Are you still there? You leave the match in 9 s.";
        GameLoop.StepFor(0.1);
        // Puts the player's tank right behind the large line, which makes the line give way to it.
        Put(Own, TakenBy(OverBattle.Announcement)!.Value.Centre);
        WindowsManager.TellNews("somebody destroyed somebody", 60);
        WindowsManager.TellNews("somebody else too", 60);
        GameLoop.StepFor(3);
        var messages = Windows.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>();
        // Without this count the next assertion would also pass if no message were shown at all.
        // It asks for the line's area anew for each row, so it compares with the place to which
        // the line has moved.
        Assert.Equal(2, messages.Count);
        Assert.DoesNotContain(
            messages, row => row.Object.Require<UiRect>().ScreenArea.Overlaps(TakenBy(OverBattle.Announcement)!.Value));
    }

    /// <summary>Some messages appear at the moment of the kill, and others were there before.</summary>
    [Fact]
    public void Messages_leave_the_points_for_a_kill_to_be_read()
    {
        StartMatch("FreeForAll");
        Scenes.Find("/CameraRig")!.Require<CameraControl>().Enabled = false;
        foreach (var tank in GameManager.s_Tanks)
            tank.m_Instance.Require<Body>().IsKinematic = true;
        // The array fixes both victims before the first kill. The message about the first lasts 20
        // s and is therefore still there when the points for the second appear.
        foreach (var victim in Bots.Take(2).ToArray())
        {
            Put(victim, new Vector2(0.25f, 0.3f) * new Vector2(Window.Width, Window.Height));
            Kill(victim, Own);
            WindowsManager.TellNews($"{GameManager.s_Tanks.IndexOf(victim)} is destroyed", 20);
            // The points appear, and leave the messages at the same place.
            GameLoop.StepFor(0.25);
            // Steps frame by frame, because an overlap during only a few frames would disturb the
            // reader too.
            for (var frame = 0; frame < 45; frame++)
            {
                GameLoop.Step();
                var points = Scenes.FindAll<FloatingSign>().Where(static sign => sign.m_Note is not null);
                var messages = Windows.m_NotificationPanel!.Object.GetAllInTree<FadesOverTank>();
                Assert.DoesNotContain(points, sign => messages.Any(plate => plate.Object.Require<UiRect>().ScreenArea
                    .Overlaps(sign.m_Group.Object.Require<UiRect>().ScreenArea)));
            }
            GameLoop.StepFor(2);
        }
    }

    [Fact]
    public void Messages_from_before_a_match_do_not_disturb_it_and_wait_until_after_it_if_nobody_has_read_them()
    {
        // The first message has three seconds in the menu and counts as read. The second has none
        // before the match starts, so it alone has to come back afterwards.
        WindowsManager.Toast("one that was read", 30);
        GameLoop.StepFor(3);
        WindowsManager.Toast("one that nobody could read", 30);
        StartMatch("FreeForAll");
        for (var second = 0; second < 10; second++)
        {
            Assert.Empty(ShownMessages());
            GameLoop.StepFor(1);
        }
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.3);
        Click("Leave");
        StepUntil(static () => Windows.currentPanel == Windows.mainPainel);
        GameLoop.StepFor(2);
        Assert.Equal("one that nobody could read", Assert.Single(ShownMessages()));
    }

    [Fact]
    public void Messages_about_a_match_end_with_it_and_others_stay()
    {
        StartMatch("FreeForAll");
        WindowsManager.TellNews("somebody destroyed somebody", 20);
        WindowsManager.TellNews("somebody else too", 20);
        // A text from Toast outlives the match, while texts from TellNews belong to it and must
        // not reach the menu.
        WindowsManager.Toast("well done", 20);
        GameLoop.StepFor(0.5);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.3);
        Click("Leave");
        var seen = new HashSet<string>();
        // Collects the texts at each check in the menu, so that a message about the match is
        // noticed even if it vanishes before "well done" appears.
        StepUntil(() =>
        {
            if (Windows.currentPanel == Windows.mainPainel)
                seen.UnionWith(ShownMessages());
            return seen.Contains("well done");
        });
        GameLoop.StepFor(2);
        Assert.DoesNotContain(seen, static text => text.StartsWith("somebody", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void From_the_results_of_a_battle_against_bots_one_press_leads_into_the_next(bool byKey)
    {
        StartMatch("FreeForAll");
        // The second battle is the one that the results led to, so it has to lead onwards just as
        // the first did. Its limit of kills is set anew, since it has a GameManager of its own.
        for (var battle = 0; battle < 2; battle++)
        {
            var match = GameManager.Instance!;
            ((FreeForAll)match.rulesProcessor!).killLimit = 1;
            Kill(Bots.First(), Own);
            StepUntil(static () => HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
            // The results ignore a press that comes too early; after 1.1 s they take it.
            GameLoop.StepFor(1.1);
            if (byKey)
                InputFeed.Tap(Key.Enter);
            else
                Click("Again");
            // The condition also asserts on each check that the main menu does not appear between
            // the two battles. Comparing with the old match keeps that one from being taken for
            // the next.
            StepUntil(() =>
            {
                Assert.NotEqual(Windows.mainPainel, Windows.currentPanel);
                return GameManager.Instance is { state: GameState.Playing } next && next != match;
            }, 30);
        }
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Key.None stands for a click on the named button; with another key the button's name is not
    /// used.
    /// </summary>
    [Theory]
    [InlineData("Menu", Key.None, "Main")]
    [InlineData("Garage", Key.None, "Garage")]
    [InlineData("Garage", Key.G, "Garage")]
    public void The_results_of_a_battle_against_bots_lead_to_the_menu_and_the_garage(string button, Key key, string panel)
    {
        ((FreeForAll)StartMatch("FreeForAll").rulesProcessor!).killLimit = 1;
        Kill(Bots.First(), Own);
        StepUntil(static () => HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
        // These clicks are still meant for an enemy.
        for (var shot = 0; shot < 5; shot++)
        {
            Click("Menu");
            GameLoop.StepFor(0.4);
        }
        // The last click was 0.4 s ago, so this makes 1.1 s without one. The clicks at 1.2 s and
        // 1.6 s were still ignored, though 1.1 s is enough in the test above: the wait counts from
        // the last click, not from the appearance of the results.
        GameLoop.StepFor(0.7);
        Assert.True(HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
        if (key == Key.None)
            Click(button);
        else
            InputFeed.Tap(key);
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene && Windows.currentPanel!.Object.Name == panel, 10);
        // The one kill is worth 400 points, and they have to be in the player's data once the
        // match is left.
        Assert.Equal(400u, PlayerDataManager.Instance!.Score);
    }

    [Fact]
    public void Messages_wait_until_the_results_of_a_match_have_been_read()
    {
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        Kill(Bots.First(), Own);
        // Sent after the deciding kill, so it has to be held back while the results are shown and
        // then appear within 5 s of the lobby's scene.
        WindowsManager.Toast("well done", 8);
        StepUntil(static () => HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
        GameLoop.StepFor(1);
        Assert.Empty(ShownMessages());
        GameLoop.StepFor(1);
        Click("Menu");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        StepUntil(static () => ShownMessages().Contains("well done"), 5);
    }

    private static IEnumerable<string> ShownMessages() => Windows.m_NotificationPanel!.Object
        .GetAllInTree<InGameNotification>()
        .Select(static row => row.GetNotificationText());
}
