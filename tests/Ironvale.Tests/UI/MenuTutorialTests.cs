/*
 * Plays through the menu tutorial from the gift to the finder, and also leaves it, interrupts it
 * or does things in an unexpected order. The base class has skipped the training, and Walk then
 * clicks through up to four steps: one leads to OpenGarage, two to Welcome, three to Vehicle and
 * four to SelectMine. From there the tests send clicks, keys or pad controls, let GameLoop run,
 * and compare the step shown, the current panel and the player's data. The waits matter, because
 * several tests are about input that comes too soon after a change.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

/// <summary>Tests the menu tutorial, with the detours that a player may take.</summary>
public class MenuTutorialTests : MenuTutorialTest
{
    [Fact]
    public void Short_messages_wait_for_the_end_of_the_first_steps_and_then_name_the_first_tank()
    {
        // The message would last 4 seconds, yet it doesn't appear in 10, because the tutorial
        // holds it back. After Leave it gets its full time, and the text about the tank follows
        // when it is gone.
        WindowsManager.Toast("well done", 4);
        GameLoop.StepFor(10);
        Assert.Empty(Messages());
        Tutorial.Leave();
        GameLoop.StepFor(0.5);
        Assert.Equal(["well done"], Messages());
        GameLoop.StepFor(5);
        Assert.Equal(["Your first tank is the Badger. You also have coins for the garage."], Messages());

        // Looks up the rows anew at each call, so each check sees the messages of that moment.
        IEnumerable<string> Messages() => Windows.m_NotificationPanel!.Object
            .GetAllInTree<InGameNotification>()
            .Select(static row => row.GetNotificationText());
    }

    public enum Device { Mouse, Keys, Pad }

    /// <summary>
    /// Follows the coins to see that nothing is paid twice: 1500 after the gift, 600 after the
    /// vehicle for 900, and 200 after the mine for 400.
    /// </summary>
    [Theory]
    [InlineData(Device.Mouse)]
    [InlineData(Device.Keys)]
    [InlineData(Device.Pad)]
    public void Each_step_can_be_done_with_one_device_alone(Device device)
    {
        if (device == Device.Pad)
            InputFeed.Attach(Pad);
        Do("Gift", "Collect");
        Assert.Equal(1500, Player.Currency);
        Do("OpenGarage", "Garage");
        Assert.Equal("Garage", CurrentPanel);
        Do("Welcome", "Continue");
        Do("Vehicle", "Select");
        Assert.Equal(("armorcar", 600), (Player.SelectedTank, Player.Currency));
        Choose("SelectMine", "INC_Mine", Direction.Right, 2);
        Assert.Equal("Upgrades", CurrentPanel);
        Choose("BuyMine", "INC_Mine", default, 0, "Buy");
        Assert.Equal(("Garage", 200), (CurrentPanel, Player.Currency));
        // No button is named here, so the mouse clicks the item twice, first to choose and then to
        // use it. Keys and pad move right once and submit.
        Choose("Finder", "INC_SeekEnemy", Direction.Right, 1);
        Assert.True(Player.SlotsInUse(GameConsts.k_INC_SeekEnemy));
        Do("Finder", "Continue");
        Assert.False(Player.ShowInitialTutorial);
        // One more press after the end must buy nothing, so the panel, the coins and the number of
        // transactions are compared afterwards.
        Press("First");
        Assert.Equal(("Garage", null), (CurrentPanel, Shown));
        Assert.Equal([200, 3], [Player.Currency, Player.GetPlayerData("")!.coinsTransactions.Count]);
        Assert.Empty(Complaints);

        void Do(string step, string button)
        {
            Assert.Equal(step, Shown);
            Press(button);
        }

        // Keys and pad ignore the name and use whatever has the focus. A wrong focus therefore
        // shows up in the next check of the step or the data.
        void Press(string button)
        {
            if (device == Device.Mouse)
                Click(button);
            else
                Submit();
            GameLoop.StepFor(1);
        }

        // Keys and pads move to the item and use it there; the mouse chooses it first.
        void Choose(string step, string item, Direction way, int times, string button = "")
        {
            Assert.Equal(step, Shown);
            // A button that the step shows works only once the item is chosen.
            Assert.All(Tutorial.m_tutorialManager.Shown!.instClone, copy =>
                Assert.Equal(times == 0, copy.Require<Button>().Interactable));
            if (device == Device.Mouse)
            {
                Click(item);
                Click(button.Length > 0 ? button : item);
            }
            else
            {
                for (var i = 0; i < times; i++)
                    Move(way);
                Submit();
            }
            GameLoop.StepFor(1);
        }

        void Submit()
        {
            if (device == Device.Pad)
                Tap(PadControl.Action1);
            else
                Tap(Key.Enter);
        }

        // Any direction but Left counts as right. The default direction in BuyMine is never sent,
        // because it comes with zero moves.
        void Move(Direction way)
        {
            if (device == Device.Pad)
                Tap(way == Direction.Left ? PadControl.DPadLeft : PadControl.DPadRight);
            else
                Tap(way == Direction.Left ? Key.Left : Key.Right);
        }
    }

    [Fact]
    public void A_card_with_a_text_stays_until_the_player_continues()
    {
        Walk(2);
        GameLoop.StepFor(30);
        Assert.Equal("Welcome", Shown);
        // A player in a hurry clicks twice.
        var button = FindShown("Continue").ScreenArea.Centre;
        // The place is remembered, so the second click, 0.15 seconds later, hits the same spot
        // even if the next card is already there. It must not buy the vehicle.
        Click(button);
        GameLoop.StepFor(0.15);
        Click(button);
        GameLoop.StepFor(1.5);
        Assert.Equal(("Vehicle", "armorcar"), (Shown, Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().lastVehicleId));
    }

    [Fact]
    public void Enter_alone_leads_through_the_first_steps()
    {
        for (var presses = 0; Player.ShowInitialTutorial; presses++)
        {
            // The limit turns a step that Enter can't finish into a failure that names the step,
            // instead of an endless loop.
            Assert.True(presses < 20, $"Nothing helps on {Shown}.");
            Tap(Key.Enter);
            GameLoop.StepFor(1);
        }
        Assert.True(Player.SlotsInUse(GameConsts.k_INC_Mine) && Player.SlotsInUse(GameConsts.k_INC_SeekEnemy));
    }

    /// <summary>A player may have a vehicle or a mine before the tutorial gets to it.</summary>
    [Theory]
    [InlineData(false, false, "Gift OpenGarage Welcome Vehicle SelectMine BuyMine Finder")]
    [InlineData(true, false, "Gift OpenGarage BuyMine Finder")]
    [InlineData(true, true, "Gift OpenGarage Finder")]
    public void Players_see_each_step_once_and_only_those_that_they_need(bool hasVehicle, bool hasMine, string steps)
    {
        // The vehicle and the mine are given while the gift is still shown, so the steps after it
        // have to be chosen from the new data. With a vehicle alone, the way goes from OpenGarage
        // straight to BuyMine.
        if (hasVehicle)
            Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        if (hasMine)
        {
            IItemUpgrade[] owned = [];
            var mine = UpgradeLibrary.nonConsumableList.FindByName(GameConsts.k_INC_Mine);
            Player.AddNonConsumableItems("", mine, ref owned, "test", pAutoSave: false);
        }
        // Starts with the step on screen, so that seen[^1] exists at the first comparison.
        var seen = new List<string> { Shown! };
        for (var presses = 0; Player.ShowInitialTutorial; presses++)
        {
            Assert.True(presses < 20, $"Nothing helps on {Shown}.");
            Tap(Key.Enter);
            // Waits 1.5 seconds in tenths and notes just the last four samples, from 1.2 seconds
            // on. A step that is replaced sooner isn't counted, while one that comes back later
            // would appear twice in the result.
            for (var i = 0; i < 15; i++)
            {
                GameLoop.StepFor(0.1);
                if (i > 10 && Shown is { } step && step != seen[^1])
                    seen.Add(step);
            }
        }
        Assert.Equal(steps, string.Join(" ", seen));
    }

    [Fact]
    public void New_prices_from_the_operator_do_not_disturb_the_lessons()
    {
        Walk(4);
        for (var presses = 0; Shown != "Finder"; presses++)
        {
            Assert.True(presses < 5 && Shown is "SelectMine" or "BuyMine", $"{Shown} on {CurrentPanel}");
            // Reports changed prices before each press, with half a second for the panels to
            // react, so a lesson that lost its item or its focus would get stuck here.
            TimeEventManager.PostNotification(GameConsts.K_EVENT_REMOVECONFIGCHANG);
            GameLoop.StepFor(0.5);
            Tap(Key.Enter);
            GameLoop.StepFor(1);
        }
        Assert.True(Player.SlotsInUse(GameConsts.k_INC_Mine));
    }

    [Fact]
    public void The_focus_stays_on_the_card_after_a_click_beside_it()
    {
        Walk(2);
        foreach (var next in (string[])["Welcome", "Vehicle"])
        {
            Assert.Equal(next, Shown);
            // Clicks near the top edge, away from the card. Down and Enter must still work on the
            // card, or the next step would not come and the vehicle would stay unbought.
            Click(new Vector2(640, 20));
            foreach (var key in (Key[])[Key.Down, Key.Enter])
            {
                Tap(key);
                GameLoop.StepFor(1);
            }
        }
        Assert.Equal("armorcar", Player.SelectedTank);
    }

    [Fact]
    public void The_last_item_is_fitted_to_the_players_own_vehicle_whichever_was_shown()
    {
        Walk(4);
        for (var i = 0; Shown != "BuyMine"; i++)
        {
            Assert.True(i < 5);
            Tap(Key.Enter);
            GameLoop.StepFor(1);
        }
        // Turns the garage to a vehicle that isn't the player's own, just before the mine is
        // bought. The remaining presses must still fit the finder to the player's vehicle.
        Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().SelectInitialTank("rhino", animated: false);
        for (var i = 0; i < 4; i++)
        {
            Tap(Key.Enter);
            GameLoop.StepFor(1);
        }
        Assert.True(Player.SlotsInUse(GameConsts.k_INC_SeekEnemy));
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("pt", 1024, 768)]
    public void The_first_steps_end_after_the_last_card_and_the_whole_garage_is_open(string language, int width, int height)
    {
        Texts.Choose(Texts.Find(language)!);
        Window.Resize(width, height);
        GameLoop.StepFor(1);
        var ends = 0;
        // Counts the event, because the tutorial must report its end exactly once.
        TimeEventManager.addListener(GameConsts.k_EVENT_INITIAL_TUTORIAL_END, _ => ends++);
        while (!Player.SlotsInUse(GameConsts.k_INC_SeekEnemy))
        {
            Tap(Key.Enter);
            GameLoop.StepFor(1);
        }
        // Remembers the place of the button while the card is still open, for the late click
        // below.
        var button = FindShown("Continue").ScreenArea.Centre;
        // Nobody presses Continue here, so the card has to close by itself: it is still open after
        // 6 seconds and gone after 8.
        GameLoop.StepFor(6);
        Assert.Equal((true, 0), (Player.ShowInitialTutorial, ends));
        GameLoop.StepFor(2);
        Assert.Equal((false, 1), (Player.ShowInitialTutorial, ends));
        // A late click on the closed card presses no other button.
        Click(button);
        GameLoop.StepFor(0.5);
        Assert.True(Windows.AnyModalActive());
        Click("First");
        GameLoop.StepFor(1);
        foreach (var press in (string[])["SelectTank", "SelectTank"])
        {
            Click(press);
            GameLoop.StepFor(1);
        }
        Assert.Equal("Upgrades", CurrentPanel);
    }

    [Fact]
    public void A_player_cannot_choose_a_first_vehicle_above_the_own_rank()
    {
        Walk(3);
        var garage = Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>();
        // The vehicle that is out of reach comes first, so the second round also shows that the
        // button is enabled again.
        foreach (var (vehicle, canBuy) in (ReadOnlySpan<(string, bool)>)[("rhino", false), ("hornet", true)])
        {
            garage.SelectInitialTank(vehicle, animated: false);
            GameLoop.StepFor(1);
            Assert.Equal(canBuy, Tutorial.m_tutorialManager.Shown!.instClone[0].Require<Button>().Interactable);
        }
    }

    [Fact]
    public void The_arrow_keys_turn_to_other_vehicles_and_the_card_says_which_need_a_higher_rank()
    {
        Walk(3);
        var garage = Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>();
        var seen = new HashSet<string>();
        for (var i = 0; i < 3; i++)
        {
            Look();
            Turn(Key.Right);
        }
        // Goes back the way it came. Both texts must have been met on the way right, which proves
        // that the keys reached a vehicle of each kind.
        while (garage.lastVehicleId != "armorcar")
        {
            Assert.True(seen.Count > 1, "The right key turned to no other vehicle.");
            Look();
            Turn(Key.Left);
        }
        // A set has no fixed order, so the texts are sorted before they are compared.
        Assert.Equal(["Buy your first tank", "This tank needs a higher rank"], seen.Order());
        Tap(Key.Enter);
        Assert.Equal("armorcar", Player.SelectedTank);

        // Fails at once if the key didn't change the vehicle, which also keeps the loop to the
        // left from running without progress.
        void Turn(Key key)
        {
            var before = garage.lastVehicleId;
            Tap(key);
            GameLoop.StepFor(1);
            Assert.NotEqual(before, garage.lastVehicleId);
        }

        // Ties the text to the button: the card offers the purchase exactly when the button can be
        // pressed.
        void Look()
        {
            var step = Tutorial.m_tutorialManager.Shown!;
            var text = step.Object.GetAllInTree<Label>().Single(static label => label.Name == "Task").Text;
            Assert.Equal(step.instClone[0].Require<Button>().Interactable, text == "Buy your first tank");
            seen.Add(text);
        }
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void A_player_who_skips_the_first_steps_gets_all_their_rewards(int steps, bool withPad)
    {
        Walk(steps);
        if (withPad)
            InputFeed.Attach(Pad);
        // No time passes between the two presses, so the second one reaches the main menu at its
        // earliest moment and must not end the program.
        for (var presses = 0; presses < 2; presses++) // a player in a hurry presses twice
        {
            if (withPad)
                Tap(PadControl.Action2);
            else
                Tap(Key.Escape);
        }
        GameLoop.StepFor(1);
        Assert.Equal(("Main", null, false), (CurrentPanel, Shown, GameLoop.IsQuitting));
        // The result is the same wherever the player stops: a vehicle, a mine, and the 600 coins
        // that remain of 1500 after a vehicle for 900.
        Assert.True(Player.IsAnyTankUnlocked && Player.SlotsInUse(GameConsts.k_INC_Mine));
        // A player who skips the purchase of the mine gets the mine free.
        Assert.Equal(600, Player.Currency);
        Tap(Key.Escape);
        Tap(Key.Escape);
        Assert.True(GameLoop.IsQuitting);
    }

    [Theory]
    [InlineData(0, "Collect")]
    [InlineData(1, "Garage(Clone)")]
    [InlineData(2, "Continue")]
    [InlineData(3, "Select(Clone)")]
    [InlineData(4, "SelectTank")]
    public void The_arrow_keys_lead_to_skip_and_back(int steps, string before)
    {
        Walk(steps);
        // The first key only shows where the focus is.
        Press(Key.Down);
        // Goes to Skip, back to the former button and to Skip again, so the way works in both
        // directions and the focus ends where Enter is to press.
        foreach (var (key, focused) in (ReadOnlySpan<(Key, string)>)[(Key.Down, "Skip"), (Key.Up, before), (Key.Down, "Skip")])
        {
            Press(key);
            Assert.Equal(focused, Focus.Current?.Name);
        }
        Press(Key.Enter);
        Assert.Equal(("Main", null, false), (CurrentPanel, Shown, Player.ShowInitialTutorial));

        static void Press(Key key)
        {
            Tap(key);
            GameLoop.StepFor(0.6);
        }
    }

    [Fact]
    public void Two_clicks_on_skip_leave_the_first_steps_and_not_the_program()
    {
        var skip = FindShown("Skip").ScreenArea.Centre;
        Click(skip);
        GameLoop.StepFor(0.3);
        // The card has begun to close, so this click falls on whatever now lies at that place.
        Click(skip);
        GameLoop.StepFor(1);
        Assert.Equal(("Main", null, false), (CurrentPanel, Shown, GameLoop.IsQuitting));
        Click("Quit");
        Click("Quit");
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void Keys_reach_only_the_card_after_the_mine_was_bought_by_mouse()
    {
        Walk(4);
        // The clicks on the mine follow each other without a pause; the wait comes before Buy
        // alone.
        foreach (var press in (string[])["INC_Mine", "INC_Mine", "INC_Mine", "Buy"])
        {
            if (press == "Buy")
                GameLoop.StepFor(1);
            Click(press);
        }
        GameLoop.StepFor(1);
        for (var presses = 0; Shown == "Finder"; presses++)
        {
            Assert.True(presses < 5);
            Tap(Key.Enter);
            GameLoop.StepFor(0.5);
            // Checked after each press, because Enter is meant for the card and must not take the
            // bought mine out of its slot.
            Assert.True(Player.SlotsInUse(GameConsts.k_INC_Mine));
        }
    }

    [Fact]
    public void The_first_steps_wait_for_other_panels_and_go_on_after_them()
    {
        Walk(1);
        Windows.ShowMessage("News");
        GameLoop.StepFor(0.5);
        Assert.Null(Shown);
        Tap(Key.Enter);
        GameLoop.StepFor(0.6);
        Assert.Equal("OpenGarage", Shown);

        // The step shown is OpenGarage, so Walk leaves out Collect and clicks Garage and Continue.
        Walk(2);
        Windows.ChangeTo(AddPanel("stranger"), saveHistory: true);
        GameLoop.StepFor(1);
        Assert.Null(Shown);
        Windows.BackToMainPanel();
        GameLoop.StepFor(1);
        // The gift isn't offered again; the tutorial goes on with the way to the garage.
        Assert.Equal("OpenGarage", Shown);
        // The card must also move with a new window size, or the click on its button would miss.
        Window.Resize(1024, 768);
        GameLoop.StepFor(1);
        Click("Garage");
        Assert.Equal("Garage", CurrentPanel);
    }

    [Fact]
    public void A_player_with_a_vehicle_goes_on_to_buy_the_mine()
    {
        Walk(1);
        // The vehicle arrives after the step was shown but before the garage opens, so the choice
        // of the next step must use the data of that moment.
        Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        Click("Garage");
        GameLoop.StepFor(1.5);
        Assert.Equal(("Upgrades", "BuyMine"), (CurrentPanel, Shown));
    }
}
