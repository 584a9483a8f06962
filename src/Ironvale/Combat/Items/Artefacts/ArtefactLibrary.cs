namespace Ironvale.Combat.Items;

/// <summary>
/// Knows every kind of artefact. It also makes and removes their instances for their owners, and limits how many one can have.
/// </summary>
public sealed partial class ArtefactLibrary : PersistentSingleton<ArtefactLibrary>
{
    /// <summary>Stands for a kind that has no definition.</summary>
    public static readonly ArtefactDefinition s_BlankArtefactDefinition = new();

    public ArtefactDefinitionList m_artefactDefinitions { get; set; } = new([]);

    /// <summary>-1 for a kind without definition.</summary>
    public int GetIndexForId(ArtefactType pId) => m_artefactDefinitions.ToList().FindIndex(one => one.artefactType == pId);

    /// <summary>The blank definition for a kind that has none.</summary>
    public ArtefactDefinition GetDataForId(ArtefactType pId) =>
        GetIndexForId(pId) is >= 0 and var index ? m_artefactDefinitions[index] : s_BlankArtefactDefinition;

    public ArtefactDefinition GetDataForIndex(int index)
    {
        if (index < 0 || index >= m_artefactDefinitions.Count)
            Log.Error("<color=red>WARNING: Requested tank data index exceeds definition array bounds.</color>");
        return m_artefactDefinitions[index];
    }

    public int GetNumberOfDefinitions() => m_artefactDefinitions.Count;

    public List<ArtefactDefinition> GetList() => [.. m_artefactDefinitions.ToList()];

    /// <summary>The same as <see cref="GetDataForId"/>; blank for every kind where no library exists.</summary>
    internal static ArtefactDefinition DefinitionOf(ArtefactType pId) =>
        InstanceExists ? Instance.GetDataForId(pId) : s_BlankArtefactDefinition;
}
