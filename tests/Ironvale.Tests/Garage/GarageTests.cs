/*
 * Plays a player's visits to the garage through clicks, keys and mouse moves, and compares what
 * the panels show with what PlayerDataManager has recorded. Open enters the garage, Press clicks
 * controls by name and lets time pass after each click, and Use presses an item twice because the
 * first click only chooses it. Coins, wear, rank and equipment are given to the player directly.
 * An open garage learns of such a change through a notification, so tests that alter wear behind
 * its back must post one before they look.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Garage;

/// <summary>A new player with a first vehicle uses the garage.</summary>
public class GarageTests : ScreenTest
{
    /// <summary>
    /// Looked up at each use, so that a test goes on with the current manager after Restart.
    /// </summary>
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// Follows the selection: once another vehicle has been bought and selected, this names the new
    /// one.
    /// </summary>
    private static string Own => Player.SelectedTank;

    /// <summary>
    /// The dialog's title holds the question or, when the player can't pay, the reason.
    /// </summary>
    private string Question => Windows.m_BayConfirmPanel!.Object.Require<UIBayConfirm>().m_txt_Title.Text;

    private UIUpgradePanel Garage => Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>();

    /// <summary>
    /// Each Earn gives just the price of the next purchase. A price that is too high would be
    /// refused and one that is too low would leave coins over, so the balance of 0 at the end
    /// checks all of them.
    /// </summary>
    [Fact]
    public void Exactly_enough_coins_buy_a_vehicle_its_paint_an_upgrade_and_a_repair()
    {
        Open();
        Assert.EndsWith("Done", Garage.m_bb_select.Caption().Text);
        BuyNextVehicle();
        Assert.Equal(("hornet", "hornet", 0), (Garage.lastVehicleId, Player.SelectedTank, Player.Currency));
        GameLoop.StepFor(1);
        Assert.EndsWith("Done", Garage.m_bb_select.Caption().Text);
        // The vehicle after the new one isn't owned, so its button can't say that the choice is
        // done.
        Press("Next");
        Assert.DoesNotContain("Done", Garage.m_bb_select.Caption().Text);
        Press("Previous");

        Earn(100);
        Use("Star"); // The garage doesn't sell stickers; this opens the panel that does.
        Press("Buy", "Pay", "Back");
        Assert.Equal("Garage", CurrentPanel);
        Assert.Contains("Star", Player.SelectedDecal("hornet", pPatentDecal: false));

        Earn(150);
        var speed = SpeedOf("hornet");
        Use("SelectTank");
        Press("INC_Engine1", "Buy", "Pay", "Back");
        // The first engine upgrade adds 6 percent to the speed measured before it.
        Assert.Equal(speed * 1.06f, SpeedOf("hornet"), 0.01f);

        Earn(KvRemoteSettings.RepairCost);
        Player.decDurabilitySelectTank("hornet", Player.CurrentUserID, 50);
        // The wear was changed without the garage's knowledge; this makes it offer the repair that
        // is pressed next.
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT);
        Press("Repair", "Pay");
        Assert.Equal((100, 0), (Player.SelectedDurabilit("hornet"), Player.Currency));
        Assert.Equal(100, Garage.m_HorizontalScrollSnap.GetCellData().Single(static one => one.vehicleID == "hornet").durability);
        // These payments have the same id on all devices, unlike that of the repair.
        Assert.Equal(
            ["Tutorial - armorcar", "Tutorial - hornet", "Tutorial - Star", "Tutorial - hornet - INC_Engine1"],
            Player.GetPlayerData(Player.CurrentUserID)!.coinsTransactions.Select(static entry => entry.transactionID)
                .Where(static id => id.StartsWith("Tutorial - ", StringComparison.Ordinal)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void On_a_second_visit_each_vehicle_has_its_neighbours_beside_it_as_on_the_first()
    {
        Open();
        Press("Next", "Next", "Previous", "Previous", "Back");
        Open();
        Press("Next");
        // The neighbours' pictures must have been set up anew after the garage was closed. A
        // consumer left over from the first visit would no longer be alive.
        Assert.All(
            Garage.Object.GetAllInTree<UITankSelection>(),
            static cell => Assert.True(cell.RawImage.Object.Get<RenderTextureConsumer>().IsAlive(), cell.tankID));
    }

    [Fact]
    public void A_bought_vehicle_is_blue_on_its_item_too()
    {
        Open();
        Press("Next");
        Assert.True(Redness() > 0);
        // BuyNextVehicle goes to the next vehicle itself, so the stage has to be back on the first
        // one.
        Press("Previous");
        BuyNextVehicle();
        Assert.True(Redness() < 0);

        // Sums red minus blue over the item's picture: above zero it is rather red, as for a
        // vehicle that isn't owned, and below zero rather blue.
        int Redness() => Garage.GetUiCelUpgradeNoConsumable("SelectTank")!.img.Texture!.Picture.Pixels
            .Sum(static pixel => pixel.R - pixel.B);
    }

    [Fact]
    public void The_focus_stays_on_the_items_after_a_click_on_another_vehicle()
    {
        Open();
        Tap(Key.Right);
        GameLoop.StepFor(0.5);
        Click(Garage.m_PanelVehicle.Rect.ScreenArea.Position); // the neighbour on the left
        Tap(Key.Right);
        Assert.NotNull(Focus.Current?.Get<UICelUpgInventory>());
    }

    [Fact]
    public void Keys_reach_no_item_below_a_message()
    {
        Open();
        Tap(Key.Right);
        GameLoop.StepFor(0.5);
        Windows.ShowMessage("News");
        GameLoop.StepFor(0.5);
        Click(new Vector2(640, 700));
        // The item that was focused before the message must get neither key. Right finds nothing
        // to move to, and Enter may not open a panel, so the garage is still in front and no
        // message is left.
        foreach (var key in (Key[])[Key.Right, Key.Enter])
        {
            Tap(key);
            GameLoop.StepFor(0.5);
        }
        Assert.Equal(("Garage", false), (CurrentPanel, Windows.AnyModalActive()));
    }

    [Fact]
    public void The_grid_can_still_sell_after_a_look_at_another_panel()
    {
        Open();
        Use("SelectTank");
        // The visit to the player's panel must not lose the chosen upgrade: the grid has to
        // restore the focus and still know what Buy refers to, since the upgrade isn't pressed
        // again.
        Press("INC_Engine1", "User", "Back");
        Assert.Equal(("Upgrades", "INC_Engine1"), (CurrentPanel, Focus.Current?.Name));
        Earn(150);
        var speed = SpeedOf(Own);
        Press("Buy", "Pay", "Back");
        Assert.Equal(("Garage", speed * 1.06f), (CurrentPanel, SpeedOf(Own)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_focus_returns_to_the_chosen_item_after_a_click_beside_it()
    {
        Open();
        Use("SelectTank");
        // A click on an empty place clears the focus. The next arrow key must return to the item
        // chosen before instead of starting from the first one.
        Click(new Vector2(640, 700));
        Assert.Null(Focus.Current);
        Tap(Key.Down);
        GameLoop.StepFor(0.5);
        Assert.Equal("SelectTank", Focus.Current?.Name);
    }

    [Fact]
    public void In_a_narrow_window_the_chosen_upgrade_is_in_view_when_the_upgrades_open_again()
    {
        Window.Resize(1024, 768);
        Open();
        Press("SelectTank", "Upgrades");
        var grid = Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>();
        var view = grid.m_ScrollDetail;
        // Four clicks on the right arrow reach the end of the grid, far from the chosen cell, so
        // the later check can only pass if opening the panel scrolls back to it.
        for (var i = 0; i < 4; i++)
            Click(grid.m_RigthButtonPanel.Require<UiRect>().ScreenArea.Centre);
        Assert.Equal(1, view.HorizontalPosition, 0.01f);
        Tap(Key.Escape);
        GameLoop.StepFor(1);
        Press("Upgrades");
        GameLoop.StepFor(1);
        Assert.Equal("SelectTank", Focus.Current?.Name);
        var (seen, chosen) = (view.Viewport!.ScreenArea, Focus.Current!.Require<UiRect>().ScreenArea);
        // One unit of tolerance on each side allows for rounding.
        Assert.True(chosen.X >= seen.X - 1 && chosen.MaxX <= seen.MaxX + 1, $"{chosen} in {seen}");
    }

    [Fact]
    public void The_garage_shows_how_long_a_vehicle_needs_to_recover_once_the_time_away_is_counted()
    {
        Open();
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, 50);
        // The first pass looks right after the opening, when the time away isn't counted yet. The
        // minute at its end makes the time known for the second pass, in which the notification
        // brings the text up.
        foreach (var isKnown in (ReadOnlySpan<bool>)[false, true])
        {
            TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT);
            Assert.Equal(isKnown, Garage.m_tx_RepairTime.Enabled);
            // Without a time server, the game waits for a minute before it counts the time for which it was closed.
            GameLoop.StepFor(60);
        }
    }

    [Fact]
    public void One_coin_too_few_buys_nothing()
    {
        Open();
        var coins = TankLibrary.GetTankDataForId("hornet").cost - 1;
        Earn(coins);
        Press("Next", "Select");
        Assert.Equal("You are 1 coin short", Question);
        // With too few coins, the button that otherwise pays leads to the panel with more coins,
        // and the balance stays as it was.
        Press("Pay");
        Assert.Equal(("MoreCoins", false, coins), (CurrentPanel, Player.IsTankUnlocked("hornet"), Player.Currency));
        // The player may have earned coins on the panel that offers more of them.
        Earn(1);
        // Closing returns to the same dialog, which must count the coins again: the missing one
        // has arrived, so it now asks instead of refusing.
        Press("Close");
        Assert.Equal("Buy \"Hornet\"?", Question);
    }

    /// <summary>
    /// Wear of 5 shows the bar but no repair. Wear of 10.5 leaves 89.5, where a repair is offered
    /// although the vehicle is still good, and 45 leaves 55, which is poor. The usual description
    /// is hidden exactly when the repair is shown.
    /// </summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(5, null)]
    [InlineData(10.5f, "Condition: still good")]
    [InlineData(45, "Condition: poor")]
    public void The_garage_shows_any_wear_offers_a_repair_below_a_limit_and_says_whether_wear_has_an_effect(
        float wear, string? text)
    {
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, wear);
        Open();
        Assert.Equal((wear > 0, 100 - wear), WearBar());
        Assert.Equal((text is not null, text is null), (Garage.m_bb_repair.Object.ActiveInTree, Garage.m_about.Object.ActiveInTree));
        if (text is not null)
            Assert.Equal(text, Garage.m_tx_wear.Text);
        // Nothing is known of the wear of a vehicle that isn't owned.
        Press("Next");
        Assert.False(WearBar().IsShown);

        (bool IsShown, float Durability) WearBar()
        {
            var cell = Garage.m_HorizontalScrollSnap.GetCurrentCell()!.Object.Require<UITankSelection>();
            // An active bar can still be invisible through its group, so it counts as shown only
            // with full alpha as well.
            return (cell.m_DurabilityBar!.ActiveInTree && cell.m_canvasGroup!.Alpha == 1, cell.m_DurabilitySlider!.Value);
        }
    }

    [Fact]
    public void With_the_games_own_settings_a_repair_is_offered_only_for_wear_that_has_an_effect()
    {
        // Economy.Read brings in the game's own settings. The former ones are put back as soon as
        // the limit is known, so that they apply to the rest of the test.
        var own = RemoteSettings.Own;
        Economy.Read();
        var limit = KvRemoteSettings.DurabilityToEnableRapair;
        RemoteSettings.Own = own;
        for (var i = 0; i < TankLibrary.GetNumberOfDefinitions(); i++)
        {
            var vehicle = TankLibrary.GetTankDataForIndex(i);
            // At the limit the armour must still be whole, and 6 points below it must already be
            // reduced. So a repair isn't offered long before wear begins to matter.
            Assert.Equal(vehicle.armor, ArmourAt(limit));
            Assert.True(vehicle.armor > ArmourAt(limit - 6), vehicle.id);

            // A fresh vehicle without upgrades is used, so only its durability can change the
            // armour.
            float ArmourAt(float durability) =>
                new UnlockTank { tankID = vehicle.id, durability = durability }.ApplyAddOn(vehicle, applyDebuffer: true).armor;
        }
    }

    [Fact]
    public void A_player_who_is_offered_a_repair_reads_once_what_wear_is()
    {
        // The key remembers that the player has read the hint; without it the player counts as new
        // to it.
        Preferences.Delete("Read-UpgradePanel.tx_aboutWear");
        var text = Strings.GetValue("UpgradePanel.tx_aboutWear", Strings.GetValue($"vehicle.{Own}"));
        var own = RemoteSettings.Own;
        Economy.Read();
        // This wear can already be seen, but isn't offered a repair yet.
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, 15);
        Open();
        Assert.False(WindowsManager.ExistToast(text));
        Press("Back");
        // Together with the first 15 this makes 45, enough for a repair to be offered and for the
        // hint to appear.
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, 30);
        Press("Garage");
        Assert.True(WindowsManager.ExistToast(text));
        // Clears the first hint from the screen, so that the last check could only find a repeated
        // one.
        Windows.ClearToasts();
        GameLoop.StepFor(2);
        Press("Back", "Garage");
        Assert.False(WindowsManager.ExistToast(text));
        RemoteSettings.Own = own;
    }

    [Fact]
    public void A_repair_says_when_there_are_too_few_coins_for_it_and_why()
    {
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, 50);
        Earn(KvRemoteSettings.RepairCost - 1);
        Open();
        Assert.Equal(Theme.Bad, Garage.m_bb_repair.Caption().Color);
        // Coins earned in the current battle don't count towards the price. The player is still 1
        // short, and the message has to say why the 7 don't help.
        Player.AddRoundCurrency(Player.CurrentUserID, 7);
        Press("Repair");
        // This click must not close the dialog, because its Cancel button is pressed afterwards.
        InputFeed.Click(new Vector2(20, 300)); // a place beside the dialog
        GameLoop.StepFor(0.5);
        Assert.Equal("You are 1 coin short. The 7 of this battle can be spent after it.", Question);
        Press("Cancel");
        Earn(1);
        // Only this notification makes the open garage compare the coins with the price again and
        // change the caption's colour.
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT);
        Assert.Equal(Theme.Text, Garage.m_bb_repair.Caption().Color);
    }

    [Fact]
    public void Each_piece_of_equipment_doubles_the_price_of_the_next_one_of_its_kind_up_to_the_highest_price()
    {
        // A high rank and plenty of coins leave the price as the only thing that is tested; the
        // four purchases cost 300 + 800 + 1600 + 1600 = 4300.
        Player.GetPlayerData("")!.Level = 6;
        Earn(5000);
        Open();
        Press("INC_Mine", "Upgrades");
        // The player owns one mine already, so the first purchase costs twice its base price, then
        // four and eight times. 8 * 200 reaches the highest price of 1600, so the fourth purchase
        // stays there instead of doubling again.
        foreach (var (item, price) in (ReadOnlySpan<(string, int)>)
            [("INC_MineMore2", 2 * 150), ("INC_MineMagnetic3", 4 * 200), ("INC_MineProximity4", 8 * 200),
                ("INC_MineSeek5", 1600)])
        {
            var before = Player.Currency;
            // A cancelled dialog must take no coins and hand over nothing; the same item is still
            // chosen when Buy is pressed again.
            Press(item, "Buy", "Cancel");
            Assert.Equal((before, false), (Player.Currency, Player.HaveNonConsumableItem(item)));
            Press("Buy", "Pay");
            Assert.Equal((before - price, true), (Player.Currency, Player.HaveNonConsumableItem(item)));
        }
    }

    [Fact]
    public void New_equipment_goes_into_a_free_slot_but_pushes_none_out()
    {
        Player.GetPlayerData("")!.Level = 6;
        Earn(5000);
        // Both slots of the vehicle are filled with known equipment, so anything bought next finds
        // no room.
        Player.ClearSlots();
        foreach (var item in (string[])["INC_SeekEnemy", "INC_mgStand"])
            Player.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(item)!, pMaxSlot: 2);
        Open();
        Press("INC_Mine", "Upgrades", "INC_MineMagnetic3", "Buy");
        Assert.Contains("The Badger has no free slot", Question);
        Press("Pay");
        Assert.Equal(["INC_SeekEnemy", "INC_mgStand"], Player.GetSlotsInUse(Own).Select(static item => item.itemName));
        Assert.True(WindowsManager.ExistToast(
            "Bought: Magnetic mine. The Badger has no free slot.\nPress \"Fit\" to put it in place of something else."));
        // With one slot free again, the next purchase is fitted without a further press, in the
        // place of the piece removed.
        Player.RemoveSlot("INC_mgStand");
        Press("INC_MineProximity4", "Buy", "Pay");
        Assert.Equal(["INC_SeekEnemy", "INC_MineProximity4"], Player.GetSlotsInUse(Own).Select(static item => item.itemName));
    }

    // The locked cells of families come after the player's items, so each first purchase moves some of them.
    [Theory]
    [InlineData("INC_Drone2", "INC_Drone2", "INC_Drone2")]
    [InlineData("INC_SeekEnemy", "Upgrades", "INC_radar")]
    public void Equipment_that_was_just_bought_is_chosen_in_the_garage_and_the_next_click_fits_it(
        string family, string opener, string bought)
    {
        Player.GetPlayerData("")!.Level = 2;
        Earn(1000);
        Open();
        // The first press chooses the cell in the garage, the second opens the upgrades, and the
        // third chooses the piece to buy there. After Back, the garage must have moved its choice
        // to the new piece.
        Press(family, opener, bought, "Buy", "Pay", "Back");
        Assert.Equal(Garage.m_ColorUpgrade, Garage.GetUiCelUpgradeNoConsumable(bought)!.borderColor);
        Assert.False(Player.IsFitted(Own, UpgradeLibrary.nonConsumableList.FindByName(bought)!));
        // One press is enough because the piece counts as chosen already. It wasn't fitted by the
        // purchase, as the vehicle's slots were full.
        Press(bought);
        Assert.True(Player.IsFitted(Own, UpgradeLibrary.nonConsumableList.FindByName(bought)!));
    }

    [Fact]
    public void Equipment_that_its_purchase_has_fitted_is_not_taken_off_by_the_next_click()
    {
        Player.GetPlayerData("")!.Level = 2;
        Earn(1000);
        Player.ClearSlots();
        Open();
        Press("INC_Drone2", "INC_Drone2", "INC_Drone2", "Buy", "Pay", "Back");
        // The purchase has used a free slot. The first press after it may only choose the piece,
        // so it is still fitted in the second round; the next press takes it off, which the third
        // round sees.
        foreach (var isFitted in (ReadOnlySpan<bool>)[true, true, false])
        {
            Assert.Equal(isFitted, Player.IsFitted(Own, UpgradeLibrary.nonConsumableList.FindByName("INC_Drone2")!));
            Press("INC_Drone2");
        }
    }

    [Fact]
    public void Equipment_that_its_purchase_has_fitted_but_that_rests_on_another_vehicle_is_used_there_by_the_next_click()
    {
        Player.GetPlayerData("")!.Level = 2;
        Earn(1000);
        // A vehicle with three slots has one left beside the two pieces added below. The drone
        // bought there takes the third place, which the player's first vehicle doesn't have, so
        // the drone rests on that one.
        var large = Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions()).Select(TankLibrary.GetTankDataForIndex)
            .First(static vehicle => vehicle.enabled && vehicle.maxSlots == 3);
        Player.SetTankUnlocked(large.id, pUnlock: true, "test", "test", pRestore: true, pAutoSave: false);
        Player.ClearSlots();
        foreach (var item in (string[])["INC_SeekEnemy", "INC_Mine"])
            Player.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(item)!, pMaxSlot: 3);
        var drone = UpgradeLibrary.nonConsumableList.FindByName("INC_Drone2")!;
        Open();
        Garage.SelectInitialTank(large.id, animated: false);
        GameLoop.StepFor(0.5);
        Press("INC_Drone2", "INC_Drone2", "INC_Drone2", "Buy", "Pay", "Back");
        Assert.True(Player.IsFitted(large.id, drone));
        Garage.SelectInitialTank(Own, animated: false);
        GameLoop.StepFor(0.5);
        Assert.False(Player.IsFitted(Own, drone));
        // The piece is still chosen from its purchase, so a single press moves it into a slot that
        // this vehicle has.
        Press("INC_Drone2");
        Assert.True(Player.IsFitted(Own, drone));
    }

    [Fact]
    public void The_mouse_shows_the_name_of_an_item_before_any_click()
    {
        Open();
        var tip = Scenes.FindAll<ItemNameTip>().Single();
        foreach (var (item, name) in (ReadOnlySpan<(string, string)>)[("INC_Mine", "Mine"), ("BOOST_Coins1", "Boosters")])
        {
            // The mouse only hovers, so the name must appear without the item being chosen.
            InputFeed.MoveMouse(FindShown(item).ScreenArea.Centre);
            GameLoop.StepFor(0.1);
            Assert.Equal((true, name), (tip.m_Plate.Object.Active, tip.m_Name.Text));
        }
        InputFeed.MoveMouse(FindShown("Back").ScreenArea.Centre);
        GameLoop.StepFor(0.1);
        Assert.False(tip.m_Plate.Object.Active);
    }

    [Fact]
    public void The_mouse_shows_why_equipment_rests()
    {
        Player.ClearSlots();
        // The vehicle has two slots, so the third piece is carried but rests; its slot has index
        // 2.
        foreach (var item in (string[])["INC_SeekEnemy", "INC_Mine", "INC_mgStand"])
            Player.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(item)!, pMaxSlot: 3);
        Open();
        InputFeed.MoveMouse(Garage.m_Slots[2].Rect.ScreenArea.Centre);
        GameLoop.StepFor(0.1);
        Assert.Equal(
            "Sentry gun isn't in use: this vehicle has too few slots", Scenes.FindAll<ItemNameTip>().Single().m_Name.Text);
    }

    [Fact]
    public void Left_and_right_turn_the_stage_while_it_is_framed_and_down_leads_away_from_it()
    {
        Open();
        // With the stage framed, left and right belong to it: they change the vehicle and must
        // leave the focus where it is. Only the vertical key may carry the focus off.
        Tap(Key.Up);
        GameLoop.StepFor(1);
        Focus.Set(Garage.m_PanelVehicle.Object);
        var first = Garage.lastVehicleId;
        Tap(Key.Right);
        GameLoop.StepFor(1);
        Assert.NotEqual(first, Garage.lastVehicleId);
        Tap(Key.Left);
        GameLoop.StepFor(1);
        Assert.Equal((first, Garage.m_PanelVehicle.Object), (Garage.lastVehicleId, Focus.Current));
        Tap(Key.Down);
        Assert.NotEqual(Garage.m_PanelVehicle.Object, Focus.Current);
    }

    [Fact]
    public void Equipment_fitted_among_its_upgrades_names_what_had_to_make_room()
    {
        Player.ClearSlots();
        foreach (var item in (string[])["INC_SeekEnemy", "INC_mgStand"])
            Player.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(item)!, pMaxSlot: 2);
        Open();
        // The new piece goes to the front and pushes the others back by one: the radar moves to
        // the second slot and the sentry gun, last in line, drops out.
        Press("INC_Mine", "Upgrades", "INC_Mine", "Buy");
        Assert.Equal(["INC_Mine", "INC_SeekEnemy"], Player.GetSlotsInUse(Own).Select(static item => item.itemName));
        Assert.True(WindowsManager.ExistToast("Sentry gun was removed to make room."));
    }

    [Fact]
    public void A_won_vehicle_is_news_in_the_garage_once_and_never_takes_the_place_of_the_chosen_one()
    {
        // The vehicle is won outside the garage, so the garage hears of it only when it opens.
        DailyRewards.SaveReward(new Reward(RewardType.Vehicle, "rhino", 1), "test", autoSave: false);
        var news = Strings.GetValue("UpgradePanel.tx_won", Strings.GetValue("vehicle.rhino"), 2, 2);
        Open();
        Assert.Equal((Own, true), (Garage.lastVehicleId, WindowsManager.ExistToast(news)));
        // Without this, the first visit's message could be mistaken for a repeated one on the
        // second visit.
        Windows.ClearToasts();
        GameLoop.StepFor(1);
        Press("Back", "Garage");
        Assert.Equal((Own, false), (Garage.lastVehicleId, WindowsManager.ExistToast(news)));
        Press("Next");
        Assert.Equal(("rhino", "Your vehicle 2 of 2"), (Garage.lastVehicleId, Garage.m_tx_place.Text));
    }

    [Fact]
    public void Equipment_bought_beside_a_vehicle_for_sale_is_meant_for_the_player_s_own_one()
    {
        Player.GetPlayerData("")!.Level = 2;
        Earn(1000);
        Open();
        // The vehicle on show has more slots than the player's own one. If the garage counted its
        // slots, it would find room for the drone, and the question would be the wrong one.
        var large = Garage.m_HorizontalScrollSnap.GetCellData()
            .First(static one => one.isLock && TankLibrary.GetTankDataForId(one.vehicleID).maxSlots > 2).vehicleID;
        Garage.SelectInitialTank(large, animated: false);
        GameLoop.StepFor(0.5);
        Press("INC_Drone2", "INC_Drone2", "INC_Drone2", "Buy");
        Assert.Contains($"The {Strings.GetValue($"vehicle.{Own}")} has no free slot", Question);
        Press("Pay");
        // The piece has been paid for but not fitted, so the button named Buy now fits it, and it
        // must do so on the player's own vehicle.
        Assert.Equal("Fit", Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>().textButton.Text);
        Press("Buy");
        Assert.True(Player.IsFitted(Own, UpgradeLibrary.nonConsumableList.FindByName("INC_Drone2")!));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chosen_booster_says_that_the_next_press_uses_it_beside_any_vehicle(bool isForSale)
    {
        // The booster is owned but not active, so the next press would start it.
        Player.AddConsumableItems(UpgradeLibrary.ConsumableList.FindByName("BOOST_Coins1")!, "test", pAutoSave: false);
        Open();
        if (isForSale)
            Press("Next");
        Press("BOOST_Coins1");
        Assert.EndsWith("Press again to use.", Garage.m_aboutItem.Text);
    }

    // Vehicles can arrive by a purchase on another device.
    [Theory]
    [InlineData("rhino")]
    [InlineData("hornet")]
    public void A_vehicle_that_another_device_has_bought_leaves_the_shown_one_in_the_middle(string arriving)
    {
        Open();
        Press("Next");
        Assert.Equal("hornet", Garage.lastVehicleId);
        // Another owned vehicle shifts the cells on the stage, and the shown one may itself change
        // from sale to owned. Neither may change what is in the middle.
        Player.SetTankUnlocked(arriving, pUnlock: true, "test", "test", pRestore: true, pAutoSave: false);
        GameLoop.StepFor(0.8);
        Assert.Equal("hornet", Garage.lastVehicleId);
        Assert.Equal("hornet", Garage.m_HorizontalScrollSnap.GetCurrentCellData().vehicleID);
        Press("Select");
        // If the shown vehicle is the one that arrived, it is owned now and Select takes it to the
        // main panel; otherwise it still has to be paid for.
        Assert.Equal(arriving == "hornet" ? "Main" : "Payment", CurrentPanel);
    }

    [Fact]
    public void A_save_of_another_device_leaves_the_players_item_chosen()
    {
        Player.AddDecalItems((DecalItem)UpgradeLibrary.DecalList.FindByName("Star")!, "test", pAutoSave: false);
        Player.AddDecal(Own, "Star", "");
        Open();
        Press("INC_Mine");
        // Joining an empty save changes nothing for the player, but the garage must cope with the
        // update without losing its choice.
        Player.MagerDataStore(new DataStore(), replace: false, join: true);
        GameLoop.StepFor(0.5);
        Assert.Equal("Upgrades", Garage.m_bb_upgrade.Caption().Text);
        // Since the mine is still chosen, this single press takes it off and only the other piece
        // remains in the slots.
        Press("INC_Mine");
        Assert.Equal(["INC_SeekEnemy"], Player.GetPlayerData("")!.slots.Select(static slot => slot.ID));
    }

    [Fact]
    public void New_prices_from_the_operator_change_neither_the_chosen_item_nor_the_one_that_is_being_paid()
    {
        Earn(1000);
        Open();
        Press("SelectTank");
        // The first change comes while an item is chosen, the second while the dialog is open. Pay
        // must still buy the engine that the dialog was opened for.
        ChangePrices();
        Assert.Equal(Garage.m_ColorUpgrade, Garage.GetUiCelUpgradeNoConsumable("SelectTank")!.borderColor);
        Press("SelectTank", "INC_Engine1", "Buy");
        ChangePrices();
        Press("Pay");
        Assert.True(Player.HaveUpgradeItemInTank(Own, "INC_Engine1"));

        static void ChangePrices()
        {
            TimeEventManager.PostNotification(GameConsts.K_EVENT_REMOVECONFIGCHANG);
            GameLoop.StepFor(0.5);
        }
    }

    [Fact]
    public void Equipment_goes_into_a_slot_and_out_again()
    {
        Open();
        // The vehicle carries a mine already. The first press only chooses the mine; the second one takes it off.
        Press("INC_Mine");
        Assert.EndsWith("Press again to take it off.", Garage.m_aboutItem.Text);
        Press("INC_Mine");
        Assert.False(Player.SlotsInUse("INC_Mine"));
        Assert.EndsWith("Press again to use.", Garage.m_aboutItem.Text);
        Press("INC_Mine");
        Assert.True(Player.SlotsInUse("INC_Mine"));
        // The garage saves the choice when the player leaves it.
        Press("INC_Mine", "Back");
        Restart();
        Assert.False(Player.SlotsInUse("INC_Mine"));
    }

    [Fact]
    public void Equipment_without_a_slot_in_this_vehicle_rests_and_can_change_places()
    {
        Player.ClearSlots();
        foreach (var item in (string[])["INC_SeekEnemy", "INC_mgStand", "INC_Mine"])
            Player.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(item)!, pMaxSlot: 3);
        Open();
        Assert.Equal("INC_SeekEnemy INC_mgStand (INC_Mine)", Shown());
        // The first press chooses the resting mine and the second fits it at the front. The others
        // move back by one, so the sentry gun is now the one without a slot.
        Press("INC_Mine", "INC_Mine");
        Assert.Equal("INC_Mine INC_SeekEnemy (INC_mgStand)", Shown());
        Assert.Contains("Sentry gun was removed to make room.", Scenes.FindAll<Label>().Select(static label => label.Text));
        Assert.Equal(
            ["INC_Mine", "INC_SeekEnemy"], Player.GetSlotsInUse(Garage.lastVehicleId).Select(static item => item.itemName));

        // Lists the visible slots in order, with the resting pieces in parentheses.
        string Shown() => string.Join(' ', Garage.m_Slots
            .Where(static slot => slot.Object.ActiveInTree)
            .Select(static slot => slot.isLock ? $"({slot.item!.itemName})" : slot.item!.itemName));
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("pt", 1024, 768)]
    public void A_worn_vehicle_hides_no_text_of_an_item_and_its_own_text_is_whole(string language, int width, int height)
    {
        Texts.Choose(Texts.Find(language)!);
        Window.Resize(width, height);
        // The wear brings up the repair, which shares the space with the description and so makes
        // the text most likely to collide.
        Player.decDurabilitySelectTank(Own, Player.CurrentUserID, 50);
        // The booster with the longest description.
        var booster = UpgradeLibrary.ConsumableList.familyList[0].m_itemList.Find(static one => one.itemName == "BOOST_Shield2")!;
        Player.AddConsumableItems(booster, "Test", pAutoSave: false);
        Open();
        foreach (var item in (string[])["INC_mgStand", "BOOST_Shield2", "Star"])
        {
            Press(item);
            var text = Garage.m_aboutItem;
            Assert.True(text.Text.Length > 0 && text.Object.ActiveInTree && Garage.m_bb_repair.Object.ActiveInTree);
            // Measures the height that the text needs when it is wrapped to the label's width.
            var wanted = text.Measure(text.Rect.Width);
            Assert.True(wanted.Y <= text.Rect.Height, $"\"{text.Text}\" needs {wanted} and has {text.Rect.Size}.");
            foreach (var button in (string[])["Back", "Upgrades"])
                Assert.False(FindShown(button).ScreenArea.Overlaps(text.Rect.ScreenArea), $"{text.Text} lies on {button}.");
        }
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("pt", 1024, 768)]
    public void A_message_lies_between_the_title_and_the_coins(string language, int width, int height)
    {
        Texts.Choose(Texts.Find(language)!);
        Window.Resize(width, height);
        Open();
        Windows.ClearToasts();
        WindowsManager.Toast(Strings.GetValue("UpgradePanel.tx_aboutWear", Strings.GetValue($"vehicle.{Own}")), 5);
        GameLoop.StepFor(2);
        // Proves that the message takes up a place on the screen; without one, the check for
        // overlaps would pass for nothing.
        Assert.NotEmpty(ScreenPlace.Taken);
        Assert.All((string[])["Title", "Coins"], name =>
            Assert.False(ScreenPlace.IsAnyIn(FindShown(name).ScreenArea, OverBattle.News), name));
    }

    [Fact]
    public void The_vehicle_stays_in_the_middle_when_the_window_gets_another_shape()
    {
        Open();
        Window.Resize(2560, 1080);
        GameLoop.StepFor(0.1);
        var stage = Garage.Object.GetAllInTree<SelectVehicleGlideScrollView>().Single();
        // Right after the resize, the chosen cell must lie at the stage's new centre, within one
        // unit.
        Assert.Equal(
            stage.Object.Require<UiRect>().ScreenArea.Centre.X,
            stage.GetCurrentCell()!.Object.Require<UiRect>().ScreenArea.Centre.X, 1f);
    }

    [Fact]
    public void Upgrades_and_their_ranks_move_together_when_the_window_gets_another_shape()
    {
        Open();
        Press("Upgrades");
        var grid = Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>();
        var wide = Places();
        Window.Resize(960, 720);
        GameLoop.StepFor(0.1);
        var narrow = Places();
        Assert.NotEqual(wide, narrow);
        // Opening the panel anew lays it out for the narrow window from scratch. The places must
        // equal those after the live resize, so nothing was left behind by it.
        Press("Back", "Upgrades");
        Assert.Equal(Places(), narrow);

        // Collects the centres of the cells together with the points of both sets of lines, so
        // that a line that fails to move with its cells is noticed.
        Vector2[] Places() =>
        [
            .. grid.m_ScrollDetail.Content!.Object.GetAllInTree<UiRect>().Select(static rect => rect.ScreenArea.Centre),
            .. grid.m_openLines.Points, .. grid.m_UILineRender.Points,
        ];
    }

    [Theory]
    [InlineData("en", 1280, 720, "Needs rank First Sergeant", "5,500")]
    [InlineData("pt", 1024, 768, "Exige a patente Primeiro-Sargento", "5.500")]
    public void The_button_of_a_vehicle_for_a_higher_rank_names_that_rank_and_the_price(
        string language, int width, int height, string rank, string price)
    {
        Texts.Choose(Texts.Find(language)!);
        Window.Resize(width, height);
        Open();
        Garage.SelectInitialTank("grizzly", animated: false);
        GameLoop.StepFor(0.5);
        var caption = Garage.m_bb_select.Caption();
        Assert.StartsWith(rank, caption.Text);
        Assert.EndsWith(price, caption.Text);
        // The huge width keeps the text from wrapping, so this compares its full length with the
        // button.
        Assert.True(caption.Measure(10000).X <= Garage.m_bb_select.Rect.Width);
        Assert.False(Garage.m_bb_select.Interactable);
    }

    [Fact]
    public void Only_a_vehicle_that_is_owned_shows_slots()
    {
        Open();
        Assert.Equal(1, Garage.m_slotsGroup.Alpha);
        // The next vehicle is for sale. Its slots are hidden through the group's alpha and must
        // come back with the player's own vehicle.
        Press("Next");
        Assert.Equal(0, Garage.m_slotsGroup.Alpha);
        Press("Previous");
        Assert.Equal(1, Garage.m_slotsGroup.Alpha);
    }

    [Fact]
    public void Equipment_that_the_vehicle_carries_already_is_not_offered_again()
    {
        Open();
        Press("INC_Mine", "Upgrades");
        var button = Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>().m_bb_Select;
        Assert.Equal((false, "In use"), (button.Interactable, button.Caption().Text));
        // The slots are emptied behind the panel's back, so it is opened again to refresh. The
        // button stays the same object, so the reference taken above still holds.
        Player.ClearSlots();
        Press("Back", "Upgrades");
        Assert.Equal((true, "Fit"), (button.Interactable, button.Caption().Text));
    }

    [Fact]
    public void Upgrades_for_sale_show_coins_and_those_that_need_a_rank_or_another_upgrade_a_padlock()
    {
        // With this many coins, price can't be the reason for a padlock.
        Earn(10_000);
        Open();
        Assert.Equal((Icons.Coins, Icons.Lock), (MarkOf("INC_mgStand"), MarkOf("INC_Drone2")));
        Press("Upgrades");
        Assert.Equal((Icons.Coins, Icons.Lock), (MarkOf("INC_Engine1"), MarkOf("INC_Engine3")));
        Press("Back", "Back");
        // The higher rank unlocks the drone, but the third engine keeps its padlock because it
        // also needs the engine before it.
        Player.GetPlayerData("")!.Level = 6;
        Open();
        Assert.Equal(Icons.Coins, MarkOf("INC_Drone2"));
        Press("Upgrades");
        Assert.Equal((Icons.Coins, Icons.Lock), (MarkOf("INC_Engine1"), MarkOf("INC_Engine3")));
        // This is the grid's own list and not a copy, so its count grows when the purchase opens a
        // way. The two points added are the ends of one new line.
        var way = Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>().m_openLines.Points;
        var before = way.Count;
        Press("INC_Engine1", "Select");
        Assert.Equal("Buy \"Tuned engine\"?", Question);
        Press("Pay");
        Assert.Equal((Icons.Coins, before + 2), (MarkOf("INC_Engine3"), way.Count));

        string MarkOf(string item) => FindShown(item).Object.Require<UICelUpgInventory>().m_imgLock.Require<Label>().Text;
    }

    [Fact]
    public void Boosters_show_a_padlock_as_long_as_they_need_a_rank()
    {
        Open();
        Press(UpgradeLibrary.ConsumableList.familyList[0].m_itemList[0].itemName, "Upgrades");
        var cells = Windows.currentPanel!.Object.Require<UILayoutGridUpgrade>().m_Detail.Object.GetAllInTree<UICelUpgInventory>();
        // Both states must occur among the cells, or the comparison with the rank would prove only
        // half of the rule.
        Assert.Equal([false, true], cells.Select(static cell => cell.m_imgLock.Active).Distinct().Order());
        Assert.All(cells, cell => Assert.Equal(cell.item!.minLevel > Player.Level, cell.m_imgLock.Active));
    }

    [Fact]
    public void The_player_applies_and_removes_paint_without_leaving_the_vehicle()
    {
        var paint = UpgradeLibrary.skinList.familyList[0].m_itemList[0];
        Player.AddSkinItems(paint, "test", pAutoSave: false);
        Open();
        Use(paint.itemName);
        Assert.Equal(
            (paint.itemName, paint.itemName), (Player.SelectedSkin(Own), Garage.m_HorizontalScrollSnap.GetCellData()[0].skin));
        // The paint is still chosen, so a single press is enough to take it off again.
        Press(paint.itemName);
        Assert.Equal("", Player.SelectedSkin(Own));
    }

    [Fact]
    public void A_decal_replaces_the_one_that_has_the_same_place_on_the_vehicle()
    {
        // The two flags share one place on the vehicle, so the second replaces the first. The star
        // has another place and stays beside the flag.
        string[] flags = ["Brazil", "Japan"];
        foreach (var flag in flags)
            Player.AddDecalItems((DecalItem)UpgradeLibrary.DecalList.FindByName(flag)!, "test", pAutoSave: false);
        Open();
        foreach (var flag in flags)
        {
            Use(flag);
            Assert.Equal(flag, Player.SelectedDecal(Own, pPatentDecal: false));
        }
        Player.AddDecalItems((DecalItem)UpgradeLibrary.DecalList.FindByName("Star")!, "test", pAutoSave: false);
        Use("Star");
        // Several decals are kept in one text, separated by semicolons; their order doesn't matter
        // here.
        Assert.Equal(["Japan", "Star"], Player.SelectedDecal(Own, pPatentDecal: false).Split(';').Order());
    }

    [Fact]
    public void What_a_player_has_fitted_and_painted_is_there_after_a_restart()
    {
        var paint = UpgradeLibrary.skinList.familyList[0].m_itemList[0];
        Player.AddSkinItems(paint, "test", pAutoSave: false);
        GameLoop.StepFor(1);
        Open();
        Use(paint.itemName);
        Press("Back");
        // Kept by name, so that the paint is looked up on the same vehicle after the restart.
        var vehicle = Own;
        Restart();
        Assert.Equal(paint.itemName, Player.SelectedSkin(vehicle));
    }

    [Fact]
    public void A_third_booster_waits_until_one_of_two_has_run_out()
    {
        var boosters = UpgradeLibrary.ConsumableList.familyList[0].m_itemList.Take(3).ToArray();
        foreach (var booster in boosters)
            Player.AddConsumableItems(booster, "test", pAutoSave: false);
        Player.addInBuffer(boosters[0]);
        Player.addInBuffer(boosters[1]);
        var active = Player.GetBuffersInUse();
        // Writes the shortened time back into the player's own list, so that the second item's
        // ring is half full while the first is still at 1.
        active[1] = active[1] with { timeLeft = active[1].timeLeft / 2 };
        Open();
        Assert.Equal(
            [1, 0.5f],
            boosters.Take(2).Select(booster => MathF.Round(
                ((Image)FindShown(booster.itemName).Object.Require<UICelUpgInventory>().m_imgUsing).FillAmount, 1)));
        // With two boosters active, the second press must give the reason instead of opening the
        // question.
        Use(boosters[2].itemName);
        Assert.Equal(("Garage", false), (CurrentPanel, Player.BufferInUse(boosters[2].itemName)));
        Assert.EndsWith("This one can start when one of them ends.", Garage.m_aboutItem.Text);
        Earn(1000);
        Press("Upgrades", boosters[0].itemName, "Buy");
        Assert.Contains("This one can start when one of them ends.", Question);
        Press("Cancel", "Back", boosters[2].itemName);
        // One of the two has ended, so the next press on the waiting booster may open the
        // question.
        Player.RemoveBuffer(boosters[0].itemName);
        Press(boosters[2].itemName);
        Assert.Equal("UseItem", CurrentPanel);
        // The player answers after another device has started a booster.
        Player.AddConsumableItems(boosters[0], "test", pAutoSave: false);
        Player.addInBuffer(boosters[0]);
        // The rule has to be checked again when the player answers: two boosters are active once
        // more, so this Yes must not start a third.
        Press("Yes");
        Assert.Equal([true, true, false], boosters.Select(static booster => Player.BufferInUse(booster.itemName)));
    }

    [Fact]
    public void A_booster_works_after_a_question_and_shows_its_remaining_time()
    {
        var booster = UpgradeLibrary.ConsumableList.FindByName("BOOST_Coins1")!;
        Player.AddConsumableItems(booster, "test", pAutoSave: false);
        Open();
        Use(booster.itemName);
        Assert.Equal("UseItem", CurrentPanel);
        Press("No");
        Assert.False(Player.BufferInUse(booster.itemName));
        Assert.EndsWith("Press again to use.", Garage.m_aboutItem.Text);
        // The refused booster is still chosen, so one press asks again. After Yes it is active and
        // no longer in stock.
        Press(booster.itemName, "Yes");
        Assert.DoesNotContain("Press", Garage.m_aboutItem.Text);
        Assert.Equal(
            ("Garage", true, false),
            (CurrentPanel, Player.BufferInUse(booster.itemName), Player.HaveConsumableItem(booster.itemName)));
    }

    [Fact]
    public void A_player_who_comes_back_with_a_first_booster_reads_how_to_use_it()
    {
        Earn(80);
        Open();
        // The player has none of these yet, so a second press can't use one and leads to what is
        // for sale.
        Press("BOOST_Coins1");
        Assert.EndsWith("Press again to see what there is to buy.", Garage.m_aboutItem.Text);
        Press("Upgrades", "BOOST_Coins1", "Buy", "Pay");
        Assert.Equal("UseItem", CurrentPanel);
        Assert.StartsWith("Bought! You have 1 × Lucky coin now.", Windows.m_ConfirmPanel!.Object.Require<UIConfirmUsing>().msg);
        Press("No");
        var grid = Windows.m_Upgrade_Panel2!.Object.Require<UILayoutGridUpgrade>();
        // Although the player answered No, the purchase stands and the cell counts one booster in
        // stock.
        Assert.Equal("1", grid.detail.Object.Find("BOOST_Coins1")!.Require<UICelUpgInventory>().tx_count.Text);
        Press("Back");
        Assert.EndsWith("Press again to use.", Garage.m_aboutItem.Text);
    }

    [Fact]
    public void A_player_who_buys_another_of_an_active_booster_is_not_asked_to_start_it()
    {
        Earn(1000);
        Open();
        Press("BOOST_Coins1", "Upgrades", "BOOST_Coins1", "Buy", "Pay", "Yes");
        Assert.True(Player.BufferInUse("BOOST_Coins1"));
        // The first booster was used up by Yes, so this second one is the only one in stock. As
        // its kind is active already, the upgrades stay in front and no question follows.
        Press("Buy", "Pay");
        Assert.Equal(("Upgrades", 1), (CurrentPanel, Player.GetMyConsumableItem("BOOST_Coins1")!.count));
    }

    [Fact]
    public void A_panel_can_ask_the_garage_for_a_choice_among_some_vehicles()
    {
        var chosen = "";
        // Opens the garage for another panel's sake: it shows only the listed vehicles, reports
        // the choice through the callback and leaves as soon as one is selected.
        Windows.ShowmUpgradePanel(
            "rhino", enumInitialFocus.selectButton, null, vehicle => chosen = vehicle, hideCurrentPanel: true,
            goBackWindowsWhenSelectTank: true, showVehicles: ["rhino", Own]);
        GameLoop.StepFor(0.5);
        Assert.Equal((2, "rhino"), (Garage.m_HorizontalScrollSnap.GetCellData().Count, Garage.lastVehicleId));
        // A look at another panel doesn't end that choice.
        Press("Previous", "User", "Back", "Select");
        Assert.Equal((Own, "Main"), (chosen, CurrentPanel));
        // An ordinary visit must not inherit the short list.
        Open();
        Assert.Equal(TankLibrary.GetNumberOfDefinitions(), Garage.m_HorizontalScrollSnap.GetCellData().Count);
    }

    [Fact]
    public void A_panel_that_asked_for_a_vehicle_hears_of_none_that_is_chosen_after_the_player_went_back()
    {
        var chosen = "";
        Windows.ShowmUpgradePanel(
            "rhino", enumInitialFocus.selectButton, null, vehicle => chosen = vehicle, hideCurrentPanel: true,
            goBackWindowsWhenSelectTank: true);
        GameLoop.StepFor(0.5);
        // Going back ends the request. If the callback were kept, the selection in the next,
        // ordinary visit would still reach the panel that had asked.
        Press("Back");
        Open();
        Assert.Equal(Own, Garage.lastVehicleId);
        Press("Select");
        Assert.Equal("", chosen);
    }

    [Fact]
    public void The_scene_behind_the_garage_is_drawn_again_when_it_closes()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        // The garage's background covers the scene, so the camera's mask is set to 0 while it is
        // open. The former mask has to return by both ways out, a direct change to the match's
        // display and the way back to the main panel.
        var layers = camera.LayerMask;
        Open();
        Assert.Equal(0, camera.LayerMask);
        Windows.ChangeTo(Windows.m_HUDPanel, saveHistory: true); // the match's display has no background
        Assert.Equal(layers, camera.LayerMask);
        Windows.BackToMainPanel();
        GameLoop.StepFor(0.5);
        Assert.Equal(layers, camera.LayerMask);
    }

    private void Open() => Press("Garage");

    /// <summary>
    /// Expects the next vehicle to be one that the player doesn't own. It has to be on show before
    /// the coins are earned, because its price is looked up by the garage's current vehicle; a
    /// player without coins is left with none.
    /// </summary>
    private void BuyNextVehicle()
    {
        Press("Next");
        Earn(TankLibrary.GetTankDataForId(Garage.lastVehicleId).cost);
        Press("Select", "Pay");
    }

    /// <summary>
    /// Includes the upgrades fitted to the player's vehicle but leaves out the effect of wear, so
    /// that only a purchase can change the result.
    /// </summary>
    private static float SpeedOf(string vehicle) =>
        Player.GetUnlockedTank(vehicle).ApplyAddOn(TankLibrary.GetTankDataForId(vehicle), applyDebuffer: false).speed;

    /// <summary>
    /// A new id for each call keeps two equal amounts from counting as one and the same payment.
    /// </summary>
    private static void Earn(int coins) => Player.AddCurrency(coins, "test", Guid.NewGuid().ToString(), pAutoSave: false);

    /// <summary>Chooses an item with the first click and uses it with the second.</summary>
    private void Use(string item) => Press(item, item);

    /// <summary>
    /// Clicks the controls one after the other. The 0.7 seconds after each let panels change and
    /// cells glide into place, since the next name may belong to a control that appears only then.
    /// </summary>
    private void Press(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
        {
            Click(name);
            GameLoop.StepFor(0.7);
        }
    }
}
