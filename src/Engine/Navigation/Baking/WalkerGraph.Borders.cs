namespace Ironvale.Engine.Navigation;

internal sealed partial class WalkerGraph
{
    // Paths keep this distance in metres from the ends of borders, so that they don't touch blocked cells.
    private const float Inset = 0.1f;

    /// <summary>
    /// Connects the regions of a tile with each other and with those of neighbouring tiles. A tile is a square part of the map; a
    /// region is a walkable rectangle in it.
    /// </summary>
    public void Connect(int tile)
    {
        if (!tiles.TryGetValue(tile, out var own))
            return;
        foreach (var region in own)
        {
            region.Borders.Clear();
            for (var direction = 0; direction < 4; direction++)
                AddBorders(region, direction);
        }
    }

    /// <summary>Adds the borders on one side of a region, one for each region on the other side.</summary>
    private void AddBorders(Region region, int direction)
    {
        var cells = region.Cells;
        var isUpright = direction is 0 or 2;
        var length = isUpright ? cells.Depth : cells.Width;
        var start = 0;
        var beyond = (ushort)0;
        for (var i = 0; i <= length; i++)
        {
            var next = (ushort)0;
            if (i < length)
            {
                var (x, z) = isUpright
                    ? (direction == 0 ? cells.MaxX : cells.MinX, cells.MinZ + i)
                    : (cells.MinX + i, direction == 1 ? cells.MaxZ : cells.MinZ);
                var neighbour = Grid.Neighbour(FloorOf(region, x, z), direction);
                next = neighbour == FloorGrid.None ? (ushort)0 : owners[neighbour];
            }
            if (next == beyond)
                continue;
            if (beyond != 0)
                region.Borders.Add(MakeBorder(regions[beyond], cells, direction, start, i));
            start = i;
            beyond = next;
        }
    }

    private Border MakeBorder(Region to, CellRange cells, int direction, int from, int end)
    {
        var first = from * Grid.CellSize + Inset;
        var last = end * Grid.CellSize - Inset;
        var corner = Grid.Corner + new Vector2(cells.MinX, cells.MinZ) * Grid.CellSize;
        var far = Grid.Corner + new Vector2(cells.MaxX + 1, cells.MaxZ + 1) * Grid.CellSize;
        // The left end of a border comes first, as a unit that crosses it in that direction sees it.
        return direction switch
        {
            0 => new Border(to, new Vector2(far.X, corner.Y + last), new Vector2(far.X, corner.Y + first)),
            1 => new Border(to, new Vector2(corner.X + first, far.Y), new Vector2(corner.X + last, far.Y)),
            2 => new Border(to, new Vector2(corner.X, corner.Y + first), new Vector2(corner.X, corner.Y + last)),
            _ => new Border(to, new Vector2(corner.X + last, corner.Y), new Vector2(corner.X + first, corner.Y)),
        };
    }

    /// <summary>
    /// Returns the index of a region's floor in one of its cells. A cell can have several floors above each other.
    /// </summary>
    public int FloorOf(Region region, int x, int z)
    {
        var floor = Grid.FirstFloor(x, z);
        while (owners[floor] != region.Number)
            floor++;
        return floor;
    }
}
