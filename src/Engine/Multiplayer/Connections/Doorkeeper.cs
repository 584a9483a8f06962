using System.Net;
using System.Net.Sockets;
using LiteNetLib;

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

    /// <summary>
    /// The address by which connections are counted. With IPv6, a single internet connection has a whole network of addresses,
    /// which share their first half. So only that half counts.
    /// </summary>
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
