using Ironvale.Peers;

namespace Ironvale.Tests.Players;

/// <summary>
/// A player has one account on three devices. The player earns, buys, starts boosters, paints, signs in and out and restarts the
/// game in a random order, while the master server comes and goes. In the end, each device has everything.
/// </summary>
public sealed class ThreeDevicesTests : MasterWorld
{
    private const int Steps = 40;

    private readonly List<string> story = [];
    private readonly Dictionary<string, int> had = [];
    private readonly Dictionary<string, string> looks = [];

    /// <summary>More orders than these run with the environment variable "IRONVALE_ORDERS".</summary>
    public static IEnumerable<object[]> Orders =>
        Enumerable.Range(1, int.Parse(Environment.GetEnvironmentVariable("IRONVALE_ORDERS") ?? "20"))
            .Select(static seed => new object[] { seed });

    [Theory]
    [MemberData(nameof(Orders))]
    public void Three_devices_of_an_account_end_with_everything_whatever_the_order(int seed)
    {
        var random = new Random(seed);
        var devices = new List<Peer>();
        var isMasterAway = false;
        for (var step = 0; step < Steps; step++)
        {
            if (devices.Count < 3 && step % 12 == 0)
                devices.Add(Start(devices.Count));
            var device = devices[random.Next(devices.Count)];
            var chance = random.Next(20);
            if (chance == 0)
            {
                story.Add(isMasterAway ? "the master comes back" : "the master ends");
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
                Act(device, random.Next(1000));
            // The master server answers over a real network, which takes real time.
            for (var frames = random.Next(40); frames >= 0; frames--)
            {
                Step();
                Thread.Sleep(1);
            }
        }
        if (isMasterAway)
            StartMaster();
        CheckAll(devices);
    }

    private Peer Start(int number)
    {
        var device = AddDevice($"device {number}");
        device.Do(() => Traveller.Start(number));
        return device;
    }

    private void Run(Peer device, string what, Action work)
    {
        story.Add($"{device} {what}");
        device.Do(work);
    }

    private void Act(Peer device, int number)
    {
        var (done, look) = device.Get(() => Traveller.Act(number));
        story.Add($"{device} {done}");
        if (look.Length > 0)
            looks[look.Split('=')[0]] = look;
        Remember(device);
    }

    /// <summary>Notes what the device has now. No device may lose it.</summary>
    private void Remember(Peer device)
    {
        foreach (var (thing, count) in device.Get(static () => Traveller.Possessions))
            had[thing] = Math.Max(count, had.GetValueOrDefault(thing));
    }

    private void CheckAll(List<Peer> devices)
    {
        foreach (var device in devices)
        {
            WaitUntil(() => device.Get(static () => Traveller.IsSignedIn));
            Remember(device);
            device.Do(static () => Traveller.Save());
        }
        var faults = FindFaults(devices);
        for (var limit = DateTime.UtcNow.AddSeconds(90); faults.Length > 0 && DateTime.UtcNow < limit; faults = FindFaults(devices))
        {
            Step();
            Thread.Sleep(2);
        }
        Assert.True(faults.Length == 0, string.Join('\n', [
            faults, "", .. story, "",
            .. devices.Select(static device =>
                $"{device}: {device.Get(static () => Traveller.State)}; {string.Join("; ", device.Complaints.Distinct())}"),
        ]));
    }

    /// <summary>Says what a device lacks, or in what the devices differ; empty if all is well.</summary>
    private string FindFaults(List<Peer> devices)
    {
        foreach (var device in devices)
        {
            var has = device.Get(static () => Traveller.Possessions).ToDictionary();
            var lost = had.Where(thing => has.GetValueOrDefault(thing.Key) < thing.Value)
                .Select(thing => $"{thing.Key}: {has.GetValueOrDefault(thing.Key)} instead of {thing.Value}")
                .Concat(looks.Values.Except(device.Get(static () => Traveller.Looks)))
                .ToList();
            if (lost.Count > 0)
                return $"{device} has lost:\n{string.Join('\n', lost)}";
        }
        var balances = devices.ConvertAll(static device => device.Get(static () => Traveller.Balance));
        return balances.Distinct().Count() > 1 ? string.Join('\n', balances) : "";
    }
}
