using Ironvale.Peers;

namespace Ironvale.Tests.Players;

/// <summary>
/// A player has one account on three devices. The player earns, buys, starts boosters, paints, signs in and out and restarts the
/// game in a random order, while the master server comes and goes. In the end, each device has everything.
/// </summary>
public sealed class ThreeDevicesTests : MasterWorld
{
    private const int Steps = 40;

    private readonly TravelDiary diary = new();

    /// <summary>More orders than these run with the environment variable "IRONVALE_ORDERS".</summary>
    public static IEnumerable<object[]> Orders =>
        Enumerable.Range(1, int.Parse(Environment.GetEnvironmentVariable("IRONVALE_ORDERS") ?? "20"))
            .Select(static seed => new object[] { seed });

    [Theory]
    [MemberData(nameof(Orders))]
    public void Three_devices_of_an_account_end_with_everything_whatever_the_order(int seed)
    {
        var random = new Random(seed);
        var devices = diary.Devices;
        var isMasterAway = false;
        for (var step = 0; step < Steps; step++)
        {
            if (devices.Count < 3 && step % 12 == 0)
                diary.Start(AddDevice($"device {devices.Count}"));
            var device = devices[random.Next(devices.Count)];
            var chance = random.Next(20);
            if (chance == 0)
            {
                diary.Note(isMasterAway ? "the master comes back" : "the master ends");
                if (isMasterAway)
                    StartMaster();
                else
                    StopMaster();
                isMasterAway = !isMasterAway;
            }
            else if (chance < 3)
            {
                Run(device, "signs in", static () => Traveller.SignIn());
                if (!isMasterAway)
                    WaitUntil(() => device.Get(static () => Traveller.IsSignedIn));
            }
            else if (chance == 3)
                Run(device, "signs out", static () => Traveller.SignOut());
            else if (chance == 4)
                Run(device, "restarts", static () => Traveller.Restart());
            else
                diary.Act(device, random.Next(1000));
            // The master server answers over a real network, which takes real time.
            for (var frames = random.Next(40); frames >= 0; frames--)
            {
                Step();
                Thread.Sleep(1);
            }
        }
        if (isMasterAway)
            StartMaster();
        CheckAll();
    }

    private void Run(Peer device, string what, Action work)
    {
        diary.Note($"{device} {what}");
        device.Do(work);
    }

    private void CheckAll()
    {
        foreach (var device in diary.Devices)
        {
            WaitUntil(() => device.Get(static () => Traveller.IsSignedIn));
            diary.Remember(device);
            device.Do(static () => Traveller.Save());
        }
        var faults = diary.FindFaults();
        for (var limit = DateTime.UtcNow.AddSeconds(90); faults.Length > 0 && DateTime.UtcNow < limit; faults = diary.FindFaults())
        {
            Step();
            Thread.Sleep(2);
        }
        Assert.True(faults.Length == 0, diary.Tell(faults));
    }
}
