/*
 * Payments, scores and boxes are booked through Data, then the balance, the ledger entries and the
 * events are compared with each other. Coins and points earned in a round are held apart from the
 * balance until the round ends or the program quits; only then do they become a ledger entry. The
 * ledger may record more than the balance can lose, since the balance stops at zero. The
 * constructor listens to both events, so the tests can check which were raised and in what order.
 */
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class LedgerTests : ProfileTest
{
    /// <summary>
    /// Coins and points share one list, so their order can be checked.
    /// </summary>
    private readonly List<string> heard = [];

    /// <summary>
    /// The test framework makes a new object for each test, so the list starts empty. The base
    /// constructor has already run when the listeners are added.
    /// </summary>
    public LedgerTests()
    {
        Data.OnCurrencyChanged += (user, coins) => heard.Add($"{user}: {coins} coins");
        Data.OnScoreChanged += (user, score) => heard.Add($"{user}: {score} points");
    }

    /// <summary>Halves are rounded to the even neighbour.</summary>
    [Theory]
    [InlineData(2, 2, 0.25f)]
    [InlineData(10, 12, 0.25f)]
    [InlineData(10, 18, 0.5f, 0.25f)]
    [InlineData(10, 10)]
    public void The_gain_from_boosters_is_a_separate_line(int coins, int balance, params float[] boosters)
    {
        for (var i = 0; i < boosters.Length; i++)
            Activate(new ConsumableItem { itemName = $"booster {i}", addOnCoins = boosters[i], addOnLevel = boosters[i] });
        // The boosters are summed before rounding: 10 * 0.75 = 7.5 gives 8, while rounding each
        // alone would give 5 + 2 = 7. A gain of 0.5 becomes 0 and one of 2.5 becomes 2.
        Data.AddCurrencyAndScore(Player, coins, (uint)coins, "Round_M", "earned", autoSave: false);
        Assert.Equal((balance, (uint)balance), (Data.Currency, Data.Score));
        // Activating boosters writes entries as well, so the id has to select the payment. The
        // bonus line's id begins with the same word.
        var earned = Player.coinsTransactions
            .Where(static entry => entry.transactionID.StartsWith("earned"))
            .Select(static entry => (entry.coins, entry.score));
        // A gain that rounds to zero writes no second line, as in the first row.
        Assert.Equal(
            balance == coins ? [(coins, (uint)coins)] : [(coins, (uint)coins), (balance - coins, (uint)(balance - coins))],
            earned);
    }

    [Fact]
    public void A_balance_never_sinks_below_zero()
    {
        Data.AddCurrency(50, "Round_M", "a", pAutoSave: false);
        Data.AddRoundCurrency("", 7);
        Data.RemoveCurrency(80, "Bay", "b", pAutoSave: false);
        // Listeners hear the balance plus the coins of the running round: 50, then 50 + 7, then 0
        // + 7. The removal of 80 stops at zero and doesn't touch the round's coins, but its entry
        // keeps the full -80.
        Assert.Equal([": 50 coins", ": 57 coins", ": 7 coins"], heard);
        Assert.Equal([50, -80], Player.coinsTransactions.Select(static entry => entry.coins));
        Assert.Matches(@"^2030-01-01 12:00:\d\dZ$", Player.coinsTransactions[0].dateTime);

        // Negative amounts and an unknown user are ignored: no entry, no event.
        Data.AddCurrency("", -5, "Round_M", "c", pAutoSave: false);
        Data.AddCurrency("nobody", 5, "Round_M", "c", pAutoSave: false);
        Data.RemoveCurrency(-5, "Round_M", "c", pAutoSave: false);
        Assert.Equal((0, 2, 3), (Data.Currency, Player.coinsTransactions.Count, heard.Count));
    }

    [Fact]
    public void A_failing_listener_changes_no_payment()
    {
        // This listener is added after the recording one, so the points are heard before it
        // throws. The exception ends up in Complaints and the coins are still paid.
        Data.OnScoreChanged += static (_, _) => throw new InvalidOperationException("a broken display");
        Data.AddCurrencyAndScore(Player, 5, 6, "Round_M", "a", autoSave: false);
        Assert.Equal([": 6 points", ": 5 coins"], heard);
        Assert.Contains(Complaints, static text => text.Contains("a broken display"));
    }

    [Theory]
    [InlineData(NetworkGameType.Matchmaking, "Round_M")]
    [InlineData(NetworkGameType.Singleplayer, "Round_S")]
    public void The_coins_of_a_round_are_credited_when_it_ends(NetworkGameType type, string source)
    {
        var settings = new SceneObject("settings").Add<GameSettings>();
        if (type == NetworkGameType.Singleplayer)
            settings.SetupSinglePlayer(new SceneItemDetail(), new ModeDetails());
        // A player who is destroyed loses coins, but no more than there are.
        Data.AddRoundCurrency("", 5);
        // The round's coins stop at 0 here and don't become -5. That makes the later sum 130 - 10
        // = 120 and not 115.
        Data.RemoveRoundCurrency("", 10);
        Data.AddRoundCurrency("", 130);
        Data.RemoveRoundCurrency("", 10);
        Data.AddRoundPoints("", 300);
        Assert.Equal((0, 0u), (Data.Currency, Data.Score));

        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_ROUND_END);
        Assert.Equal((120, 300u, 0u), (Data.Currency, Data.Score, Data.roundScore));
        Assert.Equal((120, 300u), (Data.lastRoundCurrency, Data.lastRoundScore));
        Assert.Equal((source, true), (Player.coinsTransactions[^1].source, Player.coinsTransactions[^1].isNew));
        // A second end finds nothing left to credit: it resets the last round's figures to zero
        // and writes no entry.
        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_ROUND_END);
        Assert.Equal((0, 0u, 1), (Data.lastRoundCurrency, Data.lastRoundScore, Player.coinsTransactions.Count));
    }

    [Fact]
    public void A_player_who_closes_the_program_in_a_round_keeps_its_coins()
    {
        Data.AddRoundCurrency("", 50);
        // Quitting is requested before the loop runs, so that it can end. No end of round is
        // posted here, yet the coins are credited.
        GameLoop.Quit("the player has closed the window");
        GameLoop.Run();
        Assert.Equal((50, 50), (Data.Currency, Player.coinsTransactions.Single().coins));
    }

    [Fact]
    public void Every_free_box_has_the_next_number()
    {
        // A box needs 100 percent. At 99.5 both calls refuse, and the half added below completes
        // it.
        Assert.False(Data.incDailyRewardBy(99.5f));
        Assert.False(Data.getDailyReward());
        Player.coinsTransactions.Add(new Transactions { transactionID = "DailyReward_3" });
        // An id without a number is skipped, so the highest is 3 and the next box gets 4.
        Player.coinsTransactions.Add(new Transactions { transactionID = "DailyReward_x" });
        Assert.True(Data.incDailyRewardBy(0.5f));
        Assert.True(Data.getDailyReward());
        Assert.Equal(
            (1, 0f, 1), (Data.GetCountBox(MaterialEnum.wood), Data.DailyRewardPercent, Data.GetCountBox(MaterialEnum.all)));
        Assert.Equal("DailyReward_4", Player.coinsTransactions[^1].transactionID);
        // One box is there and three are removed: the count stops at 0, the entry keeps -3.
        Data.addWoodBox(-3, "BoxReward", "a", pAutoSave: false);
        Assert.Equal((0, -3), (Player.WoodBox, Player.coinsTransactions[^1].woodBox));
    }

    /// <summary>
    /// The booster must be owned before it is started, as addInBuffer refuses one that isn't.
    /// </summary>
    private static void Activate(ConsumableItem booster)
    {
        Data.AddConsumableItems(booster, "test", pAutoSave: false);
        Data.addInBuffer(booster);
    }
}
