namespace Ironvale.Profile.Catalogue;

/// <summary>One cell of the grid in which the garage shows upgrades.</summary>
public sealed class ItemCelUpgrade
{
    /// <summary>
    /// The item in the cell: null if the cell is empty, <see cref="BlackItemUpgrade.BlackItem"/> if it must stay empty.
    /// </summary>
    public IItemUpgrade? item { get; set; }

    /// <summary>The column, from 1 on.</summary>
    public int col { get; set; }

    /// <summary>The row, from 1 on.</summary>
    public int row { get; set; }
}
