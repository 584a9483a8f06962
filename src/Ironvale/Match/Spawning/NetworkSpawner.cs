using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Base of what a scene uses to place networked things. The server's match manager starts all that are enabled, and takes back
/// what they have placed before a round begins anew.
/// </summary>
public abstract class NetworkSpawner : Component, INetworkSpawn
{
    private readonly List<SceneObject> m_spawnedObjects = [];

    public Signal<SceneObject> onSpawn { get; } = new();

    public abstract void Spawn();

    public void unSpawn()
    {
        var pool = Pool.Require(GameConsts.PoolName);
        foreach (var what in m_spawnedObjects)
        {
            if (pool.IsTaken(what))
                Util.RemoveNetworkInstance(what);
        }
        m_spawnedObjects.Clear();
    }

    protected override void OnEnabled()
    {
        GameManager.s_NetworkSpawnInChield.Add(this);
        if (GameManager.Instance is { spawner: true })
            Spawn();
    }

    protected override void OnDisabled() => GameManager.s_NetworkSpawnInChield.Remove(this);

    /// <summary>Takes one from the pool, to be set up and then shown with <see cref="NetServer.Spawn"/>.</summary>
    protected SceneObject Take(Template template, SceneObject point)
    {
        var what = Pool.Require(GameConsts.PoolName).Take(template, point.Position, point.Rotation);
        m_spawnedObjects.Add(what);
        return what;
    }

    /// <summary>Remembers one that was taken elsewhere.</summary>
    protected void Remember(SceneObject what) => m_spawnedObjects.Add(what);

    /// <summary>The points below this object: all in their order, or so many by chance.</summary>
    protected IReadOnlyList<SceneObject> ChoosePoints(int most)
    {
        SceneObject[] points = [.. Object.Children];
        return most > 0 ? points.Shuffle().Take(most).ToArray() : points;
    }
}
