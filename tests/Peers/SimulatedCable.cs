namespace Ironvale.Peers;

/// <summary>Joins a peer to the network as long as nobody pulls it.</summary>
public sealed class SimulatedCable
{
    public bool IsPulled { get; private set; }

    /// <summary>The peer can't be reached any more and reaches nobody. Nobody is told: the others notice its silence.</summary>
    public void Pull() => IsPulled = true;

    public void PlugIn() => IsPulled = false;
}
