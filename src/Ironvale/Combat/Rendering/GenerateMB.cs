namespace Ironvale.Combat.Rendering;

/// <summary>Selects the templates whose textures are combined. A fixed name that nothing uses.</summary>
public sealed class GenerateMB : Component
{
    public List<AtlasBatch> m_MBPrefabBaker { get; set; } = [];

    public IEnumerable<Template?> GetListPrefabs() => m_MBPrefabBaker.SelectMany(static batch => batch.Rows);

    /// <summary>
    /// Adds a further batch beside each one that has templates, with these templates alone, and returns the new batches.
    /// </summary>
    /// <param name="pDecalOnly">Whether only templates count that can get decals.</param>
    public List<AtlasBatch> GenerateBatchPrefabBaker(bool pDecalOnly)
    {
        var made = new List<AtlasBatch>();
        foreach (var batch in m_MBPrefabBaker)
        {
            var kept = batch.Rows.FindAll(row =>
                row is not null && (!pDecalOnly || row.Original.GetInTree<ApplyDecal>(includeInactive: true) is not null));
            if (kept.Count > 0)
                made.Add(batch.Object.Add(new AtlasBatch { Rows = kept }));
        }
        return made;
    }
}
