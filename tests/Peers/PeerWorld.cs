using System.Runtime.CompilerServices;

namespace Ironvale.Peers;

/// <summary>
/// Base of tests that need several machines. Each peer has the whole program to itself, in this process; all of them
/// advance frame by frame together, joined by a network that the test can spoil.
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

    /// <summary>What lies between the peers: by default a perfect network that takes a frame.</summary>
    protected SimulatedNetwork Network { get; } = new();

    /// <summary>Starts a machine with an empty world. Two runs of a test agree in every detail.</summary>
    protected Peer Add(string name)
    {
        var peer = new Peer(name, Network, seed: peers.Count + 1);
        peers.Add(peer);
        return peer;
    }

    /// <summary>
    /// One frame on every peer, in the order in which they were added. Fails if an exception was logged on one.
    /// </summary>
    protected void Step()
    {
        foreach (var peer in peers)
            peer.Step(FrameLength);
        Network.Advance(FrameLength);
    }

    /// <summary>Keeps one machine busy for so long, in a single frame, while the others go on.</summary>
    protected void Stall(Peer busy, double seconds)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
        {
            foreach (var peer in peers.Where(peer => peer != busy))
                peer.Step(FrameLength);
            Network.Advance(FrameLength);
        }
        busy.Step(seconds);
    }

    protected void StepFor(double seconds)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
            Step();
    }

    /// <summary>Frames until something holds, which must happen within so many seconds of game time.</summary>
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
