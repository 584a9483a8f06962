namespace Ironvale.Combat.Items;

/// <summary>The definitions of all equipment, with the values that it has before upgrades.</summary>
public sealed class ArtefactDefinitionList(List<ArtefactDefinition> definitions)
{
    public int Count => definitions.Count;

    public ArtefactDefinition this[int index] => definitions[index];

    /// <summary>Returns the definition of a kind, or null if there is none.</summary>
    public ArtefactDefinition? Find(ArtefactType kind) => definitions.Find(one => one.artefactType == kind);

    /// <summary>Returns the list itself, not a copy.</summary>
    public List<ArtefactDefinition> ToList() => definitions;
}
