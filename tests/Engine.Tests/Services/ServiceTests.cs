/*
 * Runs remote settings and the analytics sink against files in a temporary folder, which also
 * serves as the data folder. The tests name their source or target through StartOptions, step the
 * game loop so that fetches can finish, and compare the events raised with the values that can
 * then be read. The data folder is shared by the whole process, so Dispose puts the usual one
 * back.
 */
using Ironvale.Engine.Services;

namespace Ironvale.Engine.Tests.Services;

public class ServiceTests : World
{
    private readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    private readonly string usual = DataFolder.Path;

    public ServiceTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        // The usual folder is set again before the temporary one is deleted, so the data folder
        // doesn't point at a missing directory.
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
        // The file doesn't exist yet, so the fetch that runs without being asked for ends with
        // status 0 and changes nothing.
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
        // Three fetches are traced here: a missing file gives status 0, new content raises Updated
        // before Completed, and the same content again gives 200 without Updated.
        Assert.Equal(["before", "0 False", "before", "updated", "200 True", "before", "200 False"], events);
        File.WriteAllText(file, File.ReadAllText(file).Replace("50", "60"));
        // No fetch is asked for here. The fourth "before" and the value 60 show that the settings
        // are fetched again by themselves within 61 s.
        GameLoop.StepFor(61);
        Assert.Equal((60, 4), (RemoteSettings.GetInt("COINS", 0), events.Count("before".Equals)));
        File.Delete(file);
        GameLoop.Begin(); // the next run, without the file
        Assert.Equal(
            (60, 1.25f, true, "example"),
            (RemoteSettings.GetInt("COINS", 0), RemoteSettings.GetFloat("FACTOR", 0),
                RemoteSettings.GetBool("FREE", false), RemoteSettings.GetText("HOST")));
        // A value of the wrong kind or size gives the caller's default: TEXT is a string, not a
        // number, and 1e99 is beyond the range of a float.
        Assert.Equal((3, 4f), (RemoteSettings.GetInt("TEXT", 3), RemoteSettings.GetFloat("HUGE", 4)));
    }

    [Fact]
    public void New_remote_settings_count_even_if_they_cannot_be_kept()
    {
        var file = Path.Combine(folder, "operator.json");
        File.WriteAllText(file, """{ "COINS": 50 }""");
        // A directory with the name of the kept file makes it impossible to write that file.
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
        // No target has been named yet, so this event is discarded and must not turn up in the
        // file later.
        AnalyticsSink.Engine.Send("dropped");
        StartOptions.Read(["-analytics", Path.Combine(folder, "notes")]);
        AnalyticsSink.Engine.Send("log", [new("logMsg", "two\nlines"), new("count", 3u)]);
        AnalyticsSink.Engine.Send("odd", [new("value", typeof(string))]); // can't be written
        // Of three events only one line remains. The line break inside the message is escaped, so
        // an event still takes exactly one line.
        Assert.Equal(
            ["""{"event":"log","data":{"logMsg":"two\nlines","count":3}}"""],
            File.ReadAllLines(Path.Combine(folder, "notes", "engine.jsonl")));
        Assert.Empty(Complaints);
    }
}
