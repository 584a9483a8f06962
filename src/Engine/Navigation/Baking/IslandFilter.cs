namespace Ironvale.Engine.Navigation;

/// <summary>
/// Removes small surfaces that can't be reached, such as the tops of houses and walls. A surface consists of connected floors,
/// each the size of one grid cell.
/// </summary>
internal sealed class IslandFilter(FloorGrid grid)
{
    private readonly int[] visits = new int[grid.Heights.Length];
    private readonly List<int> island = [];
    private int visit;

    /// <summary>
    /// Removes the surfaces that extend into the range and consist of fewer than <paramref name="smallest"/> floors.
    /// </summary>
    public void Remove(CellRange range, int smallest)
    {
        var firstVisit = visit + 1;
        for (var z = range.MinZ; z <= range.MaxZ; z++)
        {
            var from = grid.FirstFloor(range.MinX, z);
            var to = grid.FirstFloor(range.MaxX, z) + FloorGrid.Levels;
            for (var floor = from; floor < to; floor++)
            {
                if (grid.HasFloor(floor) && visits[floor] < firstVisit && IsSmall(floor, smallest, firstVisit))
                    island.ForEach(grid.Remove);
            }
        }
    }

    /// <summary>Collects connected floors until there are enough of them, or no more.</summary>
    private bool IsSmall(int start, int smallest, int firstVisit)
    {
        visit++;
        island.Clear();
        island.Add(start);
        visits[start] = visit;
        for (var i = 0; i < island.Count; i++)
        {
            for (var direction = 0; direction < 4; direction++)
            {
                var next = grid.Neighbour(island[i], direction);
                if (next == FloorGrid.None || visits[next] == visit)
                    continue;
                // Floors seen in an earlier visit belong to a large surface, because those of small ones have already
                // been removed.
                if (visits[next] >= firstVisit || island.Count >= smallest)
                    return false;
                visits[next] = visit;
                island.Add(next);
            }
        }
        return island.Count < smallest;
    }
}
