namespace Ironvale.Engine.Navigation;

/// <summary>Bakes the mesh, and updates it where the map changes.</summary>
public sealed partial class NavigationMesh
{
    // The map is divided into square tiles, which are baked again one by one. This is their width in cells.
    private const int TileSize = 32;

    private readonly NavigationSettings settings;
    private readonly List<NavigationShape> shapes;
    private readonly List<ObstacleShape> obstacles = [];
    private readonly FloorGrid grid;
    private readonly FloorBuilder builder;
    private readonly IslandFilter islands;
    private readonly Clearance clearance;
    private readonly List<CellRange> changedFloors = [];
    private readonly SortedSet<int> changedTiles = [];

    private int TilesAcross => (grid.Width + TileSize - 1) / TileSize;

    /// <summary>The distance in cells up to which a change matters for the largest units that use the mesh.</summary>
    private int Margin => (int)MathF.Ceiling(graphs[^1].Radius / grid.CellSize) + 1;

    /// <summary>Adds a solid shape. It takes effect with the next <see cref="Update"/>.</summary>
    public void Add(NavigationShape shape)
    {
        shapes.Add(shape);
        ChangeFloors(shape);
        copies.ForEach(copy => copy.Add(shape));
    }

    /// <summary>Removes a solid shape, such as a broken wall. It takes effect with the next <see cref="Update"/>.</summary>
    public void Remove(NavigationShape shape)
    {
        if (shapes.Remove(shape))
            ChangeFloors(shape);
        copies.ForEach(copy => copy.Remove(shape));
    }

    internal void Add(ObstacleShape obstacle)
    {
        obstacles.Add(obstacle);
        ChangeTiles(grid.Cells(obstacle.Bounds));
    }

    internal void Remove(ObstacleShape obstacle)
    {
        if (obstacles.Remove(obstacle))
            ChangeTiles(grid.Cells(obstacle.Bounds));
    }

    /// <summary>Bakes the changed parts again. For <see cref="Current"/> this happens automatically.</summary>
    public void Update()
    {
        foreach (var cells in changedFloors)
            BuildFloors(cells);
        changedFloors.Clear();
        if (changedTiles.Count == 0)
            return;
        foreach (var tile in changedTiles)
            BuildTile(tile);
        Connect();
        changedTiles.Clear();
        Version++;
    }

    private void BuildFloors(CellRange cells)
    {
        // A surface that covers more than a quarter of the map isn't removed as an unreachable roof.
        const int largestShare = 4;
        if (cells.IsEmpty)
            return;
        // Works in strips, because the triangles of a whole map, cut into cells, would need much memory.
        for (var z = cells.MinZ; z <= cells.MaxZ; z += TileSize)
            builder.Build(shapes, cells with { MinZ = z, MaxZ = Math.Min(z + TileSize - 1, cells.MaxZ) });
        grid.Link(cells, settings.Step);
        var smallest = (int)(settings.SmallestIsland / (grid.CellSize * grid.CellSize));
        islands.Remove(cells, Math.Min(smallest, grid.Width * grid.Depth / largestShare));
    }

    private void BuildTile(int tile)
    {
        var cells = TileCells(tile);
        clearance.Measure(cells.Grown(Margin).Within(grid.All), obstacles);
        foreach (var graph in graphs)
            graph.Rebuild(tile, cells, clearance);
    }

    /// <summary>Connects the changed tiles with each other and with their neighbours.</summary>
    private void Connect()
    {
        var across = TilesAcross;
        var affected = new SortedSet<int>(changedTiles);
        // For a tile at the end of a row, this includes the first one of the next row. Connecting it again does no harm.
        foreach (var tile in changedTiles)
            affected.UnionWith([tile - across, tile - 1, tile + 1, tile + across]);
        foreach (var tile in affected)
        {
            foreach (var graph in graphs)
                graph.Connect(tile);
        }
    }

    private void ChangeFloors(NavigationShape shape)
    {
        var cells = grid.Cells(shape.Bounds);
        changedFloors.Add(cells);
        ChangeTiles(cells);
    }

    private void ChangeTiles(CellRange cells)
    {
        cells = cells.Grown(Margin).Within(grid.All);
        for (var z = cells.MinZ / TileSize; z <= cells.MaxZ / TileSize && !cells.IsEmpty; z++)
        {
            for (var x = cells.MinX / TileSize; x <= cells.MaxX / TileSize; x++)
                changedTiles.Add(z * TilesAcross + x);
        }
    }

    private CellRange TileCells(int tile)
    {
        var x = tile % TilesAcross * TileSize;
        var z = tile / TilesAcross * TileSize;
        return new CellRange(x, z, x + TileSize - 1, z + TileSize - 1).Within(grid.All);
    }

    private static Rect Around(List<NavigationShape> shapes)
    {
        var all = Bounds.Empty;
        foreach (var shape in shapes)
            all = all.Including(shape.Bounds);
        return all.IsEmpty ? default : new Rect(all.Min.X, all.Min.Z, all.Size.X, all.Size.Z);
    }
}
