namespace Ironvale.Match;

/// <summary>Places instances of a template at points that are children of this component's object.</summary>
public class NetworkSpawnPrefabInChield : NetworkSpawnPrefabAtPoint
{
    /// <summary>The number of points that are used, chosen at random; 0 for all.</summary>
    public int m_MaxSpawn { get; set; }

    public override void Spawn()
    {
        foreach (var point in ChoosePoints(m_MaxSpawn))
            SpawnAt(point);
    }
}
