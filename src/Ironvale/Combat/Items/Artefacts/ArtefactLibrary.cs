namespace Ironvale.Combat.Items;

/// <summary>
/// Holds the definitions of all equipment. It also creates and removes equipment for its owners, and limits its number.
/// </summary>
public sealed partial class ArtefactLibrary : PersistentSingleton<ArtefactLibrary>
{
    /// <summary>The empty definition that is returned for a kind of equipment that has none.</summary>
    public static readonly ArtefactDefinition s_BlankArtefactDefinition = new();

    public ArtefactDefinitionList m_artefactDefinitions { get; set; } = new([]);

    /// <summary>Returns the index of a kind's definition, or -1 if there is none.</summary>
    public int GetIndexForId(ArtefactType pId) => m_artefactDefinitions.ToList().FindIndex(one => one.artefactType == pId);

    /// <summary>Returns the definition of a kind, or the blank one if there is none.</summary>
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

    /// <summary>Like <see cref="GetDataForId"/>, but returns the blank definition if no library exists.</summary>
    internal static ArtefactDefinition DefinitionOf(ArtefactType pId) =>
        InstanceExists ? Instance.GetDataForId(pId) : s_BlankArtefactDefinition;
}
