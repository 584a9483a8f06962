/*
 * Checks how deeds turn into achievements and how the ledger turns into leaderboard scores. Some
 * tests use an Achievements object of their own and report to it directly. Others act through the
 * profile's Data, where rounds and purchases have to trigger the achievement. One test reads the
 * source code instead of running it, to find catalogue entries that can't be earned.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class AchievementTests : ProfileTest
{
    private const string InFiveSteps = GameConsts.achievement_first;
    private const string AtOnce = GameConsts.achievement_joystick;

    /// <summary>
    /// Separate from the achievements in Data, so only the reports made in the test count.
    /// </summary>
    private readonly Achievements achievements = new();

    [Fact]
    public void Each_deed_that_earns_an_achievement_is_reported_somewhere()
    {
        var code = SourceCode.Read();
        // Entries without a deed are passed over. For the others, the text "Deed." with the deed's
        // name has to occur in the code as a whole word.
        var unreported = ContentFile.ReadList<AchievementEntry>("Catalogue/achievements.json")
            .Where(entry => entry.Deed is { } deed && !SourceCode.HasWord(code, $"Deed.{deed}"))
            .Select(static entry => $"Nobody can earn {entry.Id}, because no code calls ReportDeed with {entry.Deed}.").ToList();
        Assert.True(unreported.Count == 0, string.Join('\n', unreported));
    }

    [Fact]
    public void Steps_of_an_achievement_add_up_to_the_last_one()
    {
        for (var i = 0; i < 3; i++)
            achievements.ReportAchievement(InFiveSteps, pSilent: true);
        achievements.ReportAchievement(AtOnce, pSilent: true);
        // Reporting a finished achievement again must not raise its steps, which stay at 1.
        achievements.ReportAchievement(AtOnce, pSilent: true);
        // An unknown ID is no exception but a complaint, which the last assertion expects word for
        // word.
        achievements.ReportAchievement("no such thing", pSilent: true);
        Assert.Equal((3, false), StateOf(InFiveSteps));
        Assert.Equal((1, true), StateOf(AtOnce));
        Assert.Equal(["There is no achievement \"no such thing\"."], Complaints);
    }

    [Fact]
    public void A_hundred_coins_in_a_match_and_seven_improvements_of_the_mines_are_achievements()
    {
        // 99 coins are one short, so the first round earns nothing; the second reaches 100.
        Data.AddRoundCurrency(Data.CurrentUserID, 99);
        Data.CommitRound();
        Assert.Empty(Data.GetUnlockAchievements());
        Data.AddRoundCurrency(Data.CurrentUserID, 100);
        Data.CommitRound();
        Assert.Equal(GameConsts.achievement_beginning_of_fortune, Data.GetUnlockAchievements().Single().ID);
        IItemUpgrade[] owned = [];
        var mines = UpgradeLibrary.nonConsumableList.familyList.Single(static one => one.FamilyType == itemFamily.Mine).m_itemList;
        foreach (var item in mines.Take(7))
        {
            // Checked before each purchase, so the achievement must still be missing after six and
            // appear only with the seventh.
            Assert.DoesNotContain(Data.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_improver);
            Data.AddNonConsumableItems("", item, ref owned, "test", pAutoSave: false);
        }
        Assert.Contains(Data.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_improver);
    }

    [Fact]
    public void Each_leaderboard_gets_its_own_number()
    {
        // The sources decide what counts. Coins takes the 70 of a round but not the 900 of the
        // tutorial. Score adds 30 and 5 to 35, while SinglePlayer takes only the 30.
        Data.AddCurrency(70, GameConsts.k_souceRound_M, "a", pAutoSave: false);
        Data.AddCurrency(900, GameConsts.k_souceTutorial, "b", pAutoSave: false);
        Data.AddScore(Player, 30, GameConsts.k_souceRound_S, "c", autoSave: false);
        Data.AddScore(Player, 5, GameConsts.k_souceRound_M, "d", autoSave: false);
        Player.scoreKilled = 2;
        Assert.Equal(
            [70, 35, 30, 2],
            new[] { Leaderboards.Coins, Leaderboards.Score, Leaderboards.SinglePlayer, Leaderboards.Kills }
                .Select(static board => Leaderboards.OnThisDevice(board).Single().Score));
    }

    /// <summary>
    /// Gives (0, false) for an achievement that has no progress yet.
    /// </summary>
    private (int Steps, bool IsUnlocked) StateOf(string id) =>
        achievements.ReturnUnlokedAchievement(id) is { } mine ? (mine.CurrentSteps, mine.IsUnlocked) : default;
}
