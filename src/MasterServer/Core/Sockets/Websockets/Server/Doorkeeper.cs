using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Decides who may connect. It keeps connections from using up the files that the process may open: when there are too many, a
/// newcomer takes the place of somebody whose address has the most. And it lets clients of an address whose budget is empty wait
/// in a queue. Many players may share an address, so several are admitted per second. Any thread can use it.
/// </summary>
/// <param name="most">The most connections.</param>
/// <param name="mostOfHouse">The most connections of one address.</param>
internal sealed class Doorkeeper(int most, int mostOfHouse)
{
    // Each connection needs some memory, so there is a limit even if the process may open more files.
    private const int Most = 20_000;
    private const int MostOfHouse = 1000;

    // The files that the rest of the program needs: databases, logs, and connections to its web page.
    private const int OtherFiles = 500;

    private const int LongestQueue = 500;
    private const double SecondsBetweenTurns = 0.1;
    private const double SecondsBetweenCleanings = 10;

    private readonly Lock _gate = new();
    private readonly Dictionary<IPAddress, House> _houses = [];
    private readonly List<House> _withQueue = [];
    private int _clients;
    private double _nextTurn;
    private double _nextCleaning;

    public Doorkeeper() : this(Math.Max(100, Math.Min(Most, MostFiles() - OtherFiles)), MostOfHouse)
    {
    }

    /// <summary>Whether clients from at least one address must wait in a queue at present.</summary>
    public bool IsWatching => _withQueue.Count > 0;

    public House Find(IPAddress address)
    {
        lock (_gate)
            return HouseOf(address);
    }

    /// <summary>Adds an open connection. Returns false if its address has too many already.</summary>
    /// <param name="address">The address of the client.</param>
    /// <param name="client">The connection. It is closed if somebody else needs its place.</param>
    /// <param name="isTrusted">Whether the address may have any number, because it stands for many clients.</param>
    public bool Enter(IPAddress address, Socket client, bool isTrusted = false)
    {
        lock (_gate)
        {
            var house = HouseOf(address);
            if ((!isTrusted && house.Clients.Count >= mostOfHouse) || (_clients >= most && !MakeRoom(house.Clients.Count)))
                return false;
            house.Clients.Add(client);
            _clients++;
            return true;
        }
    }

    /// <summary>Must be called for each connection that has ended. Does nothing if it isn't known any more.</summary>
    public void Leave(IPAddress address, Socket client)
    {
        lock (_gate)
        {
            if (_houses.TryGetValue(address, out var house) && house.Clients.Remove(client))
                _clients--;
        }
    }

    /// <summary>
    /// Returns whether a client may connect. For most addresses the task is already complete when it is returned.
    /// </summary>
    /// <param name="address">The address of the client.</param>
    /// <param name="hasGone">Returns whether a waiting client has given up.</param>
    public Task<bool> Ask(IPAddress address, Func<bool> hasGone)
    {
        lock (_gate)
        {
            var house = HouseOf(address);
            if (!house.IsWatched)
                return Task.FromResult(true);
            if (house.Queue.Count == LongestQueue)
                return Task.FromResult(false);
            if (house.Queue.Count == 0)
                _withQueue.Add(house);
            var turn = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
            house.Queue.Add((turn, hasGone));
            return turn.Task;
        }
    }

    /// <summary>Admits waiting clients. Must be called in every frame.</summary>
    public void LetIn()
    {
        if (Clock.RealTime < _nextTurn)
            return;
        _nextTurn = Clock.RealTime + SecondsBetweenTurns;
        lock (_gate)
        {
            _withQueue.RemoveAll(static house => !house.LetIn());
            if (Clock.RealTime < _nextCleaning)
                return;
            _nextCleaning = Clock.RealTime + SecondsBetweenCleanings;
            foreach (var (address, house) in _houses)
            {
                if (house.IsForgotten)
                    _houses.Remove(address);
            }
        }
    }

    private House HouseOf(IPAddress address)
    {
        if (!_houses.TryGetValue(address, out var house))
            _houses[address] = house = new House();
        return house;
    }

    /// <summary>
    /// Closes the newest connection of the address with the most. Returns false if even that hasn't more than the newcomer's.
    /// </summary>
    private bool MakeRoom(int ofNewcomer)
    {
        var fullest = _houses.Values.MaxBy(static house => house.Clients.Count)!.Clients;
        if (fullest.Count <= ofNewcomer + 1)
            return false;
        fullest[^1].Dispose();
        fullest.RemoveAt(fullest.Count - 1);
        _clients--;
        return true;
    }

    private static int MostFiles()
    {
        const string limits = "/proc/self/limits";
        const string title = "Max open files";
        if (!File.Exists(limits))
            return int.MaxValue;
        var line = File.ReadLines(limits).FirstOrDefault(static one => one.StartsWith(title, StringComparison.Ordinal));
        var number = line?[title.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0];
        return int.TryParse(number, CultureInfo.InvariantCulture, out var most) ? most : int.MaxValue;
    }
}
