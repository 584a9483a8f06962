namespace Ironvale.Combat.Items;

/// <summary>The definitions of all artefacts, as designers wrote them.</summary>
public sealed class ArtefactDefinitionList(List<ArtefactDefinition> definitions)
{
    public int Count => definitions.Count;

    public ArtefactDefinition this[int index] => definitions[index];

    /// <summary>Null for a kind without definition.</summary>
    public ArtefactDefinition? Find(ArtefactType kind) => definitions.Find(one => one.artefactType == kind);

    /// <summary>The list itself, not a copy.</summary>
    public List<ArtefactDefinition> ToList() => definitions;
}
