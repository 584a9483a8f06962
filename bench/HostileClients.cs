using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text.Json;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>
/// A real master server with a hundred honest players who send small requests, and ten attackers, who try one kind of attack
/// after the other. The master server, the players and the attackers run in separate processes.
/// </summary>
public sealed class HostileClients : Measurement
{
    private const string MasterOption = "-hostileMaster";
    private const string StrangersOption = "-hostileStrangers";
    private const string PortOption = "-hostilePort";
    private const int Players = 100;
    private const int Strangers = 10;
    private const int Seconds = 5;

    private static readonly Dictionary<string, Func<Stranger>> Ways = new()
    {
        ["ask without end"] = static () => new Stranger { Request = Ask(SvmOpCodes.PeerGuidRequest, []) },
        ["ask for lists without end"] = static () => new Stranger { Request = Ask(SvmOpCodes.FindGames, new byte[4]) },
        ["never read their lists"] = static () =>
            new Stranger { Request = Ask(SvmOpCodes.FindGames, new byte[4]), Reads = false },
        ["log in wrongly"] = static () => new Stranger
        {
            First = Ask(SvmOpCodes.AesKeyRequest, KeyRequest()), Request = Ask(SvmOpCodes.LogIn, [16, 0, 0, 0, .. new byte[48]]),
        },
        ["show wrong codes"] = static () => new Stranger
        {
            Request = Ask(
                SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnId = 0, SpawnCode = "x" }.ToBytes()),
        },
        ["talk nonsense"] = static () => new Stranger { Request = Ask(12345, new byte[1000]) },
        ["come and go"] = static () => new Stranger { Request = Ask(SvmOpCodes.PeerGuidRequest, []), Leaves = true },
    };

    public override string Question => $"What do {Strangers} hostile clients cost a master and its players?";

    public override void Run()
    {
        var port = int.Parse(StartOptions.ValueOf(PortOption) ?? "0");
        if (StartOptions.ValueOf(MasterOption) is { } file)
            Serve(port, file, place: 0.99);
        else if (StartOptions.ValueOf(StrangersOption) is { } way)
            Attack(port, way);
        else
            Measure().GetAwaiter().GetResult();
    }

    internal static byte[] Ask(short opCode, byte[] data)
    {
        var message = MessageHelper.Create(opCode, data);
        message.AckRequestId = 1;
        return message.ToBytes();
    }

    private static byte[] KeyRequest()
    {
        using var rsa = RSA.Create(512);
        var key = rsa.ExportParameters(false);
        return JsonSerializer.SerializeToUtf8Bytes(
            new { Exponent = key.Exponent!.Select(b => (int)b), Modulus = key.Modulus!.Select(b => (int)b) });
    }

    private async Task Measure()
    {
        var port = FindFreePort();
        var file = Path.GetTempFileName();
        var master = ChildProcess.Start(ChildProcess.OwnProgram, Name, MasterOption, file, PortOption, $"{port}");
        var players = await PatientPlayers.Connect(port, Players);
        await players.OpenLobbies(10);
        await players.Play(Seconds);
        Console.WriteLine(
            $"  {"before, and while ten",-26}{"long frame, ms",17}{"answer, ms",17}{"processor, %",17}{"memory, MB",17}");
        foreach (var way in Ways.Keys)
        {
            var usual = await Watch(master, players, file);
            var strangers = ChildProcess.Start(ChildProcess.OwnProgram, Name, StrangersOption, way, PortOption, $"{port}");
            // The master server tolerates a burst of requests from each client at first, which isn't measured.
            await players.Play(3);
            var now = await Watch(master, players, file);
            strangers.Kill();
            strangers.WaitForExit();
            await players.Play(1);
            Console.WriteLine(
                $"  {way,-26}{Compare(usual.Frame, now.Frame)}{Compare(usual.Answer, now.Answer)}"
                    + $"{Compare(usual.Load * 100, now.Load * 100)}{Compare(usual.Megabytes, now.Megabytes)}");
        }
        master.Kill();
        File.Delete(file);
    }

    private static string Compare(double before, double now) => $"{before,9:0.0} {now,7:0.0}";

    private static async Task<Look> Watch(ChildProcess master, PatientPlayers players, string file)
    {
        using var process = Process.GetProcessById(master.Id);
        var time = process.TotalProcessorTime;
        var known = FrameLog.Read(file).Count;
        var watch = Stopwatch.StartNew();
        var answer = await players.Play(Seconds);
        process.Refresh();
        var load = (process.TotalProcessorTime - time) / watch.Elapsed;
        return new Look(FrameLog.Read(file).Skip(known).Average(), answer, load, process.WorkingSet64 / 1e6);
    }

    /// <summary>Starts a master server as the game's own program does, and logs its frames.</summary>
    internal static void Serve(int port, string file, double place)
    {
        StartOptions.Read(["-svmStartMaster", "-svmMasterPort", $"{port}", "-batchmode", "-nographics"]);
        GameWorld.Begin();
        FrameLog.Begin(file, place);
        GameLoop.WaitsForMessages = true;
        Scenes.Register(nameof(MasterScene), static () => new MasterScene());
        Scenes.Load(nameof(MasterScene));
        GameLoop.Run();
    }

    private static void Attack(int port, string way)
    {
        for (var i = 0; i < Strangers; i++)
        {
            var stranger = Ways[way]();
            stranger.Home = new IPAddress([127, 0, 0, (byte)(10 + i)]);
            new Thread(() => stranger.Attack(port)).Start();
        }
        Thread.Sleep(Timeout.Infinite);
    }

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Any, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <param name="Frame">The milliseconds that only one frame in a hundred exceeds.</param>
    /// <param name="Answer">The milliseconds that only one answer in twenty exceeds.</param>
    /// <param name="Load">The number of cores that the master server keeps busy.</param>
    private sealed record Look(double Frame, double Answer, double Load, double Megabytes);
}
