namespace Ironvale.MasterServer.Core.Messages;

/// <summary>
/// Work that waits for a thread. The addresses of those who wait take turns, so that many clients at one address delay nobody at
/// another.
/// </summary>
internal sealed class WorkTurns
{
    private readonly Lock _gate = new();
    private readonly Dictionary<string, Queue<Action>> _work = [];
    private readonly Queue<string> _order = [];

    public void Add(string address, Action work)
    {
        lock (_gate)
        {
            if (!_work.TryGetValue(address, out var own))
            {
                _work[address] = own = [];
                _order.Enqueue(address);
            }
            own.Enqueue(work);
        }
    }

    /// <summary>Does the work whose turn it is. Must be called as often as <see cref="Add"/>, on any thread.</summary>
    public void DoNext()
    {
        Action next;
        lock (_gate)
        {
            var address = _order.Dequeue();
            next = _work[address].Dequeue();
            if (_work[address].Count > 0)
                _order.Enqueue(address);
            else
                _work.Remove(address);
        }
        next();
    }
}
