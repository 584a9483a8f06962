using Ironvale.Players;

namespace Ironvale.Tests.Players;

/// <summary>The players' service of a device that knows no master server.</summary>
public sealed class OwnServiceTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    private readonly string usual = DataFolder.Path;

    public OwnServiceTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        GameLoop.Begin(); // closes the file
        DataFolder.Use(usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Without_an_account_signing_in_fails()
    {
        bool? signedIn = null, reported = null;
        GamesService.Authenticate(silent: true, success => signedIn = success);
        GamesService.ReportAchievement("first", 100, success => reported = success);
        Assert.Null(signedIn); // the answer comes in a later frame
        GameLoop.Step();
        Assert.Equal((false, false), (signedIn, reported));
        Assert.Null(GamesService.User);
    }

    [Fact]
    public void An_account_keeps_its_id_and_its_progress()
    {
        StartOptions.Read(["-account", "Ada"]);
        GamesService.Authenticate(silent: true, _ => { });
        GamesService.ReportAchievement("hundred", 40, _ => { });
        GamesService.ReportAchievement("hundred", 30, _ => { });
        GameLoop.Step();
        var id = GamesService.User!.Id;
        GameLoop.Begin();
        IReadOnlyList<AchievementState> known = [];
        GamesService.Authenticate(silent: true, _ => { });
        GamesService.LoadAchievements(all => known = all);
        GameLoop.Step();
        Assert.Equal((id, "Ada"), (GamesService.User!.Id, GamesService.User.Name));
        Assert.Equal([new AchievementState("hundred", 40)], known);
        GamesService.SignOut();
        GamesService.LoadAchievements(all => known = all);
        GameLoop.Step();
        Assert.Empty(known);
    }

    [Fact]
    public void Of_a_saved_game_the_longer_played_version_is_kept()
    {
        var log = new List<object?>();
        SavedGames.List((status, _) => log.Add(status));
        GameLoop.Step();
        StartOptions.Read(["-account", "Ada"]);
        GamesService.Authenticate(silent: true, _ => { });
        foreach (var (slot, hours) in ((string, int)[])[("first", 2), ("first", 1), ("second", 4), ("third", 3), ("gone", 9)])
            SavedGames.Commit(
                new SavedGame(slot, $"{hours} h", TimeSpan.FromHours(hours), [(byte)hours]), status => log.Add(status));
        SavedGames.Delete("gone", status => log.Add(status));
        SavedGames.Load("first", (_, game) => log.Add(game!.Data.Single()));
        SavedGames.Load("gone", (_, game) => log.Add(game));
        SavedGames.List((_, games) => log.Add(string.Join(", ", games.Select(static game => game.Description))));
        GameLoop.Step();
        Assert.Equal(
            [
                SavedGameStatus.AuthenticationError, .. Enumerable.Repeat<object>(SavedGameStatus.Success, 6), (byte)2, null,
                "4 h, 3 h, 2 h",
            ],
            log);
    }

    [Fact]
    public void A_leaderboard_has_the_best_score_of_every_account()
    {
        foreach (var (name, score) in ((string, long)[])[("Ada", 20), ("Bo", 30), ("Ada", 10), ("Cy", 30)])
        {
            StartOptions.Read(["-account", name]);
            GamesService.Authenticate(silent: true, _ => { });
            GamesService.ReportScore("kills", score);
            GameLoop.Step();
        }
        IReadOnlyList<LeaderboardEntry> board = [];
        GamesService.LoadScores("kills", all => board = all);
        GameLoop.Step();
        Assert.Equal(
            ["1 30", "1 30", "3 Ada 20"],
            board.Select(static one => one.Place == 1 ? $"1 {one.Score}" : $"{one.Place} {one.User.Name} {one.Score}"));
    }

    [Fact]
    public void A_cloud_backend_is_ready_or_failed_and_reports_its_user()
    {
        CloudBackend.Start(null);
        Assert.Equal(CloudState.Failed, CloudBackend.State);
        GameLoop.Begin();
        var changes = 0;
        CloudBackend.UserChanged += () => changes++;
        CloudBackend.Start(() => new CloudUser("u1", IsAnonymous: true));
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                GameLoop.Step(0.001);
                return CloudBackend.State == CloudState.Ready;
            },
            TimeSpan.FromMinutes(2)));
        Assert.Equal(("u1", 1), (CloudBackend.User?.Id, changes));
        CloudBackend.SignIn(new CloudUser("u1", IsAnonymous: true));
        Assert.Equal(1, changes);
        CloudBackend.SignIn(null);
        Assert.Equal((null, 2), (CloudBackend.User, changes));
    }
}
