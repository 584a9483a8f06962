namespace Ironvale.Online.Spawning;

/// <summary>
/// A machine that the operator's script has rented for game servers, and that hasn't reported to the master server yet.
/// </summary>
/// <param name="id">The name with which a script can stop the machine.</param>
/// <param name="region">The machine's region.</param>
/// <param name="time">The game time at which the script reported the machine's start.</param>
public readonly record struct InstanceGDS(string id, string region, double time)
{
    private const double k_maxAlocTime = 75;

    /// <summary>
    /// Whether the machine should have reported by now. New requests for a game server don't wait for such a machine.
    /// </summary>
    public bool IsOverdue => Clock.GameTime - time > k_maxAlocTime;
}
