namespace Ironvale.Peers;

/// <summary>Connects a simulated device to the network until the test pulls the cable out.</summary>
public sealed class SimulatedCable
{
    public bool IsPulled { get; private set; }

    /// <summary>
    /// Cuts the device off. No device is told; each notices it when the other one has been silent for too long.
    /// </summary>
    public void Pull() => IsPulled = true;

    public void PlugIn() => IsPulled = false;
}
