/*
 * Checks which events the game reports and in what form. Options point analytics at a temporary
 * folder, where the sinks "engine" and "app" each write a file with one JSON object per line;
 * Notes reads these lines back for comparison. Other tests cover the rules that decide whether
 * news, versions and logged errors are reported, and the manifest of a build. Preferences, start
 * arguments and the content folder are shared state, so the tests put them back.
 */
using Ironvale.Engine.Services;
using Ironvale.MasterServer.Core;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tests.Services;

public class AnalyticsTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("analytics").FullName;

    /// <summary>
    /// The options have to be read before a test reports its first event, or the lines would not
    /// land in this folder.
    /// </summary>
    public AnalyticsTests() => StartOptions.Read(["-analytics", folder]);

    /// <summary>
    /// Clears what tests leave in shared state, such as the version and installation date that
    /// appStart stores. A leftover version would turn the expected installation into no event or an
    /// update.
    /// </summary>
    public override void Dispose()
    {
        Svm.Args = new SvmArgs();
        Preferences.Delete("Version");
        Preferences.Delete("DateInst");
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Events_before_the_start_of_the_cloud_wait_for_it(bool cloudStands)
    {
        AnalyticsManager.ReportJoystick("Pad", true, "Controller", "Xbox");
        AnalyticsManager.ScreenVisit("settings", ("Option", "Audio"));
        AnalyticsManager.ScreenVisit("lobby");
        GameLoop.Step();
        // The engine sink gets the events at once, whereas the app sink has nothing until the
        // cloud has started.
        Assert.Empty(Notes("app"));
        Assert.Equal(
            [
                """{"event":"JoyInfo","data":{"joystick":"Pad","inputDeviceClass":"Controller","deviceStyle":"Xbox","standard":true}}""",
                """{"event":"screen_visit","data":{"screen_name":"settings","Option":"Audio"}}""",
                """{"event":"screen_visit","data":{"screen_name":"lobby"}}""",
            ],
            Notes("engine"));

        // The address of a master is what makes the cloud available in this test; without it the
        // app sink stays empty even after the start.
        if (cloudStands)
            Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1"]);
        CloudBackend.Start();
        GameLoop.Step();
        GameLoop.Step();
        // The waiting events arrive in their original order but in another form: the flag becomes
        // the text "True", and a visit sets current_screen to the screen and its option joined by
        // an underscore.
        Assert.Equal(
            cloudStands
                ? [
                    """{"event":"JoyInfo","data":{"joystick":"Pad","inputDeviceClass":"Controller","deviceStyle":"Xbox","standard":"True"}}""",
                    """{"event":"set","data":{"current_screen":"settings_Audio"}}""",
                    """{"event":"set","data":{"current_screen":"lobby"}}""",
                ]
                : [],
            Notes("app"));
    }

    [Fact]
    public void Events_leave_out_empty_values()
    {
        // Neither label nor value is given, so both keys must be absent rather than null.
        AnalyticsManager.AnalyticsLogEvent("Multiplayer", "AcceptInvitation");
        AnalyticsManager.AnalyticsLogEvent("Multiplayer", "AcceptInvitation", "Bob", 7);
        // Guid.Empty counts as no match, so this event has no matchID, while the one below has an
        // id ending in ff and keeps it.
        AnalyticsManager.MultiplayerGameStarted("map", "mode", 8, "lobby", "Client", true, 12, Guid.Empty);
        AnalyticsManager.MultiplayerGameCompleted("map", "mode", 8, 90, new Guid("00000000-0000-0000-0000-0000000000ff"), "");
        Assert.Equal(
            [
                """{"event":"Multiplayer","data":{"eventAction":"AcceptInvitation"}}""",
                """{"event":"Multiplayer","data":{"eventAction":"AcceptInvitation","eventLabel":"Bob","value":7}}""",
                """{"event":"MultiplayerGameStarted","data":{"mapId":"map","modeId":"mode","numberOfPlayers":8,"matchmaker":"lobby","clientMode":"Client","gameInProgess":true,"maxPlayers":12}}""",
                """{"event":"MultiplayerGameCompleted","data":{"mapId":"map","modeId":"mode","numberOfPlayers":8,"timeInSeconds":90,"matchID":"00000000-0000-0000-0000-0000000000ff","winningTankId":""}}""",
            ],
            Notes("engine"));
    }

    [Fact]
    public void A_line_in_the_log_may_have_named_values_besides_its_message()
    {
        var lines = new List<string>();
        // The handler is kept in a variable so that the same delegate can be removed again below.
        Action<string, string, LogKind> listen = (text, _, _) => lines.Add(text);
        Log.Written += listen;
        AnalyticsManager.AnalyticsLog("LoadData", "UsersID = 7");
        AnalyticsManager.AnalyticsLog("LoadData", ("user", 7), ("coins", 20), ("isNew", true));
        Log.Written -= listen;
        // The log line shows the first value without its name and the others as name and value in
        // brackets. The JSON event keeps all the names and the types of the values.
        Assert.Equal(["LoadData:UsersID = 7", "LoadData:7[coins, 20][isNew, True]"], lines);
        Assert.Equal(
            [
                """{"event":"log","data":{"logType":"LoadData","logMsg":"UsersID = 7"}}""",
                """{"event":"log","data":{"logType":"LoadData","user":7,"coins":20,"isNew":true}}""",
            ],
            Notes("engine"));
    }

    [Fact]
    public void Only_unread_news_that_came_while_the_program_ran_are_reported()
    {
        new SceneObject("player").Add<PlayerDataManager>().markReadRss(new RssReader.Item { guid = "read" });
        // Guids in this first channel count as known from the start, so "old" is not news later.
        AnalyticsManager.onRSSManagerReady(Channel("old"));
        AnalyticsManager.reportAnalyticsNewRss(Channel("new", "read", "old"));
        // "new" was reported by the call before, so this call must add nothing.
        AnalyticsManager.reportAnalyticsNewRss(Channel("new", "old"));
        Assert.Equal(
            ["""{"event":"rss","data":{"rss_ID":"new","title":"About new","event":"new"}}"""],
            Notes("engine").Where(static note => note.Contains("rss")));

        static RssReader.Channel Channel(params string[] guids) =>
            new() { items = [.. guids.Select(static guid => new RssReader.Item { guid = guid, title = $"About {guid}" })] };
    }

    [Fact]
    public void A_build_names_its_branch_and_number_unless_a_developer_made_it()
    {
        // Read from the usual content folder, before the test switches to its own.
        Assert.Equal(
            ("master[Local Dummy]", "182"),
            (CloudBuildAPI.GetBuildManifest().scmBranch, CloudBuildAPI.GetBuildManifest().buildNumber));
        var usual = ContentFile.Folder;
        ContentFile.Folder = folder;
        File.WriteAllText(Path.Combine(folder, "build.json"), """{ "scmBranch": "release", "buildNumber": "205" }""");
        var build = CloudBuildAPI.GetBuildManifest();
        // Restored before the assertion, so that a failure cannot leave other tests with the
        // temporary folder.
        ContentFile.Folder = usual;
        Assert.Equal(new CloudBuildManifestData { scmBranch = "release", buildNumber = "205" }, build);
    }

    [Fact]
    public void Only_a_new_version_is_reported()
    {
        AnalyticsManager.appStart();
        var installed = kvPlayerPrefs.DateInst;
        // Time passes so that an installation date taken again by a later start would differ from
        // the first.
        GameLoop.StepFor(5);
        AnalyticsManager.appStart();
        // Pretends that an older version ran last. The start before this one found the current
        // version and reported nothing.
        kvPlayerPrefs.Version = "0.1";
        AnalyticsManager.appStart();
        Assert.Equal(
            [
                $$$"""{"event":"Install","data":{"eventAction":"Version {{{Device.Version}}}"}}""",
                $$$"""{"event":"Update","data":{"eventAction":"Version 0.1","eventLabel":"New Version {{{Device.Version}}}"}}""",
            ],
            Notes("engine").Where(note => note.Contains("Version ")));
        Assert.NotNull(installed);
        Assert.Equal(installed, kvPlayerPrefs.DateInst);
    }

    /// <summary>
    /// With empty settings, errors and exceptions are reported, but warnings and lines marked as
    /// REMOTE are not. The NO_FATAL switch turns off errors only; the SAVE_ON switch turns off
    /// exceptions too.
    /// </summary>
    [Theory]
    [InlineData("{}", LogKind.Exception, "boom", true)]
    [InlineData("{}", LogKind.Error, "boom", true)]
    [InlineData("{}", LogKind.Warning, "boom", false)]
    [InlineData("{}", LogKind.Error, "REMOTE -> boom", false)]
    [InlineData("""{ "ERROR.SAVE_NO_FATAL_ON_ANALLYTICS": false }""", LogKind.Error, "boom", false)]
    [InlineData("""{ "ERROR.SAVE_NO_FATAL_ON_ANALLYTICS": false }""", LogKind.Exception, "boom", true)]
    [InlineData("""{ "ERROR.SAVE_ON_ANALLYTICS": false }""", LogKind.Exception, "boom", false)]
    public void Errors_in_the_log_are_reported_as_the_operator_wants(string settings, LogKind kind, string text, bool isReported)
    {
        var file = Path.Combine(folder, "settings.json");
        File.WriteAllText(file, settings);
        StartOptions.Read(["-analytics", folder, "-remoteSettings", file]);
        RemoteSettings.Fetch();
        // Gives the fetched settings time to arrive before the handler exists and the line is
        // logged.
        GameLoop.StepFor(0.1);
        new SceneObject("log").Add<LogExceptionHandle>();

        if (kind == LogKind.Exception)
            Log.Exception(new InvalidOperationException(text));
        else if (kind == LogKind.Error)
            Log.Error(text);
        else
            Log.Warning(text);
        // "Excepton" is the event name as it is written, so the search must use the same spelling.
        // IsFatal is true for exceptions only.
        Assert.Equal(isReported ? 1 : 0, Notes("engine").Count(
            note => note.Contains("\"event\":\"Excepton\"") && note.Contains("boom")
                && note.EndsWith("\"IsFatal\":" + (kind == LogKind.Exception ? "true}}" : "false}}"))));
    }

    /// <summary>
    /// A sink that has received nothing may have no file, which counts as no events.
    /// </summary>
    private string[] Notes(string sink) =>
        File.Exists(Path.Combine(folder, $"{sink}.jsonl")) ? File.ReadAllLines(Path.Combine(folder, $"{sink}.jsonl")) : [];
}
