namespace Ironvale.Peers;

/// <summary>Connects a peer, one machine of a test, to the network until the test pulls the cable out.</summary>
public sealed class SimulatedCable
{
    public bool IsPulled { get; private set; }

    /// <summary>
    /// Cuts the peer off. No peer is told; each of them notices when the other one has been silent for too long.
    /// </summary>
    public void Pull() => IsPulled = true;

    public void PlugIn() => IsPulled = false;
}
