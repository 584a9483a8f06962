/*
 * Checks what is kept in the data folder, such as preferences, the device's id and logs, also when
 * files are damaged, locked or can't be written. Each test gets a temporary folder through
 * DataFolder.Use, and Dispose puts the usual one back before it deletes the temporary one. Calling
 * Use again with the same folder drops what is in memory, which stands for a new start of the
 * program.
 */
namespace Ironvale.Engine.Tests.Platform;

public class InstallationTests : World
{
    private readonly string folder = Directory.CreateTempSubdirectory("data").FullName;
    private readonly string usual = DataFolder.Path;

    public InstallationTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        DataFolder.Use(usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Preferences_and_the_devices_id_outlive_the_process()
    {
        Preferences.SetInt("FirstLogin", -5);
        Preferences.SetText("Version", "1.4 \"é\"");
        Preferences.SetText("gone", "x");
        // From here on the preferences come from the disk, so the deletion below has to work on
        // values that were read and not just set.
        DataFolder.Use(folder);
        var id = Device.Id;
        Preferences.Delete("gone");
        DataFolder.Use(folder); // reads everything anew
        Assert.Equal(-5, Preferences.GetInt("FirstLogin", 1));
        Assert.Equal("1.4 \"é\"", Preferences.GetText("Version"));
        Assert.Equal("none", Preferences.GetText("gone", "none"));
        Assert.Equal(id, Device.Id);
        Assert.Matches("^[0-9a-f]{32}$", id);
    }

    [Fact]
    public void An_id_that_could_not_be_written_at_first_is_kept_as_soon_as_it_can()
    {
        var path = Path.Combine(folder, "device-id");
        // A directory in the file's place makes writing fail. The id must stay the same meanwhile,
        // and the next request after the directory is gone has to write it, or the fresh read
        // below would find another one.
        Directory.CreateDirectory(path);
        var id = Device.Id;
        Directory.Delete(path);
        Assert.Equal(id, Device.Id);
        DataFolder.Use(folder);
        Assert.Equal(id, Device.Id);
        Assert.Single(Complaints);
    }

    [Fact]
    public void An_id_that_cant_be_read_is_not_replaced_and_is_back_as_soon_as_it_can()
    {
        var id = Device.Id;
        DataFolder.Use(folder);
        // This forbids reading even to administrators.
        using (new FileStream(Path.Combine(folder, "device-id"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            // While the file is locked, a substitute id is given out. It differs from the kept
            // one, stays the same from call to call and is marked by IsIdUnread; it must not be
            // written over the kept one.
            var other = Device.Id;
            Assert.Matches("^[0-9a-f]{32}$", other);
            Assert.Equal((true, false, true), (Device.IsIdUnread, id == other, Device.Id == other));
        }
        Assert.Equal((id, false), (Device.Id, Device.IsIdUnread));
        Assert.Single(Complaints);
    }

    [Fact]
    public void Threads_that_need_the_id_at_the_same_time_get_the_one_that_is_kept()
    {
        for (var start = 0; start < 20; start++)
        {
            // Without the file and with memory cleared, each of the 20 rounds has to make a new
            // id. The barrier releases the four threads together, so that they compete for it.
            File.Delete(Path.Combine(folder, "device-id"));
            DataFolder.Use(folder);
            var ids = new string[4];
            using var gate = new Barrier(ids.Length);
            var threads = ids.Select((_, i) => new Thread(() =>
            {
                gate.SignalAndWait();
                ids[i] = Device.Id;
            })).ToArray();
            foreach (var thread in threads)
                thread.Start();
            foreach (var thread in threads)
                thread.Join();
            // Comparing with the file, and not just among the threads, also rules out that all got
            // an id that was later replaced.
            Assert.All(ids, id => Assert.Equal(File.ReadAllText(Path.Combine(folder, "device-id")), id));
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void On_an_account_without_any_files_the_users_own_folder_is_chosen()
    {
        var usualFiles = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        var nowhere = Path.Combine(folder, "new", "share");
        // The variable belongs to the whole process, so it is put back before anything is
        // asserted. The folder it names doesn't exist, but must still be chosen on Linux.
        // Elsewhere the first comparison is of the value with itself, and only the second one
        // tells anything.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", nowhere);
        var chosen = DataFolder.OfUser;
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", usualFiles);
        Assert.Equal(OperatingSystem.IsLinux() ? nowhere : chosen, chosen);
        Assert.NotEmpty(chosen);
    }

    [Fact]
    public void A_file_that_cant_be_written_leaves_no_draft_behind()
    {
        var path = Path.Combine(folder, "profile");
        // A directory that isn't empty can't be replaced by a file, so the write fails at its
        // target. GetFiles leaves directories out, so anything it lists would be a leftover draft.
        Directory.CreateDirectory(Path.Combine(path, "in the way"));
        Assert.ThrowsAny<Exception>(() => DataFolder.Write(path, "text"));
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void Damaged_preferences_are_set_aside_and_not_lost()
    {
        File.WriteAllText(Path.Combine(folder, "preferences.json"), """{ "Version": """);
        Assert.Equal("none", Preferences.GetText("Version", "none"));
        // This write makes a new preferences file; the broken text must have been moved to the
        // other name by then, unchanged.
        Preferences.SetText("Version", "2");
        Assert.Single(Complaints);
        Assert.Equal("""{ "Version": """, File.ReadAllText(Path.Combine(folder, "preferences.json.damaged")));
    }

    [Fact]
    public void Preferences_that_cant_be_read_are_not_replaced()
    {
        Preferences.SetText("Version", "1");
        DataFolder.Use(folder);
        using (new FileStream(Path.Combine(folder, "preferences.json"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Assert.Equal("none", Preferences.GetText("Version", "none"));
            // The new value holds in memory only. After the lock is gone and the folder is read
            // anew, "1" is back, since writing "2" would have replaced preferences that nobody
            // could read.
            Preferences.SetText("Version", "2");
            Assert.Equal("2", Preferences.GetText("Version"));
        }
        DataFolder.Use(folder);
        Assert.Equal("1", Preferences.GetText("Version"));
        Assert.Single(Complaints);
    }

    [Fact]
    public void Start_options_choose_the_log_and_leave_unknown_ones_to_others()
    {
        var log = Path.Combine(folder, "logs", "server.log");
        // The folder "logs" doesn't exist yet and has to be made. "-last" has nothing after it, so
        // its value is null.
        StartOptions.Read(["-svmRegion", "EU", "-batchmode", "-logFile", log, "-last"]);
        Assert.True(StartOptions.IsBatchMode && !StartOptions.HasNoGraphics);
        Assert.Equal("EU", StartOptions.ValueOf("-svmRegion"));
        Assert.Null(StartOptions.ValueOf("-last"));
        Log.Info("hello from the server");
        Assert.Contains("hello from the server", File.ReadAllText(log));
    }

    [Fact]
    public void A_log_that_cant_be_written_is_reported_and_stops_nothing()
    {
        var file = Path.Combine(folder, "file");
        File.WriteAllText(file, "");
        // The path leads through an ordinary file, so no folder can be made there, whatever the
        // user's rights.
        StartOptions.Read(["-logFile", Path.Combine(file, "server.log")]);
        Assert.Contains(file, Assert.Single(Complaints));
    }

    [Theory]
    [InlineData("/bin/sh")]
    [InlineData("file:///bin/sh")]
    [InlineData("not a link")]
    public void A_link_that_would_start_a_program_is_not_opened(string link) => Assert.False(Device.OpenLink(link));
}
