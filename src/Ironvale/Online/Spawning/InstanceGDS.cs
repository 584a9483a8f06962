namespace Ironvale.Online.Spawning;

/// <summary>A rented machine whose spawner hasn't registered yet.</summary>
/// <param name="id">The name with which a script can stop the machine.</param>
/// <param name="region">The machine's region.</param>
/// <param name="time">The game time at which the script reported the machine's start.</param>
public readonly record struct InstanceGDS(string id, string region, double time)
{
    private const double k_maxAlocTime = 75;

    /// <summary>Whether the spawner should have registered by now. No task waits for the machine then.</summary>
    public bool IsOverdue => Clock.GameTime - time > k_maxAlocTime;
}
