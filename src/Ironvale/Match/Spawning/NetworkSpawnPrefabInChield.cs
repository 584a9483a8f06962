namespace Ironvale.Match;

/// <summary>Places the same thing at the points below it.</summary>
public class NetworkSpawnPrefabInChield : NetworkSpawnPrefabAtPoint
{
    /// <summary>At how many of the points, chosen by chance; 0 for all.</summary>
    public int m_MaxSpawn { get; set; }

    public override void Spawn()
    {
        foreach (var point in ChoosePoints(m_MaxSpawn))
            SpawnAt(point);
    }
}
