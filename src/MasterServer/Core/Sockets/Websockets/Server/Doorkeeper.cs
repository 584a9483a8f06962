using System.Net;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Limits new connections from addresses that cause too many useless ones, because each costs the server as much as hundreds of
/// messages. A connection is useless if its request is invalid, if it ends soon after it was made, if it has used too much
/// computing time, or if the server ends it. Further clients from such an address wait in a queue. Many players may share an
/// address, so several clients are admitted per second, and existing connections aren't affected. Any thread can use it.
/// </summary>
internal sealed class Doorkeeper
{
    /// <summary>The computing time in milliseconds that making and ending a connection costs.</summary>
    private const double CostOfVisit = 1;

    private const double MostPatience = 100;
    private const double PatiencePerSecond = 1;
    private const double SecondsWatched = 60;

    // The number of clients per second that are admitted from the queue of one address.
    private const double TurnsPerSecond = 5;

    private const int LongestQueue = 500;
    private const double SecondsBetweenTurns = 0.1;
    private const double SecondsBetweenCleanings = 10;

    private readonly Lock _gate = new();
    private readonly Dictionary<IPAddress, House> _houses = [];
    private readonly List<House> _withQueue = [];
    private double _watchingUntil = double.NegativeInfinity;
    private double _nextTurn;
    private double _nextCleaning;

    /// <summary>Whether clients from at least one address must wait in a queue at present.</summary>
    public bool IsWatching => Clock.RealTime < _watchingUntil;

    /// <summary>
    /// Returns whether a client may connect. For most addresses the task is already complete when it is returned.
    /// </summary>
    /// <param name="hasGone">Returns whether a waiting client has given up.</param>
    public Task<bool> Ask(IPAddress address, Func<bool> hasGone)
    {
        lock (_gate)
        {
            if (!_houses.TryGetValue(address, out var house) || !house.IsWatched)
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

    public bool IsWatched(IPAddress address)
    {
        lock (_gate)
            return _houses.TryGetValue(address, out var house) && house.IsWatched;
    }

    /// <summary>Records a useless connection.</summary>
    /// <param name="milliseconds">Additional computing time that the connection has cost.</param>
    public void Complain(IPAddress address, double milliseconds = 0)
    {
        lock (_gate)
        {
            if (!_houses.TryGetValue(address, out var house))
                _houses[address] = house = new House();
            if (!house.Patience.Take(CostOfVisit + milliseconds))
                house.WatchedUntil = _watchingUntil = Clock.RealTime + SecondsWatched;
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

    /// <summary>What is known about one address, with the queue of its clients.</summary>
    private sealed class House
    {
        private readonly Allowance _turns = new() { Most = 1, PerSecond = TurnsPerSecond };

        public Allowance Patience { get; } = new() { Most = MostPatience, PerSecond = PatiencePerSecond };

        public double WatchedUntil { get; set; } = double.NegativeInfinity;

        public List<(TaskCompletionSource<bool> Turn, Func<bool> HasGone)> Queue { get; } = [];

        public bool IsWatched => Clock.RealTime < WatchedUntil;

        public bool IsForgotten => !IsWatched && Queue.Count == 0 && Patience.IsFull;

        /// <summary>Admits the next clients. Returns false if the queue is empty.</summary>
        public bool LetIn()
        {
            Queue.RemoveAll(static one => one.HasGone() && one.Turn.TrySetResult(false));
            while (Queue.Count > 0 && (!IsWatched || _turns.Take()))
            {
                Queue[0].Turn.SetResult(true);
                Queue.RemoveAt(0);
            }
            return Queue.Count > 0;
        }
    }
}
