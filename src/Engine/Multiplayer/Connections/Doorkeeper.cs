using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Lets clients in. Each costs the server as much as hundreds of messages, so whoever is sent away and comes back at once, again
/// and again, soon has to wait. Many players can share an address: whoever waits gets his turn before he loses patience.
/// </summary>
/// <param name="hasRoom">Whether the server takes one more.</param>
internal sealed class Doorkeeper(Func<bool> hasRoom)
{
    private const int MostAtOnce = 20;
    private const int PerSecond = 5;

    /// <summary>Clients ask for five seconds.</summary>
    private const int LongestQueue = 5 * PerSecond;

    private const double SecondsRemembered = 60;

    private readonly Dictionary<IPAddress, House> houses = [];

    public void Ask(ConnectionRequest request)
    {
        var address = HouseOf(request.RemoteEndPoint.Address);
        if (!houses.TryGetValue(address, out var house))
            houses[address] = house = new House();
        house.LastCall = Clock.RealTime;
        if (house.Waiting.Count < LongestQueue)
            house.Waiting.Enqueue(request);
        else
            request.RejectForce();
    }

    public void LetIn()
    {
        foreach (var (address, house) in houses)
        {
            while (house.Waiting.Count > 0 && house.Visits.Take())
                Answer(house.Waiting.Dequeue());
            if (house.Waiting.Count == 0 && Clock.RealTime - house.LastCall > SecondsRemembered)
                houses.Remove(address);
        }
    }

    /// <summary>With the newer kind of addresses a single house has more of them than the old kind has at all.</summary>
    private static IPAddress HouseOf(IPAddress address) => address.AddressFamily == AddressFamily.InterNetworkV6
        ? new IPAddress([.. address.GetAddressBytes()[..8], .. new byte[8]])
        : address;

    private void Answer(ConnectionRequest request)
    {
        if (hasRoom())
            request.Accept();
        else
            request.Reject();
    }

    private sealed class House
    {
        public Allowance Visits { get; } = new() { Most = MostAtOnce, PerSecond = PerSecond };

        public Queue<ConnectionRequest> Waiting { get; } = [];

        public double LastCall { get; set; }
    }
}
