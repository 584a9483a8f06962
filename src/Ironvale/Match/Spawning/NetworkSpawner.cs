using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Base of components with which a scene places networked objects. The server's match manager starts all enabled spawners. Before
/// a level begins again, it removes what they have placed.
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

    /// <summary>
    /// Takes an object from the pool. The caller sets it up and then shows it to clients with <see cref="NetServer.Spawn"/>.
    /// </summary>
    protected SceneObject Take(Template template, SceneObject point)
    {
        var what = Pool.Require(GameConsts.PoolName).Take(template, point.Position, point.Rotation);
        m_spawnedObjects.Add(what);
        return what;
    }

    /// <summary>Adds an object that was taken from the pool by other code, so that <see cref="unSpawn"/> removes it.</summary>
    protected void Remember(SceneObject what) => m_spawnedObjects.Add(what);

    /// <summary>Returns the child points of this object in their order, or only some of them, chosen at random.</summary>
    /// <param name="most">The number of points to choose; 0 for all.</param>
    protected IReadOnlyList<SceneObject> ChoosePoints(int most)
    {
        SceneObject[] points = [.. Object.Children];
        return most > 0 ? points.Shuffle().Take(most).ToArray() : points;
    }
}
