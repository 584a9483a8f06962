namespace Ironvale.Engine.Navigation;

/// <summary>
/// The walkable floors for units of one size, divided into rectangular regions. The map consists of square tiles, and each tile
/// can be rebuilt on its own.
/// </summary>
internal sealed partial class WalkerGraph(FloorGrid grid, float radius)
{
    // Marks a walkable floor that doesn't belong to a region yet.
    private const ushort Free = ushort.MaxValue;

    private readonly ushort[] owners = new ushort[grid.Heights.Length];
    private readonly Dictionary<int, List<Region>> tiles = [];

    // The number 0 stands for no region.
    private readonly List<Region> regions = [new Region()];
    private readonly Stack<Region> unused = [];

    public float Radius { get; } = radius;

    public FloorGrid Grid { get; } = grid;

    public bool IsWalkable(int floor) => owners[floor] != 0;

    /// <summary>The region to which a walkable floor belongs.</summary>
    public Region RegionOf(int floor) => regions[owners[floor]];

    /// <summary>Divides the floors of a tile into regions. <see cref="Connect"/> must be called afterwards.</summary>
    public void Rebuild(int tile, CellRange cells, Clearance clearance)
    {
        if (!tiles.TryGetValue(tile, out var own))
            tiles[tile] = own = [];
        Clear(own);
        FindFree(cells, clearance);
        for (var z = cells.MinZ; z <= cells.MaxZ; z++)
        {
            for (var x = cells.MinX; x <= cells.MaxX; x++)
            {
                var first = Grid.FirstFloor(x, z);
                for (var floor = first; floor < first + FloorGrid.Levels; floor++)
                {
                    if (owners[floor] == Free)
                        own.Add(Claim(floor, x, z, cells));
                }
            }
        }
    }

    private void Clear(List<Region> own)
    {
        foreach (var region in own)
        {
            region.Borders.Clear();
            unused.Push(region);
        }
        own.Clear();
    }

    private void FindFree(CellRange cells, Clearance clearance)
    {
        for (var z = cells.MinZ; z <= cells.MaxZ; z++)
        {
            for (var x = cells.MinX; x <= cells.MaxX; x++)
            {
                var first = Grid.FirstFloor(x, z);
                for (var level = 0; level < FloorGrid.Levels; level++)
                {
                    var isFree = Grid.HasFloor(first + level) && clearance.At(x, z, level) >= Radius;
                    owners[first + level] = isFree ? Free : (ushort)0;
                }
            }
        }
    }

    /// <summary>
    /// Creates a region that starts at a floor. Of two rectangles, one extended first to the right and one first forward,
    /// the larger is used.
    /// </summary>
    private Region Claim(int floor, int x, int z, CellRange cells)
    {
        var mostX = cells.MaxX - x + 1;
        var mostZ = cells.MaxZ - z + 1;
        var (width, depth) = Grow(floor, 0, 1, mostX, mostZ);
        var (otherDepth, otherWidth) = Grow(floor, 1, 0, mostZ, mostX);
        if (otherWidth * otherDepth > width * depth)
        {
            width = otherWidth;
            depth = otherDepth;
        }

        if (!unused.TryPop(out var region))
        {
            region = new Region { Number = checked((ushort)regions.Count) };
            regions.Add(region);
        }
        region.Cells = new CellRange(x, z, x + width - 1, z + depth - 1);
        region.Area = Grid.Areas[floor];
        for (int i = 0, row = floor; i < depth; i++, row = Grid.Neighbour(row, 1))
        {
            for (int j = 0, cell = row; j < width; j++, cell = Grid.Neighbour(cell, 0))
                owners[cell] = region.Number;
        }
        return region;
    }

    /// <summary>The largest number of free floors in one direction, and the number of such rows side by side.</summary>
    private (int Length, int Rows) Grow(int start, int along, int across, int mostAlong, int mostAcross)
    {
        var length = 1;
        for (var last = start; length < mostAlong; length++)
        {
            last = Grid.Neighbour(last, along);
            if (!Belongs(last, start))
                break;
        }
        var rows = 1;
        for (var row = start; rows < mostAcross; rows++)
        {
            if (!HasNextRow(row, length, along, across, start))
                break;
            row = Grid.Neighbour(row, across);
        }
        return (length, rows);
    }

    private bool HasNextRow(int row, int length, int along, int across, int start)
    {
        var before = FloorGrid.None;
        for (var i = 0; i < length; i++)
        {
            var next = Grid.Neighbour(row, across);
            if (!Belongs(next, start) || (i > 0 && Grid.Neighbour(before, along) != next))
                return false;
            before = next;
            row = Grid.Neighbour(row, along);
        }
        return true;
    }

    private bool Belongs(int floor, int start) =>
        floor != FloorGrid.None && owners[floor] == Free && Grid.Areas[floor] == Grid.Areas[start];
}
