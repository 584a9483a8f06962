using System.Runtime.CompilerServices;

namespace Ironvale.Peers;

/// <summary>
/// The base of tests that need several devices. Each simulated device runs a copy of the whole program within the test's process.
/// All devices advance together frame by frame, over a network whose delay and losses the test can set.
/// <code>
/// var server = Add("server");
/// var alice = Add("alice");
/// server.Do(() => ...);
/// StepUntil(() => alice.Get(() => ...));
/// </code>
/// </summary>
public abstract class PeerWorld : IDisposable
{
    private const double FrameLength = 1.0 / 60;

    private readonly List<Peer> peers = [];

    /// <summary>The network between the devices. By default it loses nothing and delivers every packet after one frame.</summary>
    protected SimulatedNetwork Network { get; } = new();

    /// <summary>Starts a device with an empty world. Its random numbers and its clock are the same in every run.</summary>
    protected Peer Add(string name)
    {
        var peer = new Peer(name, Network, seed: peers.Count + 1);
        peers.Add(peer);
        return peer;
    }

    /// <summary>
    /// Runs one frame on every device, in the order in which they were added. Fails if a device has logged an exception.
    /// </summary>
    protected void Step()
    {
        foreach (var peer in peers)
            peer.Step(FrameLength);
        Network.Advance(FrameLength);
    }

    /// <summary>
    /// Simulates a device that hangs: its one frame lasts the given time, while the other devices run theirs as usual.
    /// </summary>
    /// <param name="busy">The device that hangs.</param>
    /// <param name="seconds">How long, in game time.</param>
    /// <param name="look">Runs right before that device goes on.</param>
    protected void Stall(Peer busy, double seconds, Action? look = null)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
        {
            foreach (var peer in peers.Where(peer => peer != busy))
                peer.Step(FrameLength);
            Network.Advance(FrameLength);
        }
        look?.Invoke();
        busy.Step(seconds);
    }

    protected void StepFor(double seconds)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
            Step();
    }

    /// <summary>Runs frames until the condition holds. Fails after the given number of seconds of game time.</summary>
    protected void StepUntil(Func<bool> holds, double within = 10, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        for (var left = within; !holds(); left -= FrameLength)
        {
            if (left <= 0)
                throw new TimeoutException($"After {within} seconds this still doesn't hold: {what}{Complaints()}");
            Step();
        }
    }

    public virtual void Dispose()
    {
        foreach (var peer in peers)
            peer.Dispose();
    }

    private string Complaints() => string.Concat(
        peers.SelectMany(peer =>
            peer.Complaints.TakeLast(5).Select(text => $"{Environment.NewLine}  {peer.Name} logged: {text}")));
}
