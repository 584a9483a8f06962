namespace Ironvale.Profile.Catalogue;

public sealed partial class GridUpgrade
{
    /// <summary>
    /// Finds the first row with a free cell in the last of the columns that belong to a player rank. If there is none, the rank
    /// gets one more column.
    /// </summary>
    private int GetFreeLineGrid(Head head)
    {
        var row = m_Grid.FindIndex(cells => cells[head.GetLastIndexCol()].item is null);
        if (row >= 0)
            return row;
        InsertCol(head);
        return 0;
    }

    /// <summary>
    /// Finds a row for an item of a tree, a family of items in which most need others. The search goes down from the topmost item
    /// that the new one needs, to the first row with a free cell and no other item between the two. If an item that the new one
    /// needs takes such a cell itself, the rank gets one more column, and the new item stands beside the needed one.
    /// </summary>
    private int GetFreeLineTree(IItemUpgrade item, Head head)
    {
        for (var row = GetFirstLine(item); row < m_Grid.Count; row++)
        {
            var column = head.GetLastIndexCol();
            var taken = m_Grid[row][column].item;
            if (taken is null && PathIsFreeForPrereqs(row, column, item))
                return row;
            if (taken is null || !item.preReq!.Contains(taken))
                continue;
            InsertCol(head);
            return row;
        }
        AppendLine();
        return m_Grid.Count - 1;
    }

    private int GetFirstLine(IItemUpgrade item)
    {
        var first = int.MaxValue;
        foreach (var needed in item.preReq!)
        {
            var row = 0;
            var column = 0;
            GetPosition(needed, ref row, ref column);
            first = Math.Min(first, row);
        }
        return first;
    }

    private bool PathIsFreeForPrereqs(int row, int column, IItemUpgrade item)
    {
        var neededRow = 0;
        var neededColumn = 0;
        foreach (var needed in item.preReq!)
        {
            // If a needed item isn't in the grid, GetPosition changes nothing, and the position found for the previous needed
            // item is checked again.
            GetPosition(needed, ref neededRow, ref neededColumn);
            if (neededRow < row)
                continue;
            for (var between = neededColumn + 1; between < column; between++)
            {
                if (m_Grid[neededRow][between].item is { } other && other != needed)
                    return false;
            }
        }
        return true;
    }

    /// <summary>Adds a column at the right end of a rank's columns.</summary>
    private void InsertCol(Head head)
    {
        var place = head.startIndexCol + head.CountColuns;
        head.CountColuns++;
        foreach (var other in m_HeadGrid)
        {
            if (other.startIndexCol > head.startIndexCol)
                other.startIndexCol++;
        }
        for (var row = 0; row < m_Grid.Count; row++)
        {
            foreach (var cell in m_Grid[row][place..])
                cell.col++;
            m_Grid[row].Insert(place, new ItemCelUpgrade { col = place + 1, row = row + 1 });
        }
    }

    private void AppendLine()
    {
        var row = m_Grid.Count + 1;
        m_Grid.Add([.. Enumerable.Range(1, getNunCols()).Select(column => new ItemCelUpgrade { col = column, row = row })]);
    }

    private int getNunCols() => m_HeadGrid.Sum(static head => head.CountColuns);

    private bool RowInUse(int row) => m_Grid[row].Exists(static cell => cell.item is not null);
}
