namespace Ironvale.Profile.Catalogue;

/// <summary>One cell of the garage's grid.</summary>
public sealed class ItemCelUpgrade
{
    /// <summary>Null for an empty cell; <see cref="BlackItemUpgrade.BlackItem"/> for one that must stay so.</summary>
    public IItemUpgrade? item { get; set; }

    /// <summary>From 1 on.</summary>
    public int col { get; set; }

    /// <summary>From 1 on.</summary>
    public int row { get; set; }
}
