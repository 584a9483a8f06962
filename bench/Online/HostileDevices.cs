using System.Diagnostics;
using System.Security.Cryptography;
using Ironvale.Engine.Platform;
using Ironvale.Players;

namespace Ironvale.Bench;

/// <summary>
/// A master server with a player who saves each second, and thirty changed devices at one other address, which try one
/// kind of attack on the players' accounts after the other.
/// </summary>
public sealed class HostileDevices : Measurement
{
    private const int Devices = 30;
    private const int Seconds = 10;
    private const string Password = "my secret";
    private const string MasterOption = "-hostileDevicesMaster";
    private const string PortOption = "-hostileDevicesPort";
    private const string Frames = "frames.txt";

    // The most bytes of a ledger that fit into one save.
    private const int Much = 350_000;

    private static readonly Dictionary<string, Func<LoadedPlayer, int, Task>> Ways = new()
    {
        ["load a full account, and don't fetch it"] = static (device, _) => device.Begin(new LoadRequest(0)),
        ["save as much as possible"] = static (device, _) => Save(device, Much),
        ["save small changes"] = static (device, _) => Save(device, 1),
        ["sign in with the right password"] = static (device, i) =>
            device.Begin(new SignInRequest($"Intruder {i}", Password, IsNew: true)),
        ["sign in with endless names"] = static (device, _) =>
            device.Begin(new SignInRequest("a" + new string('\u0301', 300_000), Password, IsNew: false)),
        ["ask for the leaderboard"] = static (device, _) => device.Begin(new ScoresRequest("score")),
        ["save games"] = static (device, _) => device.Begin(
            new SaveGameRequest(new SavedGame($"{Random.Shared.Next()}", "", TimeSpan.Zero, RandomNumberGenerator.GetBytes(Much)))),
    };

    public override string Question => $"What do {Devices} hostile devices cost the players who save meanwhile?";

    public override void Run()
    {
        var port = int.Parse(StartOptions.ValueOf(PortOption) ?? $"{Random.Shared.Next(10_000, 32_000)}");
        if (StartOptions.ValueOf(MasterOption) is { } file)
        {
            HostileClients.Serve(port, file, place: 1);
            return;
        }
        var folder = Directory.CreateTempSubdirectory("ironvale-hostile-").FullName;
        // The devices are at different addresses, as behind a proxy.
        var environment = new Dictionary<string, string> { ["IRONVALE_PROXY"] = "127.0.0.1", ["IRONVALE_DATA"] = folder };
        var master = ChildProcess.Start(
            ChildProcess.OwnProgram, environment, Name, MasterOption, Path.Combine(folder, Frames), PortOption, $"{port}");
        try
        {
            Measure(master, port, folder).GetAwaiter().GetResult();
        }
        finally
        {
            master.Kill();
            master.WaitForExit();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task Measure(ChildProcess master, int port, string folder)
    {
        using var process = Process.GetProcessById(master.Id);
        var honest = await LoadedPlayer.Connect(port, Token(), "10.0.0.1");
        await honest.Ask(new SignInRequest("Honest", Password, IsNew: true));
        // A new master server compiles its code at first, and clients who need much of its time wait.
        await Watch(honest, TimeSpan.FromSeconds(20));
        Console.WriteLine(
            $"  {"while thirty",-42}{"longest wait, ms",17}{"longest frame, ms",18}{"processor, %",13}{"memory, MB",12}{"files, MB",12}");
        await Look("do nothing");
        foreach (var (name, way) in Ways)
        {
            using var end = new CancellationTokenSource();
            var attacks = Enumerable.Range(0, Devices).Select(i => Task.Run(() => Attack(port, i, way, end.Token))).ToArray();
            await Look(name);
            await end.CancelAsync();
            await Task.WhenAll(attacks);
        }

        async Task Look(string name)
        {
            process.Refresh();
            var (time, clock) = (process.TotalProcessorTime, Stopwatch.StartNew());
            var frames = FrameLog.Read(Path.Combine(folder, Frames)).Count;
            var wait = await Watch(honest, TimeSpan.FromSeconds(Seconds));
            process.Refresh();
            var load = (process.TotalProcessorTime - time) / clock.Elapsed * 100;
            var frame = FrameLog.Read(Path.Combine(folder, Frames)).Skip(frames).Max();
            var files = Directory.GetFiles(folder).Sum(static file => new FileInfo(file).Length);
            Console.WriteLine(
                $"  {name,-42}{wait,17:0}{frame,18:0}{load,13:0}{process.WorkingSet64 / 1e6,12:0}{files / 1e6,12:0.0}");
        }
    }

    /// <summary>Returns the longest time that a save or a look at the leaderboard has taken, in milliseconds.</summary>
    private static async Task<double> Watch(LoadedPlayer honest, TimeSpan length)
    {
        var longest = 0.0;
        for (var clock = Stopwatch.StartNew(); clock.Elapsed < length; await Task.Delay(1000))
        {
            var wait = Stopwatch.StartNew();
            await Save(honest, 40);
            await honest.Ask(new ScoresRequest("score"));
            longest = Math.Max(longest, wait.Elapsed.TotalMilliseconds);
        }
        return longest;
    }

    private static async Task Attack(int port, int number, Func<LoadedPlayer, int, Task> way, CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            try
            {
                using var device = await LoadedPlayer.Connect(port, Token(), "10.0.0.2");
                await device.Ask(new SignInRequest($"Intruder {number}", Password, IsNew: true));
                while (!end.IsCancellationRequested)
                    await way(device, number);
            }
            catch (Exception)
            {
                // The master server has disconnected or refused the device.
                await Task.Delay(10, CancellationToken.None);
            }
        }
    }

    private static async Task Save(LoadedPlayer device, int length)
    {
        var saved = await device.Ask(new SaveRequest(device.State, [], RandomNumberGenerator.GetBytes(length), [], []));
        device.State = saved.State ?? (await device.Ask(new LoadRequest(0)))!.State;
    }

    private static string Token() => RandomNumberGenerator.GetHexString(64);
}
