namespace Ironvale.Peers;

/// <summary>Connects a peer to the network until a test pulls it out.</summary>
public sealed class SimulatedCable
{
    public bool IsPulled { get; private set; }

    /// <summary>
    /// Cuts the peer off. No peer is told; each of them notices when the other one has been silent for too long.
    /// </summary>
    public void Pull() => IsPulled = true;

    public void PlugIn() => IsPulled = false;
}
