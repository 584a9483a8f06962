namespace Ironvale.Engine.Navigation;

/// <summary>Removes small surfaces that nothing leads to, such as the tops of houses and walls.</summary>
internal sealed class IslandFilter(FloorGrid grid)
{
    private readonly int[] visits = new int[grid.Heights.Length];
    private readonly List<int> island = [];
    private int visit;

    /// <summary>Looks at the islands that reach into the range. The limit is a number of floors.</summary>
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

    /// <summary>Spreads from a floor until the island is large enough, or ends.</summary>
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
                // Small islands are gone at once, so what an earlier visit left belongs to a large one.
                if (visits[next] >= firstVisit || island.Count >= smallest)
                    return false;
                visits[next] = visit;
                island.Add(next);
            }
        }
        return island.Count < smallest;
    }
}
