using Ironvale.Peers;

namespace Ironvale.Tests.Players;

/// <summary>What a player has done and got on several devices. None of them may lose any of it.</summary>
internal sealed class TravelDiary
{
    private static readonly DateTime Noon = new(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    private readonly List<string> story = [];
    private readonly Dictionary<string, int> had = [];
    private readonly Dictionary<string, string> looks = [];

    public List<Peer> Devices { get; } = [];

    public void Note(string what) => story.Add(what);

    /// <summary>
    /// Starts the game on a new device. Its clock differs from the others by some microseconds, since the latest choice of a paint
    /// counts.
    /// </summary>
    public void Start(Peer device)
    {
        var date = (Devices.FirstOrDefault()?.Get(static () => Clock.UtcNow) ?? Noon).AddMicroseconds(Devices.Count * 7);
        Devices.Add(device);
        device.Do(() => Traveller.Start(date));
    }

    /// <summary>Lets the player do something that depends on the number.</summary>
    public void Act(Peer device, int number)
    {
        var (done, look) = device.Get(() => Traveller.Act(number));
        story.Add($"{device} {done}");
        if (look.Length > 0)
            looks[look.Split('=')[0]] = look;
        Remember(device);
    }

    /// <summary>Notes what the device has now.</summary>
    public void Remember(Peer device)
    {
        foreach (var (thing, count) in device.Get(static () => Traveller.Possessions))
            had[thing] = Math.Max(count, had.GetValueOrDefault(thing));
    }

    /// <summary>Says what a device lacks, or in what the devices differ; empty if all is well.</summary>
    public string FindFaults()
    {
        foreach (var device in Devices)
        {
            var has = device.Get(static () => Traveller.Possessions).ToDictionary();
            var lost = had.Where(thing => has.GetValueOrDefault(thing.Key) < thing.Value)
                .Select(thing => $"{thing.Key}: {has.GetValueOrDefault(thing.Key)} instead of {thing.Value}")
                .Concat(looks.Values.Except(device.Get(static () => Traveller.Looks)))
                .ToList();
            if (lost.Count > 0)
                return $"{device} has lost:\n{string.Join('\n', lost)}";
        }
        var balances = Devices.Select(static device => device.Get(static () => Traveller.Balance)).Distinct().ToList();
        return balances.Count > 1 ? string.Join('\n', balances) : "";
    }

    /// <summary>Tells everything that explains a fault.</summary>
    public string Tell(string fault) => string.Join('\n', [
        fault, "", .. story, "",
        .. Devices.Select(static device =>
            $"{device}: {device.Get(static () => Traveller.State)}; {string.Join("; ", device.Complaints.Distinct())}"),
    ]);
}
