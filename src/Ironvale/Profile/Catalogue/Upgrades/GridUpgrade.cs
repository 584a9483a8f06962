namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The layout of a family's items in the garage. A family is a group of items that belong together, such as all mines. Each item
/// stands in a column below the head of the player rank that it requires. The layout is either a tree, where an item stands to
/// the right of the item that it needs, or a grid with at most three rows. All rows have the same number of cells.
/// </summary>
public sealed partial class GridUpgrade
{
    private const int k_Ranks = 6;
    private const int k_MaxGridLine = 3;

    private readonly List<List<ItemCelUpgrade>> m_Grid = [];
    private readonly List<Head> m_HeadGrid = [];

    /// <param name="pRefList">The items, in the order in which they are placed.</param>
    /// <param name="pTree">Whether the items form a tree; otherwise they form a grid.</param>
    /// <param name="pForceEnableItens">Names of items that are shown even if the garage doesn't offer them for sale.</param>
    public GridUpgrade(IReadOnlyList<IItemUpgrade> pRefList, bool pTree, IReadOnlyCollection<string>? pForceEnableItens = null) =>
        Fill(pRefList, pTree, pForceEnableItens);

    /// <summary>The heads of the ranks, from left to right.</summary>
    public IReadOnlyList<Head> headGrid => m_HeadGrid;

    /// <summary>The rows from top to bottom; the cells of each from left to right.</summary>
    public IReadOnlyList<IReadOnlyList<ItemCelUpgrade>> grid => m_Grid;

    /// <summary>Replaces the content by a new layout of these items.</summary>
    public void Fill(IReadOnlyList<IItemUpgrade> pRefList, bool pTree, IReadOnlyCollection<string>? pForceEnableItens = null)
    {
        m_Grid.Clear();
        m_HeadGrid.Clear();
        for (var rank = 1; rank <= k_Ranks; rank++)
            m_HeadGrid.Add(new Head(rank));
        var shown = pRefList.Where(item => item.Enabled || pForceEnableItens?.Contains(item.itemName) == true);
        if (pTree)
            BuildTree(shown);
        else
            BuildGrid(shown);
    }

    /// <summary>Finds an item's row and column, from 0 on. If the item isn't in the grid, both stay unchanged.</summary>
    public bool GetPosition(IItemUpgrade pPreReq, ref int pR, ref int pC)
    {
        for (var row = 0; row < m_Grid.Count; row++)
        {
            var column = m_Grid[row].FindIndex(cell => cell.item == pPreReq);
            if (column < 0)
                continue;
            pR = row;
            pC = column;
            return true;
        }
        return false;
    }

    private void BuildGrid(IEnumerable<IItemUpgrade> items)
    {
        for (var i = 0; i < k_MaxGridLine; i++)
            AppendLine();
        foreach (var item in items)
        {
            if (FindHead(item) is not { } head)
                return;
            var row = GetFreeLineGrid(head);
            m_Grid[row][head.GetLastIndexCol()].item = item;
        }
        if (!RowInUse(k_MaxGridLine - 1))
            m_Grid.RemoveAt(k_MaxGridLine - 1);
    }

    private void BuildTree(IEnumerable<IItemUpgrade> items)
    {
        foreach (var item in items)
        {
            if (FindHead(item) is not { } head)
                return;
            if (item.preReq is not { Count: > 0 })
            {
                AppendLine();
                m_Grid[^1][head.GetLastIndexCol()].item = item;
                continue;
            }
            var row = m_Grid[GetFreeLineTree(item, head)];
            var column = head.GetLastIndexCol();
            row[column].item = item;
            foreach (var cell in row[..column])
                cell.item ??= BlackItemUpgrade.BlackItem;
        }
    }

    private Head? FindHead(IItemUpgrade item)
    {
        if (item.minLevel is >= 1 and <= k_Ranks)
            return m_HeadGrid[item.minLevel - 1];
        Log.Error($"minLevel invalid in {item.itemName}");
        return null;
    }

    /// <summary>The columns that belong to one rank.</summary>
    public sealed class Head(int patent)
    {
        /// <summary>The rank, from 1 on.</summary>
        public int Patent => patent;

        public int CountColuns { get; internal set; } = 1;

        /// <summary>The index of the rank's first column, from 0 on.</summary>
        public int startIndexCol { get; internal set; } = patent - 1;

        public int GetLastIndexCol() => startIndexCol + CountColuns - 1;
    }
}
