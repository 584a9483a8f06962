namespace Ironvale.Online.Spawning;

/// <summary>A rented machine whose spawner hasn't registered yet.</summary>
/// <param name="id">The name under which it can be stopped.</param>
/// <param name="region">Where it is.</param>
/// <param name="time">Game time at which its start was reported.</param>
public readonly record struct InstanceGDS(string id, string region, double time)
{
    private const double k_maxAlocTime = 75;

    /// <summary>Whether its spawner should have registered by now. Then no task waits for it any more.</summary>
    public bool IsOverdue => Clock.GameTime - time > k_maxAlocTime;
}
