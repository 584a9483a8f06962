namespace Ironvale.Match;

/// <summary>
/// Gives tanks the <see cref="SpawnPoint"/>s among its children. Network messages name a spawn point by its index.
/// </summary>
public sealed class SpawnManager : Singleton<SpawnManager>
{
    private const int k_Draws = 30;

    private readonly List<SpawnPoint> m_spawnPoints = [];
    private readonly List<short> m_free = [];

    private List<SpawnPoint> SpawnPoints
    {
        get
        {
            if (m_spawnPoints.Count == 0)
                Object.GetAllInTree(m_spawnPoints);
            return m_spawnPoints;
        }
    }

    /// <summary>
    /// Returns a random free spawn point and marks it as taken. Returns null when none is free. A fixed name that nothing uses.
    /// </summary>
    public SceneObject? GetRandomEmptySpawnPoint() => GetSpawnPointTransformByIndex(GetRandomEmptySpawnPointIndex());

    /// <summary>Returns the index of a free spawn point and marks it as taken, or -1 when none is free.</summary>
    /// <param name="perilAt">
    /// Rates the danger at a position. A random point without danger is chosen, or else the one with the least. Null ignores
    /// danger.
    /// </param>
    public short GetRandomEmptySpawnPointIndex(Func<Vector3, float>? perilAt = null)
    {
        if (!FindFree())
            return -1;
        var chosen = perilAt is null ? RandomSource.Shared.Pick(m_free) : PickSafest(perilAt);
        SpawnPoints[chosen].SetDirty();
        return chosen;
    }

    /// <summary>
    /// Returns the index of a random free spawn point that is at least this many metres away, and marks it as taken. If none is
    /// found after some draws, returns a nearer free one without marking it, or -1 when none is free.
    /// </summary>
    public short GetRandomEmptySpawnPointIndexFar(Vector3 from, float distance)
    {
        if (!FindFree())
            return -1;
        short chosen = -1;
        for (var draw = 0; draw < k_Draws; draw++)
        {
            chosen = RandomSource.Shared.Pick(m_free);
            if (Vector3.DistanceSquared(SpawnPoints[chosen].Position, from) < distance * distance)
                continue;
            SpawnPoints[chosen].SetDirty();
            break;
        }
        return chosen;
    }

    public SpawnPoint GetSpawnPointByIndex(int index) => SpawnPoints[index];

    /// <summary>Returns the spawn point's object, or null if there is no such point, as for -1.</summary>
    public SceneObject? GetSpawnPointTransformByIndex(int index) =>
        index < 0 || index >= SpawnPoints.Count ? null : GetSpawnPointByIndex(index).SpawnPointTransform;

    /// <summary>Marks all spawn points as free, before a level begins again and everything on them is removed.</summary>
    public void FreeAll()
    {
        foreach (var point in SpawnPoints)
            point.Clear();
    }

    /// <summary>
    /// Checks the free points in random order. Returns the first one without danger, or else the one with the least.
    /// </summary>
    private short PickSafest(Func<Vector3, float> perilAt)
    {
        short safest = -1;
        for (var least = float.PositiveInfinity; m_free.Count > 0 && least > 0;)
        {
            var drawn = RandomSource.Shared.Pick(m_free);
            m_free.Remove(drawn);
            var peril = perilAt(SpawnPoints[drawn].Position);
            if (peril >= least)
                continue;
            safest = drawn;
            least = peril;
        }
        return safest;
    }

    private bool FindFree()
    {
        m_free.Clear();
        for (var i = 0; i < SpawnPoints.Count; i++)
        {
            if (SpawnPoints[i].IsEmptyZone)
                m_free.Add((short)i);
        }
        return m_free.Count > 0;
    }
}
