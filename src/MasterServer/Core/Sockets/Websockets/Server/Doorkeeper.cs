using System.Net;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Remembers the addresses from which clients come who are sent away, or who come only to go again, and lets new ones from there
/// in one after the other: each costs the server as much as hundreds of messages. Many players can share an address, so whoever
/// waits gets his turn before he loses patience, and who is in already notices nothing. Any thread may call it.
/// </summary>
internal sealed class Doorkeeper
{
    /// <summary>Milliseconds of the processor that coming and going costs.</summary>
    private const double CostOfVisit = 1;

    private const double MostPatience = 100;
    private const double PatiencePerSecond = 1;
    private const double SecondsWatched = 60;

    // Clients ask for some four seconds, then they come again.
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

    /// <summary>Whether there is any address from which clients get in by turns.</summary>
    public bool IsWatching => Clock.RealTime < _watchingUntil;

    /// <summary>Completes with whether the client may come in, for most at once.</summary>
    /// <param name="hasGone">Tells it of a client who waits.</param>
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

    /// <summary>Notes a visit that was good for nobody.</summary>
    /// <param name="milliseconds">What it has cost besides.</param>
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

    /// <summary>To be called in every frame.</summary>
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

    private sealed class House
    {
        private readonly Allowance _turns = new() { Most = 1, PerSecond = TurnsPerSecond };

        public Allowance Patience { get; } = new() { Most = MostPatience, PerSecond = PatiencePerSecond };

        public double WatchedUntil { get; set; } = double.NegativeInfinity;

        public List<(TaskCompletionSource<bool> Turn, Func<bool> HasGone)> Queue { get; } = [];

        public bool IsWatched => Clock.RealTime < WatchedUntil;

        public bool IsForgotten => !IsWatched && Queue.Count == 0 && Patience.IsFull;

        /// <summary>False when nobody waits any more.</summary>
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
