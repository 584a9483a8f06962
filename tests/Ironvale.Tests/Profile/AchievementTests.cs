using Ironvale.Content.Catalogue;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class AchievementTests : ProfileTest
{
    private const string InFiveSteps = GameConsts.achievement_first;
    private const string AtOnce = GameConsts.achievement_joystick;

    private readonly Achievements achievements = new();

    [Fact]
    public void Each_deed_that_earns_an_achievement_is_reported_somewhere()
    {
        var code = SourceCode.Read();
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
        achievements.ReportAchievement(AtOnce, pSilent: true);
        achievements.ReportAchievement("no such thing", pSilent: true);
        Assert.Equal((3, false), StateOf(InFiveSteps));
        Assert.Equal((1, true), StateOf(AtOnce));
        Assert.Equal(["There is no achievement \"no such thing\"."], Complaints);
    }

    [Fact]
    public void Achievements_without_the_service_are_reported_later_and_the_higher_record_counts()
    {
        achievements.ReportAchievement(InFiveSteps, pSilent: true);
        Assert.False(achievements.ReturnUnlokedAchievement(InFiveSteps)!.Reported);
        StartOptions.Read(["-account", $"player {Guid.NewGuid()}"]);
        GamesService.Authenticate(silent: true, static _ => { });
        GameLoop.Step();
        GamesService.ReportAchievement(InFiveSteps, 0, static _ => { });
        GamesService.ReportAchievement(GameConsts.achievement_mechanic, 100, static _ => { });
        GameLoop.Step();
        achievements.SyncSocialAchievement();
        GameLoop.StepFor(0.1);
        Assert.Equal((10, true), StateOf(GameConsts.achievement_mechanic));
        Assert.True(achievements.ReturnUnlokedAchievement(InFiveSteps)!.Reported);
        var percent = 0.0;
        GamesService.LoadAchievements(all => percent = all.Single(static one => one.Id == InFiveSteps).Percent);
        GameLoop.Step();
        Assert.Equal(20, percent);
    }

    [Fact]
    public void A_report_that_fails_does_not_count_as_sent()
    {
        StartOptions.Read(["-account", $"player {Guid.NewGuid()}"]);
        GamesService.Authenticate(silent: true, static _ => { });
        GameLoop.Step();
        // Another copy of the game on this device has signed the player out.
        PlayersLink.Own.Ask(new SignOutRequest());
        achievements.ReportAchievement(AtOnce, pSilent: true);
        GameLoop.Step();
        Assert.False(achievements.ReturnUnlokedAchievement(AtOnce)!.Reported);
    }

    [Fact]
    public void A_hundred_coins_in_a_match_and_seven_improvements_of_the_mines_are_achievements()
    {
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
            Assert.DoesNotContain(Data.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_improver);
            Data.AddNonConsumableItems("", item, ref owned, "test", pAutoSave: false);
        }
        Assert.Contains(Data.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_improver);
    }

    [Fact]
    public void Each_leaderboard_gets_its_own_number()
    {
        StartOptions.Read(["-account", $"player {Guid.NewGuid()}"]);
        GamesService.Authenticate(silent: true, static _ => { });
        GameLoop.Step();
        Data.AddCurrency(70, GameConsts.k_souceRound_M, "a", pAutoSave: false);
        Data.AddCurrency(900, GameConsts.k_souceTutorial, "b", pAutoSave: false);
        Data.AddScore(Player, 30, GameConsts.k_souceRound_S, "c", autoSave: false);
        Data.AddScore(Player, 5, GameConsts.k_souceRound_M, "d", autoSave: false);
        Player.scoreKilled = 2;
        Data.ReportScores();
        GameLoop.Step();
        Assert.Equal(
            [70, 35, 30, 2],
            new[] { Leaderboards.Coins, Leaderboards.Score, Leaderboards.SinglePlayer, Leaderboards.Kills }.Select(ScoreIn));

        static long ScoreIn(string leaderboard)
        {
            var score = 0L;
            GamesService.LoadScores(
                leaderboard, all => score = all.Single(static one => one.User.Id == GamesService.User!.Id).Score);
            GameLoop.Step();
            return score;
        }
    }

    private (int Steps, bool IsUnlocked) StateOf(string id) =>
        achievements.ReturnUnlokedAchievement(id) is { } mine ? (mine.CurrentSteps, mine.IsUnlocked) : default;
}
