/*
 * Two profiles are filled by hand, one is merged into the other, and the receiving one is checked.
 * Mine is the player in the store that receives, Theirs the one that is read. Ledgers are joined
 * first and foremost by id, and balances, boxes and running boosters follow from the joined
 * entries. Choices go by their recorded time, and progress such as rank, kills and goals keeps the
 * better value. Several tests merge repeatedly or with the same profile, because a merge must not
 * count anything twice.
 */
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

public class MergeTests : ProfileTest
{
    private readonly DataStore here = new();
    private readonly DataStore there = new();

    private DataStoreItem Mine => here.playerDataStore;

    private DataStoreItem Theirs => there.playerDataStore;

    /// <summary>
    /// A ledger lists a player's payments. Each entry is written as an id of one letter and the coins, such as "a10", with a "!"
    /// if the cloud has yet to receive it.
    /// </summary>
    [Theory]
    [InlineData("a10", "a10", "a10", 10)]
    [InlineData("a50 b-80", "", "a50! b-80!", -30)]
    [InlineData("a10 b5", "b7 c1", "a10! b7 c1", 18)]
    // Several entries can have the same id. The merged ledger has as many of them as the ledger that has more of them.
    [InlineData("x1 x1", "x1 x1 x1", "x1 x1 x1", 3)]
    [InlineData("x1 x1", "x1", "x1 x1!", 2)]
    public void Ledgers_are_joined_and_balances_follow(string mine, string theirs, string expected, int balance)
    {
        Mine.coinsTransactions = Read(mine);
        // These figures are wrong on purpose: they must give way to the sums of the merged ledger,
        // which has no points at all.
        Mine.currency = 12345;
        Mine.Points = 12345;
        Theirs.coinsTransactions = Read(theirs);
        here.Marge(there, replace: false, join: false, sameDataUser: true);
        // An entry that the other ledger lacks is marked as new. For "b5" and "b7" the ids match,
        // so one entry stays, with the other side's 7 coins: 10 + 7 + 1 = 18.
        Assert.Equal(
            expected,
            string.Join(
                ' ',
                Mine.coinsTransactions.Select(static entry => $"{entry.transactionID}{entry.coins}{(entry.isNew ? "!" : "")}")));
        Assert.Equal((balance, 0u), (Mine.currency, Mine.Points));
    }

    [Fact]
    public void The_ledger_of_another_account_is_sent_to_the_cloud_of_this_one()
    {
        Theirs.coinsTransactions = Read("a10");
        // With join set, an entry that comes from the other ledger is marked as new too, because
        // this account's cloud doesn't have it yet.
        here.Marge(there, replace: false, join: true, sameDataUser: false);
        Assert.True(Mine.coinsTransactions[0].isNew);
    }

    [Fact]
    public void A_vehicle_has_the_upgrades_of_both_profiles()
    {
        var speed = new NonConsumableItem { itemName = "speed", addOnSpeed = 0.1f };
        var armour = new NonConsumableItem { itemName = "armour", addOnArmor = 0.2f };
        Mine.unlockedTanks2 = [new() { tankID = Car, UpgradeItem = [speed] }];
        Theirs.unlockedTanks2 = [new() { tankID = Car, UpgradeItem = [armour, speed] }, new() { tankID = "hornet", durability = 3 }];
        here.Marge(there, replace: true, join: false, sameDataUser: true);
        // Both vehicles have the speed upgrade, but it counts once: 0.1 and not 0.2. The add-ons
        // are worked out from the joined upgrades.
        Assert.Equal((0.1f, 0.2f), (Mine.unlockedTanks2[0].addOnSpeed, Mine.unlockedTanks2[0].addOnArmor));
        Assert.Equal(["speed", "armour"], Mine.unlockedTanks2[0].UpgradeItem!.Select(static item => item.itemName));
        // A vehicle that just the other profile has is taken over with its durability.
        Assert.Equal(3, Mine.unlockedTanks2[1].durability);
    }

