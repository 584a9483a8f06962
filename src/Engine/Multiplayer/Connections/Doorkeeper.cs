using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Limits how often clients from one address can connect, because each new client costs the server as much as hundreds of
/// messages. Requests above the limit wait in a queue, since many players may share an address.
/// </summary>
/// <param name="hasRoom">Returns whether the server can take one more client.</param>
internal sealed class Doorkeeper(Func<bool> hasRoom)
{
    private const int MostAtOnce = 20;
    private const int PerSecond = 5;

    /// <summary>Clients try for five seconds, so longer queues would be useless.</summary>
    private const int LongestQueue = 5 * PerSecond;

    private const double SecondsRemembered = 60;

    private readonly Dictionary<IPAddress, House> houses = [];

    /// <summary>Puts a request into the queue. Returns false if too many from this address wait already.</summary>
    /// <param name="from">The client's address.</param>
    /// <param name="answer">Called when it is the client's turn; tells whether the server has room.</param>
    public bool Ask(IPAddress from, Action<bool> answer)
    {
        var address = HouseOf(from);
        if (!houses.TryGetValue(address, out var house))
            houses[address] = house = new House();
        house.LastCall = Clock.RealTime;
        if (house.Waiting.Count == LongestQueue)
            return false;
        house.Waiting.Enqueue(answer);
        return true;
    }

    public void LetIn()
    {
        foreach (var (address, house) in houses)
        {
            while (house.Waiting.Count > 0 && house.Visits.Take())
                house.Waiting.Dequeue()(hasRoom());
            if (house.Waiting.Count == 0 && Clock.RealTime - house.LastCall > SecondsRemembered)
                houses.Remove(address);
        }
    }

    /// <summary>
    /// The address by which connections are counted. With IPv6, a single internet connection has a whole network of addresses,
    /// which share their first half. So only that half counts.
    /// </summary>
    private static IPAddress HouseOf(IPAddress address) =>
        address.AddressFamily == AddressFamily.InterNetworkV6 && !address.IsIPv4MappedToIPv6
            ? new IPAddress([.. address.GetAddressBytes()[..8], .. new byte[8]])
            : address;

    private sealed class House
    {
        public Allowance Visits { get; } = new() { Most = MostAtOnce, PerSecond = PerSecond };

        public Queue<Action<bool>> Waiting { get; } = [];

        public double LastCall { get; set; }
    }
}
