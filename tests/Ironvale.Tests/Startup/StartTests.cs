/*
 * Checks the ways from the menus into a battle and back, starting from the main menu. Some tests
 * watch loading and restarts, others press the main button or compare the shop with the equipment
 * that matches know. The rest play a match through StartMatch and Kill, leave it, and wait for the
 * lobby scene before they look at points, ranks and leftover controls. That wait matters, because
 * the round is booked and the battle removed on the way to the menus.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Startup;

public class StartTests : MatchTest
{
    [Fact]
    public void The_loading_panel_shows_the_progress_of_the_next_scene()
    {
        var windows = WindowsManager.Instance!;
        Assert.Same(windows.mainPainel, windows.currentPanel);

        var bar = windows.loadPanel!.Object.Require<UIPanelLoading>().sliderProgress;
        bar.Value = 0;
        // With a maximum of 2 and a padding of 0.5, the bar has to stop at 1.5. A loader that
        // ignored either number would end elsewhere.
        bar.Maximum = 2;
        var next = new SceneObject("Next").Add<InitNextScene>();
        var shown = new List<float>();
        next.m_NextScene = Map;
        next.m_SliderPading = 0.5f;
        // Each look at the scene also records the bar, so the list holds its whole course up to
        // the change of scene.
        StepUntil(() =>
        {
            shown.Add(bar.Value);
            return Scenes.ActiveName == Map;
        });
        GameLoop.Step();

        // Equal to its sorted copy, the list never falls. More than two different values mean that
        // the bar moved on the way and didn't just jump from start to end.
        Assert.Equal(shown.Order(), shown);
        Assert.True(shown.Distinct().Count() > 2);
        Assert.Equal(1.5f, bar.Value);
        Assert.False(next.IsAlive());
    }

    [Fact]
    public void Without_a_master_server_the_next_start_asks_nobody_to_sign_in()
    {
        Front.Restart();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Leaves time for a sign-in panel to open, so that the main panel below is still there
        // because nobody asked.
        GameLoop.StepFor(3);
        Assert.Same(Windows.mainPainel, Windows.currentPanel);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_main_button_of_keys_and_pads_starts_a_battle(bool withPad)
    {
        GameLoop.StepFor(2);
        if (withPad)
        {
            var pad = new InputDevice("Pad");
            // The pad has to be attached before its button can be tapped.
            InputFeed.Attach(pad);
            InputFeed.Tap(pad, PadControl.Action1);
        }
        else
        {
            InputFeed.Tap(Key.Enter);
        }
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Assert.Equal(8, GameManager.s_Tanks.Count);
    }

    [Fact]
    public void New_players_have_a_vehicle_of_their_own_and_mines_in_their_first_battle()
    {
        StartMatch("FreeForAll");
        GameLoop.StepFor(1);
        var tank = Own.m_Instance;
        Assert.Equal(
            ("armorcar", 100),
            (tank.Require<LandVehicle>().vehicleID, PlayerDataManager.Instance!.SelectedDurabilit("armorcar")));
        // The player has bought nothing in this test, so the mines have to come with the new
        // profile.
        Assert.True(tank.Require<SecondaryWeapon>().Laucher());
        Assert.False(PlayerDataManager.Instance.ShowInitialTutorial);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_shop_offers_exactly_the_equipment_that_matches_know()
    {
        // Items without an artefact type are no equipment for matches and are left out.
        var all = UpgradeLibrary.nonConsumableList.familyList.SelectMany(static family => family.m_itemList)
            .Where(static item => item.artefactType != ArtefactType.none).ToArray();
        // A negative index means that the library doesn't know the type. Such items must not be
        // offered.
        var equipment = all.Where(static item => ArtefactLibrary.Instance!.GetIndexForId(item.artefactType) >= 0).ToArray();
        Assert.DoesNotContain(all.Except(equipment), static item => item.Enabled);
        // Makes sure that the list isn't empty, since Assert.All would pass without a single item.
        Assert.Contains(equipment, static item => item.itemName == GameConsts.k_INC_Mine);
        Assert.All(equipment, static item => Assert.Equal(
            (true, ArtefactLibrary.Instance!.GetDataForId(item.artefactType).weapon), (item.Enabled, item.weaponID)));
    }

    [Fact]
    public void A_match_that_ends_books_the_round_and_the_rank_that_follows()
    {
        // Ten kills at 400 points each lead from 12,000 to 16,000, which brings rank 3.
        PlayerDataManager.Instance!.GetPlayerData("")!.Points = 12_000;
        var match = StartMatch("FreeForAll");
        for (var kills = 0; kills < 10; kills++)
        {
            Kill(Bots.First(static bot => bot.IsAlive), Own);
            // First throws if no bot is alive, so the next kill waits until one is.
            StepUntil(() => Bots.Any(static bot => bot.IsAlive));
        }
        // Leaves time for the results with their "Menu" button to appear.
        GameLoop.StepFor(6);
        Click("Menu");
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.Step();
        var player = PlayerDataManager.Instance!.GetPlayerData("")!;
        Assert.Equal((16_000u, 3), (player.Points, player.Level));
        Assert.Contains(player.coinsTransactions, static entry => entry.source == "Level UP 2");
    }

    [Fact]
    public void The_round_is_booked_when_the_player_gives_up()
    {
        StartMatch("FreeForAll");
        Kill(Bots.First(), Own);
        // Switched on by hand, so that the check at the end shows that leaving the battle switches
        // them off.
        TouchControl.AreEnabled = true;
        LobbyManager.Instance!.StopClbk();
        // The battle goes on until the menus are ready, so the player's tank can still be destroyed.
        Kill(Own, Bots.First(static bot => bot.IsAlive));
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        // The points of one kill, booked once, although the player was destroyed after giving up.
        Assert.Equal(400u, PlayerDataManager.Instance!.GetPlayerData("")!.Points);
        Assert.Null(GameManager.Instance);
        Assert.False(WindowsManager.Instance!.inGameScene);
        Assert.False(TouchControl.AreEnabled);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void No_touch_controls_are_in_the_menus_even_if_a_pad_is_lost_on_the_way_there()
    {
        StartMatch("FreeForAll");
        LobbyManager.Instance!.StopClbk();
        // Losing the pad hands the player over to touch while the menus are loading, which must
        // not bring the touch controls back.
        MyInputManager.Instance!.RemoveDeviceFromPlayer(1);
        MyInputManager.Instance.AssingDeviceToPlayer(1, InputDevices.Touch);
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.False(TouchControl.AreEnabled);
    }
}
