/*
 * Plays the game by clicks on its panels and checks which bookings end up in the player's ledger.
 * Press looks up buttons by name and hands their rectangles to Click, while Wear and AwaitMenu
 * bring the game into the state that the next clicks need. The first test compares the ledger in
 * memory, turned into text by Describe. The second reads the stored data through ReadSaved, to
 * learn whether a booking was saved without being asked for. The steps of a test build on each
 * other, since prices, boosters and boxes depend on what was bought or won before.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

/// <summary>
/// A player buys, repairs, wins, is promoted and opens a box, by clicks on the panels. Each entry of the ledger, the list of all
/// changes of coins, points, boxes and boosters, is compared.
/// </summary>
public class WholeLedgerTests : MadeUpLevel
{
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// Looked up anew at each use, so it follows the user who is current at that moment. It throws
    /// if that user has no data.
    /// </summary>
    private static List<Transactions> Ledger => Player.GetPlayerData(Player.CurrentUserID)!.coinsTransactions;

    [Fact]
    public void Whatever_a_player_buys_and_wins_is_booked_once_and_under_its_own_name()
    {
        // Entries that exist before the test are skipped in the comparison, so only the bookings
        // made from here on count.
        var begun = Ledger.Count;
        Player.AddCurrency(5000, "test", "gift", pAutoSave: false);
        // Set directly and therefore without a booking. The points of the battle below then lead
        // to the entries for levels 3 and 4.
        Player.GetPlayerData("")!.Level = 2;

        // A vehicle, and things of all kinds.
        Press("Garage", "Next", "Select", "Pay");
        Press("Star", "Star", "Buy", "Pay", "Back");
        Press("Meadow", "Meadow", "Buy", "Pay", "Back");
        Press("SelectTank", "SelectTank", "INC_Engine1", "Buy", "Pay", "Back");
        Press("INC_Mine", "Upgrades", "INC_MineMore2", "Buy", "Pay", "Back");
        // Gives three entries: the price of 80, one booster more, and one booster less when it is
        // used. From then on winnings are followed by a booster entry of a quarter, where halves
        // go to the even number: 130 gives 32 (32.5) and 190 gives 48 (47.5).
        Press("BOOST_Coins1", "BOOST_Coins1", "Buy", "Pay", "Yes", "Back");

        // A repair in the garage, and one that takes all coins of a poor player.
        Wear(50);
        Press("Repair", "Pay", "Back");
        // Leaves exactly 30 coins. Of the 5000, purchases took 1530 and the first repair 30, so
        // 3440 are left and 3410 are removed.
        Player.RemoveCurrency(Player.Currency - 30, "test", "spent again", pAutoSave: false);
        Wear(90);
        Press("Play");
        Click(Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Coins.Rect);
        // The tank is whole again although only 30 coins were left; the ledger shows -30 for this
        // repair too.
        Assert.Equal(100, Player.SelectedDurabilit(Player.SelectedTank));
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        LobbyManager.Instance!.StopClbk();
        AwaitMenu();

        // A battle that brings a new rank.
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        // Coins and points must come before the kill, because with a kill limit of 1 that kill
        // decides the battle.
        Earn(100, 30);
        Player.AddRoundPoints("", 20_000);
        Kill(Bots.First(), Own);
        GameLoop.StepFor(6);
        Press("Menu");
        AwaitMenu();
        GameLoop.StepFor(2);
        Press("Continue");

        // A level with a star, and with coins that arrive after its end.
        Play(
            lives: 1, static level => level.Add<GetToLocation>().reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 75),
            static level => level.Add<DontDie>().reward = new Reward(RewardType.Bonus, "WOOD_BOX", 1));
        // These 9 coins are booked at the end of the level. The 5 that follow once the end panel
        // is open get a Round_S entry of their own, after those of the objectives.
        Earn(9);
        Enter(important: false);
        StepUntil(static () => Windows.m_LevelEndPlayer!.Object.Active);
        Earn(5);
        GameLoop.StepFor(7);
        Press("Menu");
        AwaitMenu();
        Windows.BackToMainPanel();
        GameLoop.StepFor(2);

        // Opens the wooden box won in the level: one entry takes the box away, the next brings its
        // coins.
        Press("Gift", "Crate 0");
        // The text is compared as a whole, so a missing, doubled or misplaced entry fails as well
        // as a wrong amount.
        Assert.Equal(
            """
            test | gift | 5000 0
            Bay - hornet | Tutorial - hornet | -600 0
            Bay - Star | Tutorial - Star | -100 0
            Bay - Meadow | Tutorial - Meadow | -300 0
            Bay - INC_Engine1 | Tutorial - hornet - INC_Engine1 | -150 0
            Bay - INC_MineMore2 | Tutorial - INC_MineMore2 | -300 0
            Bay - BOOST_Coins1 | new | -80 0
            Game - BOOST_Coins1 | new | 0 0 | 1 BOOST_Coins1
            Spent - BOOST_Coins1 | new | 0 0 | -1 BOOST_Coins1
            Bay - Rapair Tank - hornet | new | -30 0
            test | spent again | -3410 0
            Bay - Rapair Tank - hornet | new | -30 0
            Round_M | new | 130 20400
            Booster - Round_M | new | 32 0
            Level UP 3 | Level UP 3 | 300 0
            Booster - Level UP 3 | Level UP 3_Booster | 75 0
            Level UP 4 | Level UP 4 | 300 0
            Booster - Level UP 4 | Level UP 4_Booster | 75 0
            Round_S | new | 9 0
            Booster - Round_S | new | 2 0
            BonusLevel - GOLD | new | 75 0
            Booster - BonusLevel - GOLD | new | 19 0
            BonusLevel | BonusLevel_test_objective_1 | 0 0 | boxes 1 0 0
            BonusLevel - WOOD_BOX | new | 0 0
            BonusLevel - GOLD | new | 10 0
            Booster - BonusLevel - GOLD | new | 2 0
            Round_S | new | 5 0
            Booster - Round_S | new | 1 0
            DailyReward | new | 0 0 | boxes -1 0 0
            BoxReward - GOLD | new | 190 0
            Booster - BoxReward - GOLD | new | 48 0
            """,
            string.Join('\n', Ledger.Skip(begun).Select(Describe)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_a_player_earns_after_the_end_of_a_level_is_saved_at_once()
    {
        Front.Restart("-ads");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Play(lives: 1, static level => level.Add<GetToLocation>());
        Earn(100);
        Enter(important: false);
        StepUntil(static () => Windows.m_LevelEndPlayer!.Object.Active);
        GameLoop.StepFor(7);
        Press("Video");
        GameLoop.StepFor(7);
        InputFeed.Tap(Key.Enter);
        GameLoop.StepFor(2);
        // Nothing in the test asks for saving, so the entry is found only if the game has stored
        // it by itself.
        Assert.Equal("AdRewarded_endLevel", ReadSaved().coinsTransactions[^1].source);

        // These coins were still on their way.
        Earn(5);
        // Called without a step in between, so the 5 coins must be booked and saved by this call.
        GameManager.Instance!.HandlePlayAgain();
        Assert.Equal(("Round_S", 5), (ReadSaved().coinsTransactions[^1].source, ReadSaved().coinsTransactions[^1].coins));
    }

    /// <summary>
    /// Loads into a new DataStore, so that the result shows what was stored and not what the
    /// running game holds in memory.
    /// </summary>
    private static DataStoreItem ReadSaved()
    {
        // Waits for a save that is still running, as otherwise the state before it could be read.
        PlayerDataManager.Saving.Wait();
        var store = new DataStore();
        Assert.True(new EncryptedJsonSaver().Load(store));
        return store.playerDataStore;
    }

    /// <summary>
    /// Ids that begin with a GUID differ from run to run and become "new". Only the part before the
    /// first underscore is tested, so a GUID with a suffix counts too, while "Level UP 3_Booster"
    /// stays readable. Boxes and boosters are left out where the entry has none.
    /// </summary>
    private static string Describe(Transactions entry) =>
        $"{entry.source} | {(Guid.TryParse(entry.transactionID.Split('_')[0], out _) ? "new" : entry.transactionID)}"
            + $" | {entry.coins} {entry.score}"
            + (entry is { woodBox: 0, ironBox: 0, steelBox: 0 }
                ? ""
                : $" | boxes {entry.woodBox} {entry.ironBox} {entry.steelBox}")
            + (entry.booster is null ? "" : $" | {entry.boosterCount} {entry.booster}");

    /// <summary>
    /// Lowers the durability first and then posts the event, so that its listeners calculate with
    /// the new value.
    /// </summary>
    private static void Wear(float percent)
    {
        Player.decDurabilitySelectTank(Player.SelectedTank, Player.CurrentUserID, percent);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT);
    }

    private void AwaitMenu()
    {
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
        GameLoop.StepFor(2);
    }

    private static void Press(params ReadOnlySpan<string> buttons)
    {
        foreach (var button in buttons)
        {
            // Lets the panels take in the previous click before the next button is looked up.
            GameLoop.Step();
            // Several objects can bear the same name; the last in the tree is taken. Without a
            // match, Last throws and the test fails here.
            Click(Windows.Object.GetAllInTree<UiRect>().Last(rect => rect.Object.Name == button));
        }
    }

    private static void Click(UiRect what)
    {
        InputFeed.Click(what.ScreenArea.Centre);
        // Gives the game time to handle the click, so that callers can go on at once.
        GameLoop.StepFor(0.8);
    }
}
