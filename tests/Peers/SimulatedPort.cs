namespace Ironvale.Peers;

/// <summary>The simulated network's side of the connection to one transport of a simulated device.</summary>
internal sealed class SimulatedPort(SimulatedCable cable)
{
    private int accepted;

    public SimulatedCable Cable { get; } = cable;

    public Mailbox FromPeer { get; } = [];

    public Mailbox ToPeer { get; } = [];

    public List<Attempt> Attempts { get; } = [];

    public int Number { get; set; }

    /// <summary>The most connections that the port accepts. It is 0 as long as the port doesn't listen.</summary>
    public int MaxLinks { get; set; }

    public int Accept() => ++accepted;
}

internal sealed record Attempt(int Link, int Number, double Since);
