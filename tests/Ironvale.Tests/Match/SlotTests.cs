/*
 * Checks that the items and boosters a player has chosen reach the tank in battle, and that the
 * display and the pause menu agree with them. The tests first fill the profile through
 * PlayerDataManager, then start a match, since the equipment is expected to be on board from its
 * beginning. Where the choice matters, the slots are cleared first so that nothing chosen earlier
 * joins in. ReadPause and Shown read the texts that the player would see.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Shields;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Combat.Equipment;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class SlotTests : MatchTest
{
    [Fact]
    public void Equipment_from_an_item_and_from_a_booster_appears_once()
    {
        var player = PlayerDataManager.Instance!;
        // The call needs an array to work on by reference; the test has no use for it afterwards.
        IItemUpgrade[] owned = [];
        var generator = UpgradeLibrary.nonConsumableList.FindByName("INC_ShieldGenerator4")!;
        player.AddNonConsumableItems("", generator, ref owned, "test", pAutoSave: false);
        player.ClearSlots();
        player.addInSlot(generator, pMaxSlot: 2);
        var booster = UpgradeLibrary.ConsumableList.FindByName("BOOST_Shield2")!;
        player.AddConsumableItems(booster, "test", pAutoSave: false);
        player.addInBuffer(booster);

        StartMatch("FreeForAll");
        // The item in the slot and the booster in the buffer both bring a shield generator, yet
        // the scene may hold just one.
        Assert.Single(Scenes.FindAll<OwnerShieldAutoRegeneration>());
    }

    [Fact]
    public void A_booster_helps_the_tank_also_when_it_comes_back()
    {
        var player = PlayerDataManager.Instance!;
        player.ClearSlots();
        var booster = UpgradeLibrary.ConsumableList.FindByName("BOOST_Shield2")!;
        player.AddConsumableItems(booster, "test", pAutoSave: false);
        player.addInBuffer(booster);
        StartMatch("FreeForAll");
        Assert.Single(Scenes.FindAll<OwnerShieldAutoRegeneration>());
        Kill(Own, null);
        // The death has to be awaited first: while the tank is still alive, the next wait would
        // end at once and nothing would have come back.
        StepUntil(static () => !Own.IsAlive);
        StepUntil(static () => Own.IsAlive);
        GameLoop.StepFor(0.5);
        // One generator, owned by the present tank, shows both that the booster came along and
        // that none was left behind by the destroyed one.
        Assert.Equal(Own.m_Instance, Assert.Single(Scenes.FindAll<OwnerShieldAutoRegeneration>()).owner);
    }

    [Fact]
    public void The_equipment_of_a_large_vehicle_rests_while_a_small_one_fights()
    {
        Depot.FitLargeVehicle();
        StartMatch("FreeForAll");
        Assert.Equal("TankMine", Depot.OnBoard);
        Assert.StartsWith("EnemyFinder of ", Depot.OnThisDevice());
        // A comma would mean a second entry in the list, so this makes sure that the finder is the
        // only equipment at work.
        Assert.DoesNotContain(",", Depot.OnThisDevice());
    }

    /// <summary>
    /// In the last row the text for B is that of INC_mgStand, the second item added, and a hint for
    /// changing equipment follows because there are two.
    /// </summary>
    [Theory]
    [InlineData("B Lay a mine", "INC_Mine")]
    [InlineData("B Place equipment", "INC_mgStand")]
    [InlineData("B Place equipment 2 Change equipment", "INC_Mine", "INC_mgStand")]
    public void The_pause_explains_how_to_use_the_equipment_on_board(string expected, params string[] equipment)
    {
        var player = PlayerDataManager.Instance!;
        player.ClearSlots();
        foreach (var name in equipment)
        {
            IItemUpgrade[] owned = [];
            var item = UpgradeLibrary.nonConsumableList.FindByName(name)!;
            player.AddNonConsumableItems("", item, ref owned, "test", pAutoSave: false);
            player.addInSlot(item, pMaxSlot: 2);
        }
        StartMatch("FreeForAll");
        Assert.Contains(
            $"Turn the turret {expected} Space Fire, hold for more range Click Fire there C Turret ahead", ReadPause());
    }

    [Fact]
    public void The_pause_explains_no_turret_for_a_vehicle_with_a_fixed_gun()
    {
        PlayerDataManager.Instance!.SelectedTank = "boar";
        StartMatch("FreeForAll");
        // The first letter is left out so that both "Turret" and "turret" would be found.
        Assert.DoesNotContain("urret", ReadPause());
    }

    [Fact]
    public void The_next_battle_begins_with_all_mines_and_shows_none_of_the_last_one()
    {
        StartMatch("FreeForAll");
        Assert.Equal("3", Shown);
        // Laying one mine brings the count from 3 to 2. A 2 in the next match would therefore be
        // left over from this one.
        InputFeed.Tap(Key.B);
        GameLoop.StepFor(0.5);
        Assert.Equal("2", Shown);
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);

        LobbyManager.Instance.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName("WHITE_WOLF")!);
        LobbyManager.Instance.startSinglePlay("");
        var shown = new List<string>();
        // The condition also records each new text while it waits. A count under a fully opaque
        // fading screen is skipped, because the player can't see it.
        StepUntil(() =>
        {
            var isCovered = HUDPanel.Instance!.m_FadingScreen is { Object.ActiveInTree: true, Alpha: 1 };
            if (GameManager.Instance is not null && !isCovered && Shown != shown.LastOrDefault())
                shown.Add(Shown);
            return GameManager.Instance is { state: GameState.Playing };
        }, 20);
        // The empty text comes from the time before the count is displayed. A leftover would make
        // the list "", "2", "3" or begin it with "2".
        Assert.Equal(["", "3"], shown);
    }

    /// <summary>
    /// Opens the pause menu with Escape and leaves it open, so it can be called once in a match.
    /// The texts of all keyboard labels are joined by spaces, which is why the expected strings run
    /// keys and explanations together.
    /// </summary>
    private static string ReadPause()
    {
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        var hint = Windows.currentPanel!.Object.GetInTree<UIControlsHint>()!;
        return string.Join(' ', hint.m_Keyboard.GetAllInTree<Label>().Select(static label => label.Text));
    }

    /// <summary>
    /// A hidden count gives an empty text, whatever its label still contains.
    /// </summary>
    private static string Shown => HUDPanel.Instance!.m_tx_Mines is { Object.ActiveInTree: true } mines ? mines.Text : "";
}
