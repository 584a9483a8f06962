namespace Ironvale.Peers;

/// <summary>What one transport of a peer has on the network.</summary>
internal sealed class SimulatedPort(SimulatedCable cable)
{
    private int accepted;

    public SimulatedCable Cable { get; } = cable;

    public Mailbox FromPeer { get; } = [];

    public Mailbox ToPeer { get; } = [];

    public List<Attempt> Attempts { get; } = [];

    public int Number { get; set; }

    /// <summary>0 as long as nobody listens here.</summary>
    public int MaxLinks { get; set; }

    public int Accept() => ++accepted;
}

internal sealed record Attempt(int Link, int Number, double Since);
