using Ironvale.EndToEnd.Master;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Peers;
using Ironvale.Tests.Players;

namespace Ironvale.EndToEnd.Players;

/// <summary>
/// A player earns, buys, starts boosters and paints on three devices, while the master server, a process of its own, is killed
/// again and again in the middle of its work.
/// </summary>
[Collection(Turns.AsPeer)]
public sealed class KilledMasterTests : PeerWorld
{
    /// <summary>How often tests kill the master server. The environment variable "IRONVALE_KILLS" sets another number.</summary>
    internal static readonly int Kills = int.Parse(Environment.GetEnvironmentVariable("IRONVALE_KILLS") ?? "10");

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-master-").FullName;
    private readonly Programs servers = new();
    private readonly TravelDiary diary = new();
    private readonly Random random = new(1);

    public KilledMasterTests() => servers.Environment["IRONVALE_DATA"] = folder;

    public override void Dispose()
    {
        foreach (var device in diary.Devices)
            device.Do(static () => Svm.Args = new SvmArgs(["ironvale"]));
        base.Dispose();
        servers.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Three_devices_lose_nothing_to_a_master_that_is_killed_while_it_writes()
    {
        var master = servers.StartMaster();
        while (diary.Devices.Count < 3)
            AddDevice();
        for (var kill = 0; kill < Kills; kill++)
        {
            diary.Note($"kill {kill}");
            for (var saves = random.Next(1, 12); saves > 0; saves--)
                Play(random.Next(15));
            master.Kill();
            master.WaitForExit();
            Play(random.Next(15));
            master = servers.StartMaster();
            // Half of the time, the next kill comes before the devices have caught up.
            if (kill % 2 == 0)
                WaitUntilEqual();
        }
        WaitUntilEqual();
        // A new device has only what the master server has.
        AddDevice();
        WaitUntilEqual();
    }

    private void AddDevice()
    {
        var port = servers.MasterPort;
        var device = Add($"device {diary.Devices.Count}");
        device.Do(() =>
        {
            Svm.Advanced.ClientSocketFactory = static () => new ClientSocketWsWisp();
            Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{port}"]);
        });
        diary.Start(device);
        Programs.WaitFor(() => diary.Tell($"{device} is signed in"), () =>
        {
            Step();
            return device.Get(static () => Traveller.IsSignedIn);
        });
    }

    private void Play(int frames)
    {
        diary.Act(diary.Devices[random.Next(diary.Devices.Count)], random.Next(1000));
        for (; frames >= 0; frames--)
        {
            Step();
            Thread.Sleep(1);
        }
    }

    private void WaitUntilEqual()
    {
        foreach (var device in diary.Devices)
            device.Do(static () => Traveller.Save());
        Programs.WaitFor(() => diary.Tell($"all devices have everything, but {diary.FindFaults()}"), () =>
        {
            Step();
            return diary.FindFaults().Length == 0;
        });
    }
}
