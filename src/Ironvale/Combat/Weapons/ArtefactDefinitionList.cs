namespace Ironvale.Combat.Weapons;

/// <summary>The definitions of all kinds of secondary equipment.</summary>
public sealed class ArtefactDefinitionList(List<ArtefactDefinition> items)
{
    public int Count => items.Count;

    public ArtefactDefinition this[int index] => items[index];

    /// <summary>The list itself.</summary>
    public List<ArtefactDefinition> ToList() => items;
}
