using System.Net.Sockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// What the <see cref="Doorkeeper"/> knows about one address. Only its budget, and <see cref="Complain"/>, can be used without
/// the doorkeeper.
/// </summary>
internal sealed class House
{
    // What all clients of an address may cost together. An honest player costs a fifth of a millisecond per second, and much more
    // only while signing in.
    private const double MostTime = 5000;
    private const double TimePerSecond = 100;

    // The price of a useless connection, which is as much work as hundreds of messages. An honest program may make three a second.
    private const double OfUselessVisit = 30;

    // After the worst attack, the address has a budget again half a minute later.
    private const double MostDebt = 3000;

    // The number of clients per second that are admitted from the queue.
    private const double TurnsPerSecond = 5;

    private readonly Allowance _turns = new() { Most = 1, PerSecond = TurnsPerSecond };

    public Budget Budget { get; } = new(MostTime, TimePerSecond, MostDebt);

    /// <summary>The open connections, the newest last.</summary>
    public List<Socket> Clients { get; } = [];

    public List<(TaskCompletionSource<bool> Turn, Func<bool> HasGone)> Queue { get; } = [];

    /// <summary>
    /// Whether its clients have cost much, so that new ones must wait in the queue. Half of the budget is for those who are
    /// connected.
    /// </summary>
    public bool IsWatched => !Budget.IsHalfFull;

    public bool IsForgotten => Clients.Count == 0 && Queue.Count == 0 && Budget.IsFull;

    /// <summary>Pays for a connection that was of no use, such as a very short one.</summary>
    /// <param name="milliseconds">Computing time that isn't paid yet.</param>
    public void Complain(double milliseconds = 0)
    {
        if (!IsWatched)
            Budget.Spend(OfUselessVisit + milliseconds);
    }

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
