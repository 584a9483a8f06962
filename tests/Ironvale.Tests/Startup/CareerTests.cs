/*
 * Plays through battles, purchases and boxes, and restarts the program in between to see what has
 * been saved. The tests press menu buttons by their names: Press looks each one up with FindShown
 * and clicks its centre. Restart does more than start again, because it closes waiting messages
 * and then checks the balance against the ledger of transactions. A test that calls it therefore
 * checks the bookkeeping at each of these points. Battles come from StartMatch and Kill of the
 * base class.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Startup;

/// <summary>Follows a player through battles, the garage and restarts of the program.</summary>
public class CareerTests : MatchTest
{
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static DataStoreItem Profile => Player.GetPlayerData(Player.CurrentUserID)!;

    private static string Panel => WindowsManager.Instance!.currentPanel?.Object.Name ?? "none";

    [Fact]
    public void Rewards_purchases_and_boxes_survive_killed_programs_and_are_booked_once()
    {
        var vehicle = TankLibrary.GetTankDataForId("hornet").cost;
        var sticker = UpgradeLibrary.DecalList.FindByName("Star")!.cost;
        var engine = UpgradeLibrary.nonConsumableList.FindByName("INC_Engine1")!.cost;
        var repair = KvRemoteSettings.RepairCost;
        // The prices are read from the game's own tables, and their sum is the reward for the new
        // rank. The balance therefore falls to exactly 0 after the last purchase.
        var coins = vehicle + sticker + engine + repair;
        // The first kill brings a rank, whose coins pay for all that follows.
        DataFolder.Write(
            DataFolder.File("remote-settings.json"),
            $$"""
            { "CONFIG.NTPSERVER": "127.0.0.1", "GAME.MASTER_SERVER_DNS": "", "PATENT.STEP": 400,
              "PATENT.2_AWARD_COINS": {{coins}} }
            """);
        // The settings were written while the program was running, so it has to start again to
        // play by them. One kill gives 400 points, which is the step set for a rank.
        Restart();

        StartMatch("FreeForAll");
        Kill(Bots.First(), Own);
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal((2, coins), (Player.Level, Player.Currency));
        Restart();
        Assert.Equal((400u, 2, coins), (Profile.Points, Player.Level, Player.Currency));

        Press("Garage", "Next", "Select", "Pay");
        Restart();
        // The expected value also lowers the running balance, so these steps can't be reordered or
        // left out without changing the later ones.
        Assert.Equal(("hornet", coins -= vehicle), (Player.SelectedTank, Player.Currency));

        Press("Garage", "Star", "Star", "Buy", "Pay");
        Restart();
        Assert.Contains("Star", Player.SelectedDecal("hornet", pPatentDecal: false));
        Assert.Equal(coins -= sticker, Player.Currency);

        Press("Garage", "SelectTank", "SelectTank", "INC_Engine1", "Buy", "Pay");
        Restart();
        Assert.Equal(0.06f, Player.GetUnlockedTank("hornet").addOnSpeed, 0.001f);
        Assert.Equal(coins -= engine, Player.Currency);

        // Without this loss, the durability of 100 below would say nothing about the repair.
        Player.decDurabilitySelectTank("hornet", Player.CurrentUserID, 50);
        Press("Garage", "Repair", "Pay");
        Restart();
        // Here coins equals repair, so the expected balance is 0.
        Assert.Equal((100, coins - repair), (Player.SelectedDurabilit("hornet"), Player.Currency));

        var opened = 0;
        foreach (var material in (ReadOnlySpan<MaterialEnum>)[MaterialEnum.wood, MaterialEnum.iron, MaterialEnum.steel])
        {
            GiveBox(material);
            Restart();
            Press("Gift", "Crate 0");
            // Taken after the box is opened and before the restart. Equal lists afterwards mean
            // that the restart neither lost the contents nor booked them again.
            var lines = Profile.coinsTransactions.Select(static line => line.transactionID).ToArray();
            Restart();
            Assert.Equal(lines, Profile.coinsTransactions.Select(static line => line.transactionID));
            // An opened box is a ledger line with a negative number of boxes, and there has to be
            // one more of them in each round.
            Assert.Equal(++opened, Profile.coinsTransactions.Count(static line => BoxesOf(line) < 0));
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_player_who_closes_the_program_in_a_battle_keeps_the_coins_of_that_battle()
    {
        StartMatch("FreeForAll");
        Kill(Bots.First(), Own);
        Player.AddRoundCurrency(Player.CurrentUserID, 22);
        // A destroyed player drops some of the battle's coins.
        Kill(Own, null);
        // Of 22 coins at least one has to be dropped and one kept, or the test could not tell the
        // remainder from the full amount or from nothing.
        var left = Player.roundCurrency;
        Assert.InRange(left, 1, 21);
        // Quit comes first, so that Run closes the program instead of playing on.
        GameLoop.Quit("the window was closed");
        GameLoop.Run();
        Restart();
        Assert.Equal((left, 400u), (Player.Currency, Profile.Points));
        Assert.Single(Profile.coinsTransactions, static line => line.source == GameConsts.k_souceRound_M);
    }

    [Fact]
    public void A_coin_that_is_collected_while_the_menus_are_loading_can_be_spent()
    {
        StartMatch("FreeForAll");
        Windows.ShowHideAbandonPanel();
        Windows.abandonGamePanel!.Exit();
        // The player has already left, but the menus aren't there yet. The coin has to move from
        // the round to the balance all the same.
        Player.AddRoundCurrency(Player.CurrentUserID, 1);
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal((1, 0), (Player.Currency, Player.roundCurrency));
    }

    [Fact]
    public void A_player_who_leaves_a_level_early_sees_the_promotion_that_it_has_brought()
    {
        // The history makes this the panel to which "Continue" leads back after the promotion.
        Windows.ChangeTo(Windows.m_PlaySinglePanel, saveHistory: true);
        StartLevel("FIRST_LIGHT", seed: 1);
        // Set directly, without a kill, so that the promotion is due when the level is left.
        Profile.Points = 5000;
        Windows.ShowHideAbandonPanel();
        Windows.abandonGamePanel!.Exit();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.StepFor(1);
        Assert.Equal(("RankUp", 2), (Panel, Player.Level));
        Press("Continue");
        Assert.Equal(Windows.m_PlaySinglePanel, Windows.currentPanel);
    }

    /// <summary>
    /// Anything but wood and iron gives a steel box. The caller passes just these three materials.
    /// </summary>
    private static void GiveBox(MaterialEnum material)
    {
        if (material == MaterialEnum.wood)
            Player.addWoodBox(1, "test", "wood", pAutoSave: true);
        else if (material == MaterialEnum.iron)
            Player.addIronBox(1, "test", "iron", pAutoSave: true);
        else
            Player.addSteelBox(1, "test", "steel", pAutoSave: true);
    }

    private static int BoxesOf(Transactions line) => line.woodBox + line.ironBox + line.steelBox;

    /// <summary>Kills the program, starts it again, and closes the messages over the main menu.</summary>
    private void Restart()
    {
        Front.Restart();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Gives messages time to open over the menu before the loop looks for them.
        GameLoop.StepFor(3);
        // If a panel offers neither button, Press throws, so an unexpected panel ends the test
        // instead of the loop running on.
        while (Panel != "Main")
            Press(FindShown("Continue") is null ? "Later" : "Continue");
        var ledger = Profile.coinsTransactions;
        // The balance and the number of boxes have to equal the sums of the ledger. A gain or a
        // payment without its line would show here.
        Assert.Equal(
            (Player.Currency, Player.GetCountBox(MaterialEnum.all)),
            (ledger.Sum(static line => line.coins), ledger.Sum(BoxesOf)));
        // The same transaction from the same source must not stand in the ledger twice.
        Assert.Equal(ledger.Count, ledger.DistinctBy(static line => (line.transactionID, line.source)).Count());
    }

    /// <summary>
    /// Clicks the named buttons in order. The step before each search lets the last change appear,
    /// and the 0.8 seconds after the click let the next panel open. A name that isn't shown throws
    /// and tells the current panel.
    /// </summary>
    private static void Press(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
        {
            GameLoop.Step();
            var button = FindShown(name) ?? throw new InvalidOperationException($"No \"{name}\" is shown on panel {Panel}.");
            InputFeed.Click(button.ScreenArea.Centre);
            GameLoop.StepFor(0.8);
        }
    }

    /// <summary>
    /// If several elements share the name, the last one in the tree is taken. Null means that there
    /// is none.
    /// </summary>
    private static UiRect? FindShown(string name) =>
        WindowsManager.Instance!.Object.GetAllInTree<UiRect>().LastOrDefault(rect => rect.Object.Name == name);
}
