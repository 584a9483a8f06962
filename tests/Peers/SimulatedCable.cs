namespace Ironvale.Peers;

/// <summary>Connects a simulated device to the network until the test pulls the cable out.</summary>
public sealed class SimulatedCable
{
    public bool IsPulled { get; private set; }

    /// <summary>
    /// Cuts the device off without telling it or its partners. They notice it when they have heard nothing from each other for
    /// too long.
    /// </summary>
    public void Pull() => IsPulled = true;

    public void PlugIn() => IsPulled = false;
}
