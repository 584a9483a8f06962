using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class GridTests : GameTest
{
    /// <summary>
    /// An item is written as its name, its rank and the names of the items that it needs, such as "B2A". In the expected grid,
    /// "." is an empty cell and "#" a cell that no item may take. The heads are the numbers of columns that the ranks have.
    /// </summary>
    [Theory]
    [InlineData(false, "", "...... ......", "111111")]
    [InlineData(false, "A1 B1", "A..... B.....", "111111")]
    [InlineData(false, "A1 B1 C1 D1", "AD..... B...... C......", "211111")]
    [InlineData(false, "A2 B2 C2 D3 E2 F3", ".AED... .B.F... .C.....", "121111")]
    [InlineData(true, "", "", "111111")]
    [InlineData(true, "A1 B2A C2A", "AB.... #C....", "111111")]
    [InlineData(true, "A1 B1A C2B", "ABC....", "211111")]
    [InlineData(true, "A1 B3A C1 D4CA E2A", "A#B... C##D.. #E....", "111111")]
    [InlineData(true, "A1 B2A C3B D2A E3D F6CE", "ABC##F #DE...", "111111")]
    [InlineData(true, "A1 B9 C1", "A.....", "111111")]
    public void Items_stand_below_their_rank_and_beside_those_they_need(bool tree, string items, string expected, string heads)
    {
        var list = items.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static text => new NonConsumableItem
        {
            itemName = text[..1],
            minLevel = text[1] - '0',
            preReqStr = [.. text[2..].Select(static needed => $"{needed}")],
        }).ToList();
        FamilyUpgradeBase.FillRef(list, itemFamily.Mine);
        var layout = new GridUpgrade(list, tree);
        Assert.Equal(expected, string.Join(' ', layout.grid.Select(static row => string.Concat(row.Select(Show)))));
        Assert.Equal(heads, string.Concat(layout.headGrid.Select(static head => head.CountColuns)));
        Assert.All(layout.grid, static (row, y) =>
            Assert.All(row, (cell, x) => Assert.Equal((x + 1, y + 1), (cell.col, cell.row))));
    }

    [Fact]
    public void Items_that_are_not_offered_are_shown_only_on_demand()
    {
        NonConsumableItem[] items =
        [
            new() { itemName = "A", minLevel = 1 },
            new() { itemName = "B", minLevel = 2, m_enable = false },
        ];
        var row = 7;
        var column = 7;
        new GridUpgrade(items, pTree: false).GetPosition(items[1], ref row, ref column);
        Assert.Equal((7, 7), (row, column));
        new GridUpgrade(items, pTree: false, ["B"]).GetPosition(items[1], ref row, ref column);
        Assert.Equal((0, 1), (row, column));
    }

    private static string Show(ItemCelUpgrade cell) =>
        cell.item is null ? "." : cell.item == BlackItemUpgrade.BlackItem ? "#" : cell.item.itemName;
}
