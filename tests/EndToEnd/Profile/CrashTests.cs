using System.Collections.Concurrent;
using System.Diagnostics;
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.EndToEnd.Profile;

[Collection(Turns.Alone)]
public sealed class CrashTests : IDisposable
{
    private const int Crashes = 100;

    private static readonly string Program =
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.EndToEnd.exe" : "Ironvale.EndToEnd");

    private readonly string folder = Path.Combine(Path.GetTempPath(), $"ironvale-crashes-{Environment.ProcessId}");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_program_that_is_killed_while_it_saves_loses_no_more_than_that_save()
    {
        GameWorld.Begin();
        var saved = new ConcurrentDictionary<string, int>();
        // These threads mostly wait, so without a limit .NET would start more and more of them.
        var some = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.For(0, Crashes, some, crash =>
        {
            var player = Path.Combine(folder, $"{crash}");
            saved[player] = SaveUntilKilled(player, TimeSpan.FromMilliseconds(crash * 0.31));
        });
        foreach (var (player, last) in saved)
        {
            DataFolder.Use(player);
            Assert.InRange(ReadNumber(), last, last + 1);
            File.Delete(JsonSaver.GetSaveFilename());
            Assert.InRange(ReadNumber(), last - 1, last);
            var others = Directory.GetFiles(player).Select(Path.GetFileName).Except(["device-id", "tanks.sav.bkp"]);
            Assert.Empty(others.Except(["tanks.sav.tmp"]));
        }
    }

    private static int ReadNumber()
    {
        var store = new DataStore();
        Assert.True(new EncryptedJsonSaver().Load(store), $"Nothing can be read in {DataFolder.Path}.");
        return int.Parse(store.playerDataStore.playerName);
    }

    /// <summary>Returns the last number that the program reported as saved.</summary>
    private static int SaveUntilKilled(string player, TimeSpan delay)
    {
        using var process = Process.Start(new ProcessStartInfo(Program, [RestlessPlayer.Role, player])
        {
            RedirectStandardOutput = true,
        })!;
        // The first save has no older one to keep as a backup, so the program isn't killed before the second save.
        process.StandardOutput.ReadLine();
        var last = process.StandardOutput.ReadLine()!;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < delay;)
            Thread.SpinWait(20);
        process.Kill();
        while (process.StandardOutput.ReadLine() is { } line)
            last = line;
        process.WaitForExit();
        return int.Parse(last);
    }
}
