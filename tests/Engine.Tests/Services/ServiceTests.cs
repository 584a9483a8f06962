using Ironvale.Engine.Services;

namespace Ironvale.Engine.Tests.Services;

public class ServiceTests : World
{
    private readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    private readonly string usual = DataFolder.Path;

    public ServiceTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        StartOptions.Read([]);
        DataFolder.Use(usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Without_a_source_the_first_fetch_succeeds_and_defaults_hold()
    {
        var results = new List<FetchResult>();
        RemoteSettings.Completed += results.Add;
        GameLoop.StepFor(0.1);
        Assert.Equal([new FetchResult(FromServer: false, Changed: false, Status: 200)], results);
        Assert.Equal(7, RemoteSettings.GetInt("AD.ORDER", 7));
        Assert.False(RemoteSettings.Has("AD.ORDER"));
    }

    [Fact]
    public void Remote_settings_change_while_the_program_runs_and_outlive_it()
    {
        var file = Path.Combine(folder, "operator.json");
        var events = new List<string>();
        StartOptions.Read(["-remoteSettings", file]);
        RemoteSettings.BeforeFetch += () => events.Add("before");
        RemoteSettings.Updated += () => events.Add("updated");
        RemoteSettings.Completed += result => events.Add($"{result.Status} {result.Changed}");
        GameLoop.StepFor(0.1);
        File.WriteAllText(
            file, """{ "COINS": 50, "FACTOR": 1.25, "FREE": true, "HOST": "example", "TEXT": "1.5", "HUGE": 1e99 }""");
        RemoteSettings.Fetch();
        GameLoop.StepFor(0.1);
        RemoteSettings.Fetch();
        GameLoop.StepFor(0.1);
        Assert.Equal(["before", "0 False", "before", "updated", "200 True", "before", "200 False"], events);
        File.WriteAllText(file, File.ReadAllText(file).Replace("50", "60"));
        GameLoop.StepFor(61);
        Assert.Equal((60, 4), (RemoteSettings.GetInt("COINS", 0), events.Count("before".Equals)));
        File.Delete(file);
        GameLoop.Begin(); // the next run, without the file
        Assert.Equal(
            (60, 1.25f, true, "example"),
            (RemoteSettings.GetInt("COINS", 0), RemoteSettings.GetFloat("FACTOR", 0),
                RemoteSettings.GetBool("FREE", false), RemoteSettings.GetText("HOST")));
        Assert.Equal((3, 4f), (RemoteSettings.GetInt("TEXT", 3), RemoteSettings.GetFloat("HUGE", 4)));
    }

    [Fact]
    public void New_remote_settings_count_even_if_they_cannot_be_kept()
    {
        var file = Path.Combine(folder, "operator.json");
        File.WriteAllText(file, """{ "COINS": 50 }""");
        Directory.CreateDirectory(Path.Combine(folder, "remote-settings.json"));
        StartOptions.Read(["-remoteSettings", file]);
        var events = new List<string>();
        RemoteSettings.Updated += () => events.Add("updated");
        RemoteSettings.Completed += result => events.Add($"changed: {result.Changed}");
        GameLoop.StepFor(0.1);
        Assert.Equal(["updated", "changed: True"], events);
        Assert.Equal(50, RemoteSettings.GetInt("COINS", 0));
    }

    [Fact]
    public void Events_are_written_line_by_line_and_never_complain()
    {
        AnalyticsSink.Engine.Send("dropped");
        StartOptions.Read(["-analytics", Path.Combine(folder, "notes")]);
        AnalyticsSink.Engine.Send("log", [new("logMsg", "two\nlines"), new("count", 3u)]);
        AnalyticsSink.Engine.Send("odd", [new("value", typeof(string))]); // can't be written
        Assert.Equal(
            ["""{"event":"log","data":{"logMsg":"two\nlines","count":3}}"""],
            File.ReadAllLines(Path.Combine(folder, "notes", "engine.jsonl")));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Without_an_account_signing_in_fails()
    {
        bool? signedIn = null, reported = null;
        GamesService.Authenticate(success => signedIn = success);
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
        GamesService.Authenticate(_ => { });
        GamesService.ReportAchievement("hundred", 40, _ => { });
        GamesService.ReportAchievement("hundred", 30, _ => { });
        GameLoop.Step();
        var id = GamesService.User!.Id;
        GameLoop.Begin();
        IReadOnlyList<AchievementState> known = [];
        GamesService.Authenticate(_ => { });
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
        GamesService.Authenticate(_ => { });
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
            GamesService.Authenticate(_ => { });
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
