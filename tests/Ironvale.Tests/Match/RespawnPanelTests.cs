/*
 * Plays the time between the destruction of the player's tank and its return, and checks what the
 * respawn panel, the repair questions, the garage and the input devices make of it. A test
 * prepares wear, coins or vehicles in the shared player profile, starts a FreeForAll match and
 * destroys the own tank, mostly through Die, which returns once the respawn panel is open. From
 * then on game time moves only when the test steps it, so the lengths of the steps place each
 * click or key at a definite moment of the countdown. Press, Tap and FindInGarage operate the real
 * windows by screen position, key and button name, and the first two step time themselves, which
 * has to be added to the sums.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

public class RespawnPanelTests : MatchTest
{
    /// <summary>
    /// The vehicle that the constructor unlocks and selects. It has to stay a constant, because an
    /// InlineData attribute takes it as an argument.
    /// </summary>
    private const string Vehicle = "armorcar";

    /// <summary>
    /// Looked up on each use, so the tests work with the instance that is current at that moment
    /// and not with one kept from before.
    /// </summary>
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static UISpawnPanel Panel => Windows.m_RespawnPanel!.Object.Require<UISpawnPanel>();

    /// <summary>
    /// Single makes the lookup fail if the panel has no button of this name or more than one.
    /// </summary>
    private static Button Change => Panel.Object.GetAllInTree<Button>().Single(static button => button.Name == "Change");

    /// <summary>
    /// xUnit creates the class anew for each test case, so each case begins with this vehicle and
    /// these coins. The 500 coins are the balance from which the repair tests subtract the price;
    /// another amount here breaks their expected sums.
    /// </summary>
    public RespawnPanelTests()
    {
        Player.SetTankUnlocked(Vehicle, pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Player.SelectedTank = Vehicle;
        Player.AddCurrency(500, "test", "", pAutoSave: false);
    }

    [Fact]
    public void The_tank_comes_back_by_itself_when_the_time_is_over()
    {
        StartMatch("FreeForAll");
        Die();
        // Read directly after Die, when the countdown has barely begun, so this value serves as
        // the full length of the slider.
        var full = Panel.m_SliderCountDown.Value;
        GameLoop.StepFor(2);
        // With a countdown of 5 s, 2 s leave 3 / 5 = 0.6 of the slider. The range from 0.5 to 0.7
        // leaves room for the steps inside Die.
        Assert.InRange(Panel.m_SliderCountDown.Value, full * 0.5f, full * 0.7f);
        // Together with the first 2 s this makes 5.5 s after the opening of the panel, so the
        // countdown has to be shorter than that.
        GameLoop.StepFor(3.5);
        Assert.Equal((true, false), (Own.IsAlive, Panel.Object.Active));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_player_with_much_equipment_sees_all_of_it_before_the_next_life()
    {
        Player.SetTankUnlocked("owl", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        Player.SelectedTank = "owl";
        foreach (var name in (string[])["INC_Mine", "INC_mgStand", "INC_Drone2", "INC_radar", "INC_ShieldGenerator4", "INC_Satelite5"])
        {
            IItemUpgrade[] owned = [];
            var item = UpgradeLibrary.nonConsumableList.FindByName(name)!;
            Player.AddNonConsumableItems(Vehicle, item, ref owned, "test", pAutoSave: false);
            Player.addInSlot(item, 6);
        }
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(1);
        // Six names were put into slots above, so six slots have to be visible at once.
        Assert.Equal(6, Panel.m_Slots.Count(static slot => slot.Object.ActiveInTree));
        // The right edge of each slot has to lie left of the repair button's left edge, so that a
        // full row doesn't slide under the button.
        Assert.All(
            Panel.m_Slots, static slot => Assert.True(
                slot.Object.Require<UiRect>().ScreenArea.MaxX < Panel.m_ButtonRepair!.Rect.ScreenArea.X));
    }

    [Fact]
    public void Equipment_that_was_used_up_is_grey_before_the_next_life_and_does_not_return()
    {
        StartMatch("FreeForAll");
        // The same object is read before and after both deaths, so the last assertion also relies
        // on the tank keeping it when it returns.
        var carried = Own.m_PlayMove!.secondaryWeapon!;
        var mines = carried.GetItensCount();
        Assert.Equal((mines.ToString(), Color.White), ShowAfterDeath());
        // The stock is emptied on a living tank, between the two deaths. The first death thus
        // shows a full slot and the second an empty one.
        StepUntil(static () => Own.IsAlive, 6);
        carried.SetItensCount(carried.GetStock()[0].weapon, carried.GetStock()[0].artefactType, 0);
        // Grey is whatever the slot itself defines as its locked colour, so a new design of the
        // panel doesn't break the test.
        Assert.Equal(("0", Panel.m_Slots[0].m_lockedColour), ShowAfterDeath());
        StepUntil(static () => Own.IsAlive, 6);
        Assert.Equal(0, carried.GetItensCount());

        (string, Color) ShowAfterDeath()
        {
            // Each call costs a life. The caller has to wait until the tank is back before it
            // calls again.
            Die();
            GameLoop.StepFor(1);
            return (Panel.m_Slots[0].m_tx_count.Text, Panel.m_Slots[0].m_img.Color);
        }
    }

    [Fact]
    public void A_pause_explains_the_controls_only_while_there_is_a_tank_to_drive()
    {
        StartMatch("FreeForAll");
        Assert.True(PauseExplains());
        Die();
        Assert.False(PauseExplains());

        // Opens the pause with one Escape and closes it with another, so the game is left as it
        // was found and the second call begins under the same conditions as the first.
        static bool PauseExplains()
        {
            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(0.5);
            // Searches the whole tree of the open panel, so the place of the hint within the menu
            // doesn't matter.
            var isExplained = Windows.currentPanel!.Object.GetAllInTree<UIControlsHint>().Count > 0;
            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(0.5);
            return isExplained;
        }
    }

    [Fact]
    public void A_player_who_dies_behind_the_menu_of_an_online_match_sees_the_respawn_panel_instead_of_the_controls()
    {
        StartMatch("FreeForAll");
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        // The test resumes the game behind the menu, because a match with other people never pauses.
        GameManager.Resume();
        var controls = Windows.currentPanel!.Object.Require<UIAbandonGamePanel>().m_Controls;
        // Proves that the controls were visible before the death. Without this the last assertion
        // would also pass if they had never been shown.
        Assert.True(controls.ActiveInTree);
        Die();
        GameLoop.Step();
        // The first value confirms that the menu is still open. The second reads the controls' own
        // switch instead of ActiveInTree, so a hidden parent can't pass for hidden controls.
        Assert.Equal((true, false), (Windows.abandonGamePanelActive(), controls.Active));
    }

    [Fact]
    public void A_player_whose_vehicle_waits_for_its_return_reads_once_what_a_repair_is_good_for()
    {
        // The game remembers in this preference that the text was read. An entry left by an
        // earlier run would suppress the first message too.
        Preferences.Delete("Read-UpgradePanel.tx_aboutWear");
        var text = Strings.GetValue("UpgradePanel.tx_aboutWear", Strings.GetValue($"vehicle.{Vehicle}"));
        Player.decDurabilitySelectTank(Vehicle, "", 50);
        StartMatch("FreeForAll");
        // Two deaths in one match: the first has to show the message, the second has to stay
        // silent.
        foreach (var isNews in (ReadOnlySpan<bool>)[true, false])
        {
            // A message that is still there from the first death would otherwise be found again
            // after the second.
            Windows.ClearToasts();
            GameLoop.StepFor(1);
            Die();
            Assert.Equal(isNews, WindowsManager.ExistToast(text));
            StepUntil(static () => Own.IsAlive, 6);
        }
    }

    /// <summary>
    /// The wear bar is expected in all three cases, even at 0. The repair button is missing at 20
    /// and present at 50, so the limit lies somewhere between these two.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(20, false)]
    [InlineData(50, true)]
    public void Any_wear_shows_before_the_next_life_and_a_repair_is_offered_if_it_is_worth_it(int wear, bool isOffered)
    {
        Player.decDurabilitySelectTank(Vehicle, "", wear);
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(1);
        Assert.Equal(
            (true, isOffered),
            (Panel.m_UISelectedVehicle.m_DurabilityBar!.ActiveInTree, Panel.m_ButtonRepair.Object.ActiveInTree));
    }

    [Fact]
    public void Time_goes_on_while_a_repair_is_paid_for()
    {
        Player.decDurabilitySelectTank(Vehicle, "", 60);
        StartMatch("FreeForAll");
        Die();
        // A click in the first moments after the death doesn't count, as the test of a player who
        // still aims and fires shows. After 0.8 s it does.
        GameLoop.StepFor(0.8);
        Press(Panel.m_ButtonRepair);
        Assert.Same(Windows.m_BayConfirmPanel, Windows.currentPanel);
        // Longer than the whole countdown, so only the open question can be what keeps the tank
        // from returning.
        GameLoop.StepFor(6);
        Assert.False(Own.IsAlive);
        // Takes the first button in the tree of the window as the one that confirms. The order of
        // the buttons there matters to this test.
        Press(Windows.m_BayConfirmPanel!.Object.GetInTree<Button>()!);
        // The limit of 2 is shorter than the countdown. The return therefore has to follow from
        // the time that passed behind the question, not from a countdown that starts over.
        StepUntil(static () => Own.IsAlive, 2);
        Assert.Equal(500 - KvRemoteSettings.RepairCost, Player.Currency);
        // The repaired tank loses condition again as soon as it drives.
        Assert.InRange(Player.SelectedDurabilit(Vehicle), 98, 100);
    }

    [Fact]
    public void A_repair_is_paid_only_once()
    {
        Player.decDurabilitySelectTank(Vehicle, "", 60);
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(0.8);
        Press(Panel.m_ButtonRepair);
        Press(Windows.m_BayConfirmPanel!.Object.GetInTree<Button>()!);
        // Only 0.8 + 0.5 + 0.5 = 1.8 s have passed since Die, so the panel has to be open still,
        // and the button is gone because of the payment and not because the panel has closed.
        Assert.Equal((true, false), (Panel.m_Panel.Active, Panel.m_ButtonRepair.Object.Active));
    }

    [Fact]
    public void The_player_comes_back_in_the_vehicle_that_was_chosen_meanwhile()
    {
        Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Player.decDurabilitySelectTank(Vehicle, "", 60);
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(0.8);
        Press(Change);
        GameLoop.StepFor(0.5);
        // A single step through the garage has to arrive at the hornet; the vehicle ID compared at
        // the end would reveal a different order.
        Press(FindInGarage("Next"));
        // The countdown runs out while the garage is open. The tank has to wait for the choice
        // instead of returning in the old vehicle.
        GameLoop.StepFor(6);
        Assert.False(Own.IsAlive);
        Press(FindInGarage("Select"));
        StepUntil(static () => Own.IsAlive, 2);
        Assert.Equal(("hornet", true), (Own.m_LandVehicle!.vehicleID, Own.m_PlayMove!.enableAutoFire));
        // The other vehicle's poor condition doesn't count for this one.
        Assert.Equal(100, Own.m_PlayerIdentity!.durability);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Paint_and_stickers_that_are_chosen_before_the_next_life_are_on_the_tank_that_comes_back()
    {
        var paint = UpgradeLibrary.skinList.familyList[0].m_itemList[0];
        var sticker = (DecalItem)UpgradeLibrary.DecalList.FindByName("Star")!;
        Player.AddSkinItems(paint, "test", pAutoSave: false);
        Player.AddDecalItems(sticker, "test", pAutoSave: false);
        StartMatch("FreeForAll");
        Die();
        // Paint and sticker are changed in the profile directly while the tank is destroyed, after
        // the match has already read the old look.
        Player.ChangeSkin(Vehicle, paint.itemName);
        Player.AddDecal(Vehicle, sticker.itemName, "");
        StepUntil(static () => Own.IsAlive);
        var look = Own.m_PlayerIdentity!.Card.Vehicle;
        // The stickers are one string with semicolons between the names, so the test splits it and
        // looks for its own among whatever else is there.
        Assert.Equal((paint.itemName, true), (look.skin, look.decal.Split(';').Contains(sticker.itemName)));
    }

    [Fact]
    public void A_short_look_into_the_garage_does_not_change_when_the_tank_comes_back()
    {
        StartMatch("FreeForAll");
        Die();
        // Taken after Die, when the panel is already open, because TimeToSpawn is compared with
        // the time from that point and not from the destruction.
        var died = Clock.GameTime;
        GameLoop.StepFor(0.8);
        Press(Change);
        Windows.PressBackButton();
        StepUntil(static () => Own.IsAlive);
        // The last argument is the tolerance: the return may differ by half a second from the
        // undisturbed countdown.
        Assert.Equal(Panel.TimeToSpawn, Clock.GameTime - died, 0.5);
    }

    /// <summary>
    /// The round ends 0.8 + 0.5 + 1 = 2.3 s after Die in the first case, while the countdown still
    /// runs, and after 7.3 s in the second, when the tank is only waiting for the garage to close.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void A_player_in_the_garage_does_not_come_back_into_a_round_that_has_ended(float seconds)
    {
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(0.8);
        Press(Change);
        GameLoop.StepFor(seconds);
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        // One bot destroys another, which reaches the limit of 1 and ends the round without the
        // player's doing.
        Kill(Bots.First(), Bots.Last());
        GameLoop.StepFor(1);
        Assert.Equal((Windows.m_HUDPanel, false), (Windows.currentPanel, Own.IsAlive));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_player_without_coins_still_gets_out_of_a_wreck()
    {
        StartMatch("FreeForAll");
        // Leaves exactly 10 of the 500 coins.
        Player.RemoveCurrency(Player.Currency - 10, "test", "", pAutoSave: false);
        Player.decDurabilitySelectTank(Vehicle, "", 100);
        Die();
        StepUntil(static () => Windows.currentPanel == Windows.m_ReapirPanel, 7);
        Windows.PressBackButton();
        GameLoop.StepFor(0.5);
        Assert.False(Own.IsAlive);
        // Going back from the question may lead into the menu for leaving the match. It has to be
        // closed before the question can come up again.
        if (Windows.abandonGamePanelActive())
            Windows.PressBackButton();
        StepUntil(static () => Windows.currentPanel == Windows.m_ReapirPanel);
        // A look at other vehicles changes nothing.
        Press(Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_ChangeVehicle);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
        Windows.PressBackButton();
        GameLoop.StepFor(0.5);
        Assert.Same(Windows.m_ReapirPanel, Windows.currentPanel);
        // The repair takes the last 10 coins. The recorded transactions then add up to 500 - 490 -
        // 10 = 0, which shows that no debt was booked.
        Press(Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Coins);
        StepUntil(static () => Own.IsAlive, 3);
        // The player doesn't owe the rest of the price later.
        Assert.Equal((0, 0), (Player.Currency, Player.GetPlayerData("")!.coinsTransactions.Sum(static entry => entry.coins)));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Two taps in a second are slow, and still no answer to a question that opens between them. But nobody is locked out for
    /// long.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_goes_on_tapping_fire_does_not_pay_for_a_wreck(bool byMouse)
    {
        StartMatch("FreeForAll");
        Player.decDurabilitySelectTank(Vehicle, "", 100);
        Die();
        var repair = Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Coins;
        // The counter advances only if the question is open after a shot, so shots before it
        // appears don't count. The player thus fires on into the open question at intervals of 0.5
        // s, and none of these shots may pay.
        for (var tap = 0; tap < 4; tap += Windows.currentPanel == Windows.m_ReapirPanel ? 1 : 0)
        {
            Fire();
            GameLoop.StepFor(0.5);
        }
        Assert.Equal((Windows.m_ReapirPanel, 500), (Windows.currentPanel, Player.Currency));
        // With the 0.5 s at the end of the loop this makes 1.3 s without a shot, after which the
        // same input is taken as an answer.
        GameLoop.StepFor(0.8);
        Fire();
        GameLoop.StepFor(0.1);
        Assert.Equal(500 - KvRemoteSettings.RepairCost, Player.Currency);

        // Both ways aim at the repair: the click hits the button itself, and Space is a key that
        // fires in battle.
        void Fire()
        {
            if (byMouse)
                InputFeed.Click(repair.Rect.ScreenArea.Centre);
            else
                InputFeed.Tap(Key.Space);
        }
    }

    /// <summary>The garage is opened by the panel that offers to repair a wreck.</summary>
    [Theory]
    [InlineData(true, Vehicle)]
    [InlineData(false, "hornet")]
    public void A_player_who_repairs_or_changes_a_wreck_in_the_garage_is_not_asked_again(bool repairs, string vehicle)
    {
        Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        StartMatch("FreeForAll");
        Player.decDurabilitySelectTank(Vehicle, "", 100);
        Die();
        StepUntil(static () => Windows.currentPanel == Windows.m_ReapirPanel, 7);
        GameLoop.StepFor(0.5);
        Press(Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_ChangeVehicle);
        // The repair is made in the profile and the garage left by going back. The other case
        // selects a vehicle in good condition. Either way the tank has to return without a second
        // question.
        if (repairs)
        {
            Player.RepairTank(Vehicle, pAutoSave: false);
            Windows.PressBackButton();
        }
        else
        {
            Press(FindInGarage("Next"));
            Press(FindInGarage("Select"));
        }
        StepUntil(static () => Own.IsAlive, 4);
        Assert.Equal((vehicle, Windows.m_HUDPanel), (Own.m_LandVehicle!.vehicleID, Windows.currentPanel));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_player_who_still_aims_and_fires_when_destroyed_opens_no_panel()
    {
        StartMatch("FreeForAll");
        var pad = new InputDevice("Pad");
        InputFeed.Attach(pad);
        InputFeed.Tap(pad, PadControl.Action1);
        Die();
        // Clicks on the button in the very moment of death, as a player does who was still firing
        // with the mouse.
        InputFeed.Click(Change.Rect.ScreenArea.Centre);
        GameLoop.StepFor(0.7);
        // The stick button follows 0.2 s after each of the two action buttons and has to be
        // ignored both times, because the player is evidently still fighting.
        foreach (var control in (PadControl[])[PadControl.Action4, PadControl.Action1])
        {
            InputFeed.Tap(pad, control);
            GameLoop.StepFor(0.2);
            InputFeed.Tap(pad, PadControl.LeftStickButton);
            GameLoop.StepFor(0.3);
            Assert.Same(Windows.m_HUDPanel, Windows.currentPanel);
        }
        // The next press of the stick comes 0.2 + 0.3 + 0.5 = 1 s after the last action button and
        // now opens the garage.
        GameLoop.StepFor(0.5);
        InputFeed.Tap(pad, PadControl.LeftStickButton);
        GameLoop.StepFor(1);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
    }

    [Fact]
    public void A_click_on_the_panel_counts_right_after_a_shot()
    {
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(0.8);
        Tap(Key.Space);
        InputFeed.Click(new Vector2(640, 500));
        GameLoop.StepFor(0.1);
        // This click comes 0.3 + 0.1 = 0.4 s after the shot with Space and 0.1 s after the first
        // click, and it counts all the same.
        InputFeed.Click(Change.Rect.ScreenArea.Centre);
        GameLoop.StepFor(0.1);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
    }

    [Fact]
    public void A_player_without_a_mouse_repairs_or_changes_the_vehicle_by_keys_that_never_fire()
    {
        Player.decDurabilitySelectTank(Vehicle, "", 60);
        StartMatch("FreeForAll");
        Die();
        // These keys drive, confirm or fire elsewhere in the tests. They cover 3 * 0.3 = 0.9 s of
        // the countdown without opening a window.
        foreach (var key in (Key[])[Key.Right, Key.Enter, Key.Space])
            Tap(key);
        Assert.Same(Windows.m_HUDPanel, Windows.currentPanel);
        // The keys count as soon as the panel shows them.
        Tap(Key.V);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
        Tap(Key.Escape);
        // Keeps the Escape that closes the garage apart from the next one, which has to open the
        // menu.
        GameLoop.StepFor(0.6);
        Tap(Key.Escape);
        // The menu covers the panel, so the key must not reach the garage through it.
        Tap(Key.V);
        Assert.True(Windows.abandonGamePanelActive());
        Tap(Key.Escape);
        Tap(Key.V);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
        Tap(Key.Escape);
        Tap(Key.R);
        Assert.Same(Windows.m_BayConfirmPanel, Windows.currentPanel);
        // The question has been open for about 1.3 s when Enter confirms it, so the key isn't
        // mistaken for one pressed in the fight.
        GameLoop.StepFor(1);
        Tap(Key.Enter);
        Assert.Equal(500 - KvRemoteSettings.RepairCost, Player.Currency);
    }

    /// <summary>The press that ends the pause is no shot, so the keys of the panel work at once.</summary>
    [Theory]
    [InlineData(Key.Escape, Key.V)]
    [InlineData(Key.Enter, Key.V)]
    [InlineData(Key.Space, Key.V)]
    [InlineData(Key.None, Key.V)]
    [InlineData(Key.Escape, Key.R)]
    [InlineData(Key.Enter, Key.R)]
    [InlineData(Key.Space, Key.R)]
    [InlineData(Key.None, Key.R)]
    public void The_keys_of_the_panel_work_right_after_a_pause(Key resume, Key key)
    {
        Player.decDurabilitySelectTank(Vehicle, "", 60);
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(0.8);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(1);
        // Confirms the pause before it is ended. Key.None stands for a click on the Resume button
        // instead of a key.
        Assert.True(Windows.abandonGamePanelActive());
        if (resume == Key.None)
            InputFeed.Click(Windows.m_AbandonGamePanel!.Object.GetAllInTree<Button>()
                .Single(static button => button.Name == "Resume").Rect.ScreenArea.Centre);
        else
            InputFeed.Press(resume);
        // The key stays down for a moment as under a real finger, so the game may resume while it
        // is still held.
        GameLoop.StepFor(0.12);
        InputFeed.Release(resume);
        StepUntil(static () => !Windows.abandonGamePanelActive(), 1);
        // The key of the panel follows just 0.05 s after the menu has closed, much sooner than it
        // could after a shot.
        GameLoop.StepFor(0.05);
        Tap(key);
        GameLoop.StepFor(0.2);
        Assert.Same(key == Key.V ? Windows.m_UpgradePanel : Windows.m_BayConfirmPanel, Windows.currentPanel);
    }

    /// <summary>
    /// With a countdown of 5 s, for example, a share of 0.97 puts the key at 4.85 s, and the 0.3 s
    /// inside Tap run past the end. The garage has to win over the return.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.97)]
    public void The_key_for_another_vehicle_counts_from_the_first_moment_to_the_last(float share)
    {
        StartMatch("FreeForAll");
        Die();
        GameLoop.StepFor(share * Panel.TimeToSpawn);
        Tap(Key.V);
        Assert.Same(Windows.m_UpgradePanel, Windows.currentPanel);
    }

    [Fact]
    public void The_key_for_another_vehicle_counts_even_before_the_panel_opens()
    {
        StartMatch("FreeForAll");
        // Die can't be used here, because it waits for the panel to open, and the key has to come
        // before that.
        Kill(Own, null);
        GameLoop.StepFor(0.5);
        Tap(Key.V);
        // About 0.8 s after the destruction the panel is still closed, so the key really was
        // pressed too early and has to be remembered.
        Assert.False(Panel.Object.Active);
        StepUntil(static () => Windows.currentPanel == Windows.m_UpgradePanel, 2);
    }

    /// <summary>
    /// Waits for the panel and then takes one more step, so that its contents are up to date. Times
    /// in the tests therefore count from the opening of the panel, which comes some time after the
    /// destruction.
    /// </summary>
    private void Die()
    {
        Kill(Own, null);
        StepUntil(static () => Panel.Object.Active, 3);
        GameLoop.Step();
    }

    private static void Tap(Key key)
    {
        InputFeed.Tap(key);
        GameLoop.StepFor(0.3);
    }

    private static Button FindInGarage(string name) =>
        Windows.m_UpgradePanel!.Object.GetAllInTree<Button>().Single(button => button.Name == name);

    /// <summary>
    /// Clicks at the button's place on the screen instead of calling its handler, so a window that
    /// covers the button makes the test fail. The 0.5 s afterwards let the next window open.
    /// </summary>
    private static void Press(Button button)
    {
        Assert.True(button.Interactable);
        InputFeed.Click(button.Object.Require<UiRect>().ScreenArea.Centre);
        GameLoop.StepFor(0.5);
    }
}
