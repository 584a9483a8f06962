namespace Ironvale.Engine.Navigation;

/// <summary>Measures the distance of floors from walls, edges and obstacles.</summary>
internal sealed class Clearance(FloorGrid grid)
{
    private const float Diagonal = 1.41421356f;

    private float[] distances = [];
    private CellRange range;

    /// <summary>
    /// Measures the distances in a range of cells. Near the range's border they may be too large, except at the border of the
    /// map.
    /// </summary>
    public void Measure(CellRange cells, IReadOnlyList<ObstacleShape> obstacles)
    {
        range = cells;
        var count = range.Width * range.Depth * FloorGrid.Levels;
        if (distances.Length < count)
            distances = new float[count];
        Array.Fill(distances, float.PositiveInfinity, 0, count);
        foreach (var obstacle in obstacles)
            Block(obstacle);
        for (var z = range.MinZ; z <= range.MaxZ; z++)
        {
            for (var x = range.MinX; x <= range.MaxX; x++)
                Spread(x, z, back: true);
        }
        for (var z = range.MaxZ; z >= range.MinZ; z--)
        {
            for (var x = range.MaxX; x >= range.MinX; x--)
                Spread(x, z, back: false);
        }
    }

    /// <summary>
    /// The distance in metres from the centre of a floor's cell to the nearest cell that can't be entered.
    /// </summary>
    public float At(int x, int z, int level) => distances[PlaceOf(x, z) + level] * grid.CellSize;

    private int PlaceOf(int x, int z) => ((z - range.MinZ) * range.Width + x - range.MinX) * FloorGrid.Levels;

    private void Block(ObstacleShape obstacle)
    {
        var cells = grid.Cells(obstacle.Bounds).Within(range);
        for (var z = cells.MinZ; z <= cells.MaxZ; z++)
        {
            for (var x = cells.MinX; x <= cells.MaxX; x++)
            {
                var first = grid.FirstFloor(x, z);
                for (var level = 0; level < FloorGrid.Levels; level++)
                {
                    if (obstacle.Covers(grid.CentreOf(x, z), grid.Heights[first + level]))
                        distances[PlaceOf(x, z) + level] = -0.5f;
                }
            }
        }
    }

    /// <summary>
    /// Updates the distances of a cell from those of its neighbours behind and to the left or, if <paramref name="back"/> is
    /// false, ahead and to the right.
    /// </summary>
    private void Spread(int x, int z, bool back)
    {
        var first = grid.FirstFloor(x, z);
        var place = PlaceOf(x, z);
        var (beside, ahead) = back ? (2, 3) : (0, 1);
        for (var level = 0; level < FloorGrid.Levels; level++)
        {
            var floor = first + level;
            if (!grid.HasFloor(floor))
                continue;
            var distance = MathF.Min(distances[place + level], From(x, z, floor, beside, 1));
            distance = MathF.Min(distance, From(x, z, floor, ahead, 1));
            if (grid.Neighbour(floor, ahead) is var next and not FloorGrid.None)
            {
                var row = z + FloorGrid.StepZ(ahead);
                distance = MathF.Min(distance, From(x, row, next, 0, Diagonal));
                distance = MathF.Min(distance, From(x, row, next, 2, Diagonal));
            }
            distances[place + level] = distance;
        }
    }

    /// <summary>The distance by way of a neighbour, in cells. If there is none, a wall is half a cell away.</summary>
    private float From(int x, int z, int floor, int direction, float step)
    {
        var level = grid.NeighbourLevel(floor, direction);
        if (level == FloorGrid.None)
            return step / 2;
        x = x + FloorGrid.StepX(direction);
        z = z + FloorGrid.StepZ(direction);
        return range.Contains(x, z) ? distances[PlaceOf(x, z) + level] + step : float.PositiveInfinity;
    }
}