    /// <summary>Each time is when the player painted, repaired and equipped; 0 is before the first sign-in.</summary>
    [Theory]
    [InlineData(2, 1, true, "mine")]
    [InlineData(1, 2, false, "theirs")]
    [InlineData(0, 1, false, "theirs")]
    [InlineData(0, 0, true, "theirs")]
    [InlineData(0, 0, false, "mine")]
    public void The_latest_choices_count_and_without_any_those_of_the_account(int mine, int theirs, bool replace, string expected)
    {
        Choose(Mine, mine, "mine");
        Choose(Theirs, theirs, "theirs");
        // The later time wins whatever replace says. When neither side has a time, replace
        // decides.
        here.Marge(there, replace, join: false, sameDataUser: true);
        var tank = Mine.unlockedTanks2[0];
        Assert.Equal((expected, expected, expected), (tank.selectedSkin, tank.selectedDecal, Mine.slots[0].ID));
        // The durability was set to the length of the name, 4 for "mine" and 6 for "theirs", so it
        // tells which side it came from.
        Assert.Equal(expected.Length, tank.durability);

        static void Choose(DataStoreItem player, int time, string name)
        {
            player.unlockedTanks2 =
            [
                new() { tankID = Car, selectedSkin = name, selectedDecal = name, durability = name.Length },
            ];
            player.slots = [new() { ID = name }];
            // Slots, skin, decal and durability have separate times. With time 0 no entry is
            // written, which stands for a choice never made.
            if (time > 0)
                player.choices = ((string[])["slots", $"skin {Car}", $"decal {Car}", $"durability {Car}"])
                    .ToDictionary(static choice => choice, _ => (long)time);
        }
    }

    /// <summary>Each device has taken some free boxes and has some way to the next one.</summary>
    [Theory]
    [InlineData(5, 40, 0, 90, 40)]
    [InlineData(0, 90, 5, 40, 40)]
    [InlineData(5, 40, 5, 90, 90)]
    public void The_way_to_the_free_box_is_that_of_the_device_that_is_further(int taken, float way, int theirs, float theirWay, float merged)
    {
        Mine.coinsTransactions = [.. Enumerable.Range(1, taken).Select(Box)];
        Theirs.coinsTransactions = [.. Enumerable.Range(1, theirs).Select(Box)];
        Mine.reward = way;
        Theirs.reward = theirWay;
        here.Marge(there, replace: true, join: false, sameDataUser: true);
        // The number of boxes taken decides first: 5 boxes with 40 beat none with 90. With equal
        // numbers the greater way counts.
        Assert.Equal(merged, Mine.reward);

        static Transactions Box(int number) => new() { transactionID = $"{GameConsts.k_TrnasIdDailyReward}{number}" };
    }

    [Fact]
    public void A_booster_works_on_all_devices_until_its_time_is_over_and_two_of_them_work_one_after_the_other()
    {
        var booster = new ConsumableItem { itemName = "booster", timeLife = 60 };
        Mine.consumableItem = [booster];
        Theirs.consumableItem = [booster];
        var now = Clock.UtcNow;
        // The booster lasts 60 minutes. One started 100 minutes ago is over, and one started 30
        // minutes ago has 30 left.
        Theirs.coinsTransactions = [Start("over", 100), Start("half", 30)];
        Merge();
        Assert.Equal(30, Mine.buffers.Single().timeLeft, 0.1);
        Theirs.coinsTransactions.Add(Start("new", 0));
        Merge();
        // The second start is queued behind the first: 30 + 60 = 90.
        Assert.Equal(90, Mine.buffers.Single().timeLeft, 0.1);
        // What has ended on this device doesn't begin again.
        Mine.buffers.Clear();
        // The starts are already in this ledger, so merging them again must not revive the
        // booster.
        Merge();
        Assert.Empty(Mine.buffers);

        void Merge() => here.Marge(there, replace: true, join: false, sameDataUser: true);

        // A booster's use is a ledger entry with a count of -1, and the time left is worked out
        // from its date.
        Transactions Start(string id, int minutesAgo) => new()
        {
            transactionID = id, booster = "booster", boosterCount = -1,
            dateTime = now.AddMinutes(-minutesAgo).ToString(Strings.DateFormatXML),
        };
    }

    [Fact]
    public void The_greater_progress_with_each_achievement_counts()
    {
        Mine.gameAchievement = [new() { ID = "a", CurrentSteps = 3 }, new() { ID = "b", CurrentSteps = 3 }];
        Theirs.gameAchievement =
        [
            new() { ID = "a", CurrentSteps = 2 }, new() { ID = "b", CurrentSteps = 5, IsUnlocked = true }, new() { ID = "c" },
        ];
        here.Marge(there, replace: true, join: false, sameDataUser: true);
        // The result is sorted, so the test doesn't depend on the order in which the merge leaves
        // the achievements.
        Assert.Equal(
            ["a 3 False", "b 5 True", "c 0 False"],
            Mine.gameAchievement.Select(static one => $"{one.ID} {one.CurrentSteps} {one.IsUnlocked}").Order());
    }

