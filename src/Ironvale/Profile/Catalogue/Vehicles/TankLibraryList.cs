namespace Ironvale.Profile.Catalogue;

/// <summary>The definitions of all vehicles, in the order in which menus show them.</summary>
public sealed class TankLibraryList(params TankTypeDefinition[] definitions)
{
    /// <summary>Whether a vehicle with this id exists. Letter case doesn't matter.</summary>
    public bool Has(string id) => Array.Exists(definitions, one => one.id.Equals(id, StringComparison.OrdinalIgnoreCase));

    public int Length => definitions.Length;

    public TankTypeDefinition this[int index] { get => definitions[index]; set => definitions[index] = value; }
}
