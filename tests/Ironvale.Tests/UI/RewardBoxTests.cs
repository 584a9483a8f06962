/*
 * Checks reward boxes from the menu's gift button to the opened crate, and the coins that rewards
 * and promotions pay. The constructor adds the ad manager and the game settings to the menu that
 * the base class has started, with reward tables read from the catalogue. Most tests give the
 * player a box, step the loop so that the menu takes notice, click Gift and pick a crate. Tests
 * that need a certain reward put it into the crate or replace the tables before they open the box.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Tests.UI;

public class RewardBoxTests : ScreenTest
{
    public RewardBoxTests()
    {
        new SceneObject("Ads").Add<AdManager>();
        new SceneObject("Settings").Add(new GameSettings
        {
            bonusList = Bonuses.All,
            dailyRewards = BoxTables.Read(GameCatalogue.Place(new SceneObject("Catalogue", active: false))),
        });
        GameLoop.StepFor(0.8);
    }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// The bonus is a fraction of the coins: 0.25 turns 300 into 375, and 0 leaves them as they
    /// are. The item must be owned and also put in the buffer.
    /// </summary>
    private static void UseBooster(float addOnCoins)
    {
        var booster = new ConsumableItem { itemName = "booster", addOnCoins = addOnCoins, timeLife = 60 };
        Player.AddConsumableItems(booster, "test", pAutoSave: false);
        Player.addInBuffer(booster);
    }

    private UIDailyReward Boxes => Windows.m_DailyReward!.Object.Require<UIDailyReward>();

    [Fact]
    public void The_free_box_needs_no_video_where_there_are_none()
    {
        // The menu shows no gift control yet. Progress of 100 then makes it clickable, and ends as
        // one box with the progress back at zero.
        Assert.Null(Windows.m_MainPanel!.Object.GetInTree<bbRewardTime>());
        Player.incDailyRewardBy(100);
        GameLoop.StepFor(1);
        Click("Gift");
        Assert.Equal((1, 0f), (Player.GetCountBox(MaterialEnum.all), Player.DailyRewardPercent));
        Assert.Equal("Boxes", CurrentPanel);
    }

    [Fact]
    public void The_best_box_is_opened_once_and_pays_the_reward_of_its_crate()
    {
        Player.addWoodBox(1, "test", "a", pAutoSave: false);
        Player.addSteelBox(2, "test", "b", pAutoSave: false);
        GameLoop.StepFor(1);
        // The player has three boxes, but the menu counts the two of steel. Steel is also what the
        // click opens, which leaves one steel and one wooden box below.
        Assert.Equal("2", Windows.m_MainPanel!.Object.GetInTree<bbRewardTime>()!.m_TextCount.text);
        Click("Gift");
        GameLoop.StepFor(0.5);
        var reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 300);
        // This replaces the reward that was drawn for the first crate, so that the payment is
        // known to be 300 coins.
        Boxes.m_itemDailyRewards[0].SetRewardItem(reward);
        var coins = Player.Currency;
        var lines = Player.GetPlayerData(Player.CurrentUserID)!.coinsTransactions.Count;
        Assert.True(Boxes.m_Question.Active);
        Click("Crate 0");
        // Neither a second click on the open crate nor one on its neighbour may pay again or use
        // up another box; the sums below would show it.
        Click("Crate 0");
        Click("Crate 1");
        Assert.False(Boxes.m_Question.Active);
        Assert.Equal(
            (coins + 300, 1, 1),
            (Player.Currency, Player.GetCountBox(MaterialEnum.steel), Player.GetCountBox(MaterialEnum.wood)));
        Assert.Equal(lines + 2, Player.GetPlayerData(Player.CurrentUserID)!.coinsTransactions.Count);
        // At first the picked crate alone reveals its picture. After 2.6 seconds the others show
        // what they held too, but the splash stays with the picked one.
        Assert.Equal([true, false, false], Boxes.m_itemDailyRewards.Select(static item => item.m_RawRewardImage.Object.Active));
        GameLoop.StepFor(2.6);
        Assert.All(Boxes.m_itemDailyRewards, static item => Assert.True(item.m_RawRewardImage.Object.Active));
        Assert.Equal([true, false, false], Boxes.m_itemDailyRewards.Select(static item => item.m_Splash.Active));
        Click("Continue");
        Assert.Equal("Main", CurrentPanel);
        Assert.Empty(Scenes.FindAll<UIPeakupCrate>());
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(0, 300)]
    [InlineData(0.25f, 375)]
    public void A_crate_shows_the_coins_that_are_paid_for_an_item_that_its_player_has_already(float booster, int paid)
    {
        UseBooster(booster);
        DailyReward[] vehicles = [new(new Reward(RewardType.Vehicle, "hornet"), 1)];
        // All three tables hold nothing but the hornet, so the kind of box and the crate that is
        // clicked make no difference.
        GameSettings.Instance!.dailyRewards = new(new(5, vehicles), new(10, vehicles), new(99, vehicles));
        // The player owns the vehicle before the box is opened, which is why the crate pays coins
        // in its place.
        Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        Player.addWoodBox(1, "test", "a", pAutoSave: false);
        GameLoop.StepFor(1);
        Click("Gift");
        GameLoop.StepFor(0.5);
        var coins = Player.Currency;
        Click("Crate 0");
        // The label has to include the booster: with 0.25 it reads x375 and not x300.
        Assert.Equal((coins + paid, $"x{paid}"), (Player.Currency, Boxes.m_itemDailyRewards[0].m_TextCount.Text));
    }

    [Theory]
    [InlineData(RewardType.Vehicle, "hornet", "Hornet")]
    [InlineData(RewardType.Skin, "Meadow", "Meadow")]
    [InlineData(RewardType.Consumable, "BOOST_Coins1", "Lucky coin")]
    public void A_crate_names_its_reward(RewardType type, string thing, string name)
    {
        // One reward fills each table, so the first crate is certain to hold it and its label can
        // be compared with the expected name.
        DailyReward[] rewards = [new(new Reward(type, thing, 1), 1)];
        GameSettings.Instance!.dailyRewards = new(new(5, rewards), new(10, rewards), new(99, rewards));
        Player.addWoodBox(1, "test", "a", pAutoSave: false);
        GameLoop.StepFor(1);
        Click("Gift");
        GameLoop.StepFor(0.5);
        Click("Crate 0");
        Assert.Equal(name, Boxes.m_itemDailyRewards[0].m_TextName!.Text);
    }

    [Fact]
    public void A_promotion_over_several_ranks_shows_the_coins_that_arrive()
    {
        UseBooster(0.25f);
        var coins = Player.Currency;
        Player.AddScore(Player.GetPlayerData(Player.CurrentUserID)!, 17000, "test", "a", autoSave: false);
        ScoreManager.EvaluteNextLevel(endGame: false, autoSave: false);
        // The ranks passed by this score pay 547 coins together with the booster in effect. The
        // panel must show this sum, not the amount for a single rank or the one without booster.
        Assert.Equal(125 + 186 + 236, Player.Currency - coins);
        Assert.Equal(Player.Currency - coins, Windows.currentPanel!.Object.GetInTree<UIPatentUpPanel>()!.coins);
    }

    [Fact]
    public void The_menu_shows_a_waiting_box_while_time_passes_until_the_next()
    {
        RewardByTime.Init();
        Player.addWoodBox(1, "test", "a", pAutoSave: false);
        GameLoop.StepFor(1);
        // The event reports remaining time as the running clock would. With a box waiting, the
        // count stays and the time text must remain empty.
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_REWARD_TIME, 30_000d);
        var gift = Windows.m_MainPanel!.Object.GetInTree<bbRewardTime>()!;
        Assert.Equal(("1", ""), (gift.m_TextCount.text, gift.m_TextTime.text));
    }

    [Fact]
    public void Keys_alone_open_one_box_after_the_other()
    {
        Player.addWoodBox(2, "test", "a", pAutoSave: false);
        // The counter is the number of boxes that should be left after each round: 1, then 0.
        for (var left = 1; left >= 0; left--)
        {
            GameLoop.StepFor(1);
            Click("Gift");
            GameLoop.StepFor(0.5);
            Tap(Key.Enter);
            Assert.Equal(left, Player.GetCountBox(MaterialEnum.wood));
            // The first Enter opens a crate and the second one leaves the panel, so the wait lets
            // the other crates be revealed in between.
            GameLoop.StepFor(3);
            Tap(Key.Enter);
            Assert.Equal("Main", CurrentPanel);
        }
    }

    [Fact]
    public void Enter_continues_also_after_a_crate_was_picked_by_mouse()
    {
        Player.addWoodBox(1, "test", "a", pAutoSave: false);
        GameLoop.StepFor(1);
        Click("Gift");
        GameLoop.StepFor(0.5);
        // The mouse picks a crate other than the first, and no key has been pressed before. Enter
        // must still reach the button that continues.
        Click("Crate 1");
        GameLoop.StepFor(3);
        Tap(Key.Enter);
        Assert.Equal("Main", CurrentPanel);
    }
}