    [Fact]
    public void Upgrades_that_two_devices_bought_for_the_same_mine_improve_it_on_both()
    {
        Buy("INC_MineMore2", Mine.nonConsumableItem);
        Buy("INC_MineBlast3", Theirs.nonConsumableItem);
        // The second merge shows that the gains aren't added again: the count stays 1 and the
        // range 0.25.
        for (var i = 0; i < 2; i++)
            here.Marge(there, replace: false, join: false, sameDataUser: true);
        var merged = Mine.GetNonConsumableItem("INC_Mine")!;
        Assert.Equal((1, 0.25f), (merged.addCount, merged.addOnRangeInpact));
        Assert.True(Mine.HaveNonConsumableItem("INC_MineBlast3"));

        // The items go straight into the list without the upgrade's effect on the mine, so the
        // improvement must come from the merge.
        static void Buy(string upgrade, List<NonConsumableItem> items) =>
            items.AddRange([Upgrade("INC_Mine"), Upgrade(upgrade)]);
    }

    [Fact]
    public void Goals_that_one_device_has_reached_are_reached_on_both()
    {
        Mine.GetLevelData("harbour").objectivesAchieved = [true, false, false];
        // This list is longer than the other. Goals are joined position by position, and the
        // fourth is kept.
        Theirs.GetLevelData("harbour").objectivesAchieved = [false, true, false, true];
        Theirs.GetLevelData("valley").objectivesAchieved = [true];
        Mine.Level = 2;
        Theirs.Level = 3;
        // An empty name gives way to the other profile's name.
        Mine.playerName = "";
        Theirs.playerName = "Anna";
        here.Marge(there, replace: false, join: false, sameDataUser: true);
        Assert.Equal([true, true, false, true], Mine.GetLevelData("harbour").objectivesAchieved);
        Assert.Equal([true], Mine.GetLevelData("valley").objectivesAchieved);
        Assert.Equal((3, "Anna"), (Mine.Level, Mine.playerName));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_higher_rank_the_most_kills_and_all_boxes_stay_whichever_profile_is_newer(bool replace)
    {
        Mine.Level = 3;
        Mine.scoreKilled = 5;
        Theirs.Level = 2;
        Theirs.scoreKilled = 9;
        Mine.coinsTransactions = [new() { transactionID = "a", woodBox = 1, ironBox = 2, steelBox = 3 }];
        Mine.WoodBox = 1;
        Mine.IronBox = 2;
        Mine.SteelBox = 3;
        // The other profile's box counts stay unset, so 1 + 10 = 11 can come only from the
        // ledgers.
        Theirs.coinsTransactions = [new() { transactionID = "b", woodBox = 10, ironBox = 20, steelBox = 30 }];
        here.Marge(there, replace, join: false, sameDataUser: true);
        Assert.Equal((3, 9L), (Mine.Level, Mine.scoreKilled));
        Assert.Equal((11, 22, 33), (Mine.WoodBox, Mine.IronBox, Mine.SteelBox));
    }

    [Fact]
    public void Merging_a_profile_with_itself_changes_nothing_but_the_balance()
    {
        Mine.coinsTransactions = Read("a10 b5");
        Mine.unlockedTanks2.Add(Car);
        var told = new List<bool>();
        here.onLoadData = (_, merged) => told.Add(merged);
        here.Marge(here, replace: true, join: false, sameDataUser: true);
        // Nothing is doubled: two entries, one vehicle and two items remain. Just the balance
        // changes, from 0 to the ledger's 15.
        Assert.Equal(
            (15, 2, 1, 2),
            (Mine.currency, Mine.coinsTransactions.Count, Mine.unlockedTanks2.Count, Mine.nonConsumableItem.Count));
        // Listeners aren't called during the merge but in the next step of the loop, and once.
        Assert.Empty(told);
        GameLoop.Step();
        Assert.Equal([true], told);
    }

    [Theory]
    [InlineData(4, "pt")]
    [InlineData(5, "pt")]
    [InlineData(6, "en")]
    public void A_device_takes_back_only_newer_settings_from_the_cloud(long savedThere, string language)
    {
        here.timestamp = 5;
        Mine.settingsData.Lang = "pt";
        var device = new FireBaseDataDevice { timestamp = savedThere, settingsData = new() { Lang = "en" } };
        // The local time is 5, so 6 is taken and an equal 5 is not.
        FireBaseSaver.getDataSnapshotDevice(here, ProfileFormat.Pack(device));
        Assert.Equal(language, Mine.settingsData.Lang);
    }

    /// <summary>
    /// The first character is the id and the rest the signed number, so "b-80" is -80 coins with
    /// the id "b".
    /// </summary>
    private static List<Transactions> Read(string ledger) => [.. ledger.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(static text => new Transactions { transactionID = text[..1], coins = int.Parse(text[1..]) })];
}
