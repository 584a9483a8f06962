namespace Ironvale.Match;

/// <summary>Hands out the <see cref="SpawnPoint"/>s among its children, which peers know by their order.</summary>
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

    /// <summary>A random free one, which then counts as taken; null when none is free.</summary>
    public SceneObject? GetRandomEmptySpawnPoint() => GetSpawnPointTransformByIndex(GetRandomEmptySpawnPointIndex());

    /// <summary>The same by its index; -1 when none is free.</summary>
    /// <param name="perilAt">Of a position: only places without any are taken, or else the one that has the least.</param>
    public short GetRandomEmptySpawnPointIndex(Func<Vector3, float>? perilAt = null)
    {
        if (!FindFree())
            return -1;
        var chosen = perilAt is null ? RandomSource.Shared.Pick(m_free) : PickSafest(perilAt);
        SpawnPoints[chosen].SetDirty();
        return chosen;
    }

    /// <summary>One that is at least so many metres away, if some draws find it; else any free one, which stays free.</summary>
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

    /// <summary>Null for -1.</summary>
    public SceneObject? GetSpawnPointTransformByIndex(int index) =>
        index == -1 ? null : GetSpawnPointByIndex(index).SpawnPointTransform;

    /// <summary>For a new beginning, before which all that stands there goes.</summary>
    public void FreeAll()
    {
        foreach (var point in SpawnPoints)
            point.Clear();
    }

    /// <summary>Looks at one after the other, since most often one of the first will do.</summary>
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
