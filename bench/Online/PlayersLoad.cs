using System.Diagnostics;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Players;
using Ironvale.Profile;

namespace Ironvale.Bench;

/// <summary>
/// A master server with 20,000 players' accounts, of whom 1,000 are connected. Each of them finishes a battle once a minute,
/// which saves the profile and reports the score.
/// </summary>
public sealed class PlayersLoad : Measurement
{
    private static readonly int All = Option("-accounts", 20_000);
    private static readonly int Connected = Option("-players", 1000);
    private const int SecondsOfBattle = 60;
    private static readonly int SecondsToMeasure = Option("-seconds", 60);

    // The entries of a usual player's ledger, after some thirty battles.
    private const int Entries = 100;

    public override string Question => $"What do {All:n0} accounts and {Connected:n0} players cost the master?";

    public override void Run()
    {
        var folder = Directory.CreateTempSubdirectory("ironvale-load-").FullName;
        var file = Path.Combine(folder, "master-players.db");
        Fill(file);
        Report("size of the file for each account", new FileInfo(file).Length / 1000.0 / All, "kB");
        var port = Random.Shared.Next(10_000, 32_000);
        var master = ChildProcess.Start(
            Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.exe" : "Ironvale"),
            "-batchmode", "-nographics", "-svmStartMaster", "-svmMasterPort", $"{port}", "-dataFolder", folder);
        try
        {
            Measure(master, port).GetAwaiter().GetResult();
        }
        finally
        {
            master.Kill();
            master.WaitForExit();
            Directory.Delete(folder, recursive: true);
        }
    }

    internal static string TokenOf(int player) => $"{player}".PadLeft(64, '0');

    private static async Task Measure(ChildProcess master, int port)
    {
        await LoadedPlayer.Connect(port, TokenOf(0));
        await Task.Delay(TimeSpan.FromSeconds(5));
        using var process = Process.GetProcessById(master.Id);
        await Look(process, "without players", TimeSpan.FromSeconds(10));
        using var end = new CancellationTokenSource();
        var battles = new List<Task<List<double>>>();
        foreach (var some in Enumerable.Range(1, Connected).Chunk(20))
        {
            // Who is connected plays at once, because the master server ends connections that don't answer its pings.
            foreach (var (player, number) in (await Task.WhenAll(some.Select(Connect))).Zip(some))
                battles.Add(Task.Run(() => player.Play(number, SecondsOfBattle, end.Token)));
        }
        await Task.Delay(TimeSpan.FromSeconds(10));
        await Look(process, "with players", TimeSpan.FromSeconds(SecondsToMeasure));
        Report("players who are still connected", battles.Count(static battle => !battle.IsCompleted), "", $"{Connected}");
        await end.CancelAsync();
        var waits = (await Task.WhenAll(battles)).SelectMany(static own => own).Order().ToList();
        Report("time to save a profile, 95 of 100 are faster", waits[waits.Count * 95 / 100], "ms");

        async Task<LoadedPlayer> Connect(int number)
        {
            var player = await LoadedPlayer.Connect(port, TokenOf(number));
            player.State = 1;
            return player;
        }
    }

    private static async Task Look(Process process, string when, TimeSpan length)
    {
        process.Refresh();
        var (time, watch) = (process.TotalProcessorTime, Stopwatch.StartNew());
        await Task.Delay(length);
        process.Refresh();
        Report($"processor time of the master {when}", (process.TotalProcessorTime - time) / watch.Elapsed * 100, "% of a core");
        Report($"memory of the master {when}", process.WorkingSet64 / 1e6, "MB");
    }

    private static void Fill(string path)
    {
        GameLoop.Begin();
        using var file = new PlayersFile(path);
        foreach (var some in Enumerable.Range(0, All).Chunk(1000))
        {
            file.Do(connection =>
            {
                foreach (var player in some)
                {
                    var (id, device) = ($"player{player}", EnterRequest.IdOf(TokenOf(player)));
                    Accounts.Add(connection, id);
                    Accounts.GiveName(connection, id, $"Player {player}", "");
                    Accounts.Enter(connection, device, id, isSignedIn: true);
                    connection.Run("INSERT INTO scores VALUES ($1, $2, $3)", id, Leaderboards.Score, player);
                    var save = LoadedPlayer.Describe(id, Enumerable.Range(0, Entries), 0);
                    connection.Run(
                        "UPDATE accounts SET state = 1, size = $2, profile = $3 WHERE id = $1",
                        id, save.Profile.Length + save.Entries.Length, save.Profile);
                    Ledger.Add(connection, id, save.Entries);
                }
                return true;
            });
        }
    }
}
