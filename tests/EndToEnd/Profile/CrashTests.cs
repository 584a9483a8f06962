using System.Collections.Concurrent;
using System.Diagnostics;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.EndToEnd.Profile;

[Collection(Turns.Alone)]
public sealed class CrashTests : IDisposable
{
    private const int Crashes = 100;
    private const int Purchases = 50;

    private static readonly string Program =
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.EndToEnd.exe" : "Ironvale.EndToEnd");

    private readonly string folder = Path.Combine(Path.GetTempPath(), $"ironvale-crashes-{Environment.ProcessId}");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_program_that_is_killed_while_it_saves_loses_no_more_than_that_save()
    {
        foreach (var (player, last) in Kill(Crashes, RestlessPlayer.Role, milliseconds: 0.31))
        {
            DataFolder.Use(player);
            Assert.InRange(ReadNumber(), last, last + 1);
            File.Delete(JsonSaver.GetSaveFilename());
            Assert.InRange(ReadNumber(), last - 1, last);
            var others = Directory.GetFiles(player).Select(Path.GetFileName).Except(["device-id", "tanks.sav.bkp"]);
            Assert.Empty(others.Except(["tanks.sav.tmp"]));
        }
    }

    [Fact]
    public void A_player_whose_program_is_killed_during_a_purchase_has_either_the_coins_or_the_goods()
    {
        var purchases = new HashSet<int>();
        foreach (var player in Kill(Purchases, RestlessBuyer.Role, milliseconds: 10).Keys)
        {
            DataFolder.Use(player);
            var profile = Read();
            var paid = profile.coinsTransactions.Where(static entry => entry.coins < 0).ToList();
            purchases.Add(paid.Count);
            Assert.Equal(profile.currency, profile.coinsTransactions.Sum(static entry => entry.coins));
            Assert.Equal(
                paid.Select(static entry => entry.source["Bay - ".Length..]).Order(),
                GoodsOf(profile).Order());
        }
        Assert.True(purchases.Count > 5, $"Only {purchases.Count} moments of the purchases were tried.");
    }

    /// <summary>The names of everything that the player owns and that has a price.</summary>
    private static IEnumerable<string> GoodsOf(DataStoreItem profile) =>
        profile.unlockedTanks2.Select(static tank => tank.tankID)
            .Concat(profile.unlockedTanks2.SelectMany(static tank => tank.UpgradeItem ?? [])
                .Concat<ItemUpgradeBase>(profile.nonConsumableItem).Concat(profile.decalItem).Concat(profile.skinItem)
                .Where(static item => item.m_cost > 0).Select(static item => item.itemName));

    private static int ReadNumber() => int.Parse(Read().playerName);

    private static DataStoreItem Read()
    {
        var store = new DataStore();
        Assert.True(new EncryptedJsonSaver().Load(store), $"Nothing can be read in {DataFolder.Path}.");
        return store.playerDataStore;
    }

    /// <summary>
    /// Starts a program many times and kills each at another moment. Returns the folders of their files, with the last number
    /// that each program reported as saved.
    /// </summary>
    private ConcurrentDictionary<string, int> Kill(int times, string role, double milliseconds)
    {
        GameWorld.Begin();
        var saved = new ConcurrentDictionary<string, int>();
        // These threads mostly wait, so without a limit .NET would start more and more of them.
        var some = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.For(0, times, some, crash =>
        {
            var player = Path.Combine(folder, $"{crash}");
            saved[player] = SaveUntilKilled(role, player, TimeSpan.FromMilliseconds(crash * milliseconds));
        });
        return saved;
    }

    /// <summary>Returns the last number that the program reported as saved.</summary>
    private static int SaveUntilKilled(string role, string player, TimeSpan delay)
    {
        using var process = Process.Start(new ProcessStartInfo(Program, [role, player])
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
