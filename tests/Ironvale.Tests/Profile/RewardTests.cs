/*
 * Checks what DailyRewards grants, how it enters this in the ledger, and how it draws the contents
 * of boxes. The first two tests pass rewards to SaveReward and read the balance, items and ledger
 * back from the profile. The other two build boxes from small tables of their own and look at what
 * getTypeReward and getRewards return.
 */
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class RewardTests : ProfileTest
{
    private const string Booster = "BOOST_Coins1";

    public RewardTests() => new SceneObject("settings").Add<GameSettings>();

    /// <summary>
    /// For a reward that the player already owns, the player gets half its price in coins. For one that no longer exists,
    /// it is 100 coins.
    /// </summary>
    [Theory]
    [InlineData(RewardType.Bonus, "GOLD", 250, 250, 500)]
    [InlineData(RewardType.Bonus, "BRONZE_BOX", 2, 0, 0)]
    [InlineData(RewardType.Consumable, Booster, 0, 0, 0)]
    [InlineData(RewardType.NonConsumable, "INC_Mine", 0, 0, 200)]
    [InlineData(RewardType.Vehicle, "hornet", 0, 0, 300)]
    [InlineData(RewardType.Vehicle, "gone", 0, 100, 200)]
    [InlineData(RewardType.Decal, "Star", 0, 0, 50)]
    [InlineData(RewardType.Skin, "Meadow", 0, 0, 150)]
    [InlineData(RewardType.None, "", 0, 0, 0)]
    public void A_reward_is_granted_once_and_then_paid(RewardType type, string id, ushort count, int coins, int coinsAfterSecond)
    {
        var reward = new Reward(type, id, count);
        DailyRewards.SaveReward(reward, "Box", autoSave: false);
        // A reward without coins leaves a ledger entry too, with 0 coins, so the last entry
        // belongs to this grant in each row.
        Assert.Equal(
            (coins, $"Box - {id}", coins),
            (Data.Currency, Player.coinsTransactions[^1].source, Player.coinsTransactions[^1].coins));
        DailyRewards.SaveReward(reward, "Box", autoSave: false);
        // INC_Mine costs 400, so the second grant pays 200. The vehicle that is gone pays 100 both
        // times, which makes 200 as well.
        Assert.Equal(coinsAfterSecond, Data.Currency);
        Assert.Equal(type == RewardType.Vehicle && id == "hornet", Data.IsTankUnlocked("hornet"));
        // Each grant adds one booster, although the count in that row is 0.
        Assert.Equal(type == RewardType.Consumable ? 2 : 0, Data.GetMyConsumableItem(Booster)?.count ?? 0);
        // Only the BRONZE_BOX row has a count of 2, and its two grants make 4 steel boxes.
        Assert.Equal(count == 2 ? 4 : 0, Data.GetCountBox(MaterialEnum.steel));
    }

    /// <summary>
    /// The ledger entry of a box that was won in a level has the same id on each device. When the ledgers of two devices are
    /// merged, a player who won the box on both therefore gets it once.
    /// </summary>
    [Fact]
    public void A_box_that_was_won_keeps_its_name_in_the_ledger_and_others_get_one_of_their_own()
    {
        // Two entries without an id are needed: a fixed substitute would pass with one, but would
        // give the second the same name.
        foreach (var id in (string[])["BonusLevel_harbour", "", ""])
            DailyRewards.SaveReward(new Reward(RewardType.Bonus, "WOOD_BOX", 1), "Bonus", id, autoSave: false);
        var boxes = Player.coinsTransactions.Where(static entry => entry.woodBox == 1)
            .Select(static entry => entry.transactionID);
        Assert.Equal("BonusLevel_harbour", boxes.First());
        Assert.Equal((3, 3), (boxes.Distinct().Count(), Data.GetCountBox(MaterialEnum.wood)));
        Assert.DoesNotContain("", boxes);
    }

    [Fact]
    public void Higher_ranks_earn_harder_boxes_and_an_empty_offer_is_paid_in_coins()
    {
        DailyReward[] vehicles = [new(new Reward(RewardType.Vehicle), 1), new(new Reward(RewardType.Bonus, "GOLD", 1), 0)];
        var boxes = new DailyRewards(new(5, vehicles), new(10, vehicles), new(99, vehicles));
        // A limit includes its own level: 5 still earns wood and 10 still earns iron, while 6 and
        // 11 move on to the next box.
        Assert.Equal(
            [MaterialEnum.wood, MaterialEnum.iron, MaterialEnum.iron, MaterialEnum.steel],
            new[] { 5, 6, 10, 11 }.Select(boxes.getTypeReward));
        Assert.All(boxes.getRewards(MaterialEnum.wood, 20, 1), static drawn =>
            Assert.Equal(1, TankLibrary.GetTankDataForId(drawn.Id).minLevel));
        // No vehicle is on offer at level 0, yet the draw gives a bonus instead of nothing.
        Assert.Equal(RewardType.Bonus, boxes.getRewards(MaterialEnum.wood, 1, playerLevel: 0)[0].type);
    }

    [Fact]
    public void Each_sticker_in_the_boxes_to_choose_from_is_drawn_for_itself()
    {
        DailyReward[] stickers = [new(new Reward(RewardType.Decal), 1)];
        var boxes = new DailyRewards(new(5, stickers), new(10, stickers), new(99, stickers));
        var offered = UpgradeLibrary.DecalList.GetCandidates(5, []).Count;
        var pairs = 0;
        for (var i = 0; i < 2000; i++)
        {
            if (boxes.getRewards(MaterialEnum.wood, 2, playerLevel: 5) is [var one, var other] && one == other)
                pairs++;
        }
        // Independent draws match once in as many tries as there are stickers, so with 10 stickers
        // about 200 of 2000 pairs match, and the product is near 2000 for any number. Drawing one
        // sticker for both places would give 2000 pairs and exceed the range; never repeating one
        // would give 0.
        Assert.InRange(pairs * offered, 1400, 2600);
    }
}
