using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Lets a spawner of the same object wait for its moment in each play of the level. That one must be switched off, or the match
/// would start it at once.
/// </summary>
internal sealed class Later : Component, INetworkSpawn
{
    private INetworkSpawn? spawner;
    private bool isDue;

    /// <summary>Of the level's time.</summary>
    public float Seconds { get; set; }

    public Signal<SceneObject> onSpawn => spawner!.onSpawn;

    public void Spawn() => isDue = true;

    public void unSpawn()
    {
        isDue = false;
        spawner!.unSpawn();
    }

    protected override void OnCreated() => spawner = Object.GetAll<INetworkSpawn>().First(one => one != this);

    protected override void OnEnabled() => GameManager.s_NetworkSpawnInChield.Add(this);

    protected override void OnDisabled() => GameManager.s_NetworkSpawnInChield.Remove(this);

    protected override void OnFrame()
    {
        if (!isDue || GameManager.Instance is not { state: GameState.Playing } match || match.matchTime < Seconds)
            return;
        isDue = false;
        spawner!.Spawn();
    }
}
