namespace Ironvale.Combat.Items;

/// <summary>The definitions of all artefacts, as designers wrote them.</summary>
public sealed class ArtefactDefinitionList(List<ArtefactDefinition> definitions)
{
    public int Count => definitions.Count;

    public ArtefactDefinition this[int index] => definitions[index];

    /// <summary>The list itself, not a copy.</summary>
    public List<ArtefactDefinition> ToList() => definitions;
}
