namespace Ironvale.Match;

/// <summary>Hands out the <see cref="SpawnPoint"/>s among its children.</summary>
public sealed class SpawnManager : Singleton<SpawnManager>
{
    private readonly List<SpawnPoint> m_spawnPoints = [];

    /// <summary>A random free one, which then counts as taken; null when none is free.</summary>
    public SceneObject? GetRandomEmptySpawnPoint() => GetSpawnPointTransformByIndex(GetRandomEmptySpawnPointIndex());

    /// <summary>The same by its index; -1 when none is free.</summary>
    public short GetRandomEmptySpawnPointIndex() => throw new NotImplementedException();

    /// <summary>A free one that is at least so many metres away, if luck finds one.</summary>
    public short GetRandomEmptySpawnPointIndexFar(Vector3 from, float distance) => throw new NotImplementedException();

    public SpawnPoint GetSpawnPointByIndex(int index) => throw new NotImplementedException();

    /// <summary>Null for -1.</summary>
    public SceneObject? GetSpawnPointTransformByIndex(int index) =>
        index == -1 ? null : GetSpawnPointByIndex(index).SpawnPointTransform;
}
