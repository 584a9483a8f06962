namespace Ironvale.Engine.Navigation;

/// <summary>A point on a walkable floor, in world space.</summary>
internal readonly record struct Place(int Floor, Vector3 Point)
{
    public Vector2 Flat => new(Point.X, Point.Z);
}

internal sealed partial class WalkerGraph
{
    // Places keep this distance in metres from the edges of their cells, so that rounding can't move them into the next
    // cell.
    private const float Hair = 0.005f;

    /// <summary>
    /// Finds the walkable place that is nearest to a point. Returns false if there is none within the distance.
    /// </summary>
    /// <param name="point">The point in world space.</param>
    /// <param name="reach">The largest distance in metres.</param>
    /// <param name="fall">
    /// The weight of distances downwards. Less than 1 prefers the ground below things that are in the air.
    /// </param>
    /// <param name="found">The nearest place.</param>
    public bool TryFind(Vector3 point, float reach, float fall, out Place found)
    {
        found = new Place(FloorGrid.None, point);
        var best = reach * reach;
        var size = Grid.CellSize;
        var x = Grid.CellX(point.X);
        var z = Grid.CellZ(point.Z);
        var inCell = new Vector2(point.X, point.Z) - Grid.Corner - new Vector2(x, z) * size;
        var toBorder = MathF.Min(MathF.Min(inCell.X, size - inCell.X), MathF.Min(inCell.Y, size - inCell.Y));
        for (var ring = 0; ; ring++)
        {
            // Stops when all cells of this ring are farther away than the best place so far.
            var least = (ring - 1) * size + toBorder;
            if (ring > 0 && least > 0 && least * least > best)
                break;
            for (var row = z - ring; row <= z + ring; row++)
            {
                var step = ring == 0 || Math.Abs(row - z) == ring ? 1 : ring * 2;
                for (var column = x - ring; column <= x + ring; column += step)
                {
                    if (Grid.Contains(column, row))
                        Compare(point, column, row, fall, ref best, ref found);
                }
            }
        }
        return found.Floor != FloorGrid.None;
    }

    /// <summary>
    /// Goes from a place straight towards a point, as far as the floors allow. Returns true if it was reached; otherwise
    /// <paramref name="wall"/> is the direction in which the way was blocked: 0 right, 1 forward, 2 left, 3 back.
    /// </summary>
    public bool Walk(Place from, Vector2 to, out Place end, out int wall, int areas = Layers.Everything)
    {
        var floor = from.Floor;
        var (x, z) = Grid.CellOf(floor);
        var way = to - from.Flat;
        var right = way.X >= 0;
        var forward = way.Y >= 0;
        var perCell = new Vector2(Grid.CellSize / MathF.Abs(way.X), Grid.CellSize / MathF.Abs(way.Y));
        var toBorder = Grid.Corner + new Vector2(right ? x + 1 : x, forward ? z + 1 : z) * Grid.CellSize - from.Flat;
        // The share of the way after which the next column and the next row begin.
        var nextX = way.X == 0 ? float.PositiveInfinity : toBorder.X / way.X;
        var nextZ = way.Y == 0 ? float.PositiveInfinity : toBorder.Y / way.Y;
        while (MathF.Min(nextX, nextZ) <= 1)
        {
            wall = nextX < nextZ ? (right ? 0 : 2) : (forward ? 1 : 3);
            var next = Grid.Neighbour(floor, wall);
            if (next == FloorGrid.None || !IsWalkable(next) || !Layers.Contains(areas, Grid.Areas[next]))
            {
                end = PlaceAt(floor, from.Flat + way * Math.Clamp(MathF.Min(nextX, nextZ), 0, 1));
                return false;
            }
            floor = next;
            if (nextX < nextZ)
                nextX += perCell.X;
            else
                nextZ += perCell.Y;
        }
        wall = 0;
        end = PlaceAt(floor, to);
        return true;
    }

    /// <summary>Whether a walker can go in a straight line from one place to the other.</summary>
    public bool Sees(Place from, Place to, int areas) => Walk(from, to.Flat, out var end, out _, areas) && end.Floor == to.Floor;

    /// <summary>The place on a floor that is nearest to a point. Its height is that of the ground.</summary>
    public Place PlaceAt(int floor, Vector2 point)
    {
        var (x, z) = Grid.CellOf(floor);
        var corner = Grid.Corner + new Vector2(x, z) * Grid.CellSize;
        var inside = Vector2.Clamp(point, corner + new Vector2(Hair), corner + new Vector2(Grid.CellSize - Hair));
        return new Place(floor, new Vector3(inside.X, Grid.HeightAt(floor, inside.X, inside.Y), inside.Y));
    }

    /// <summary>The place in a region that is nearest to a point.</summary>
    public Place PlaceIn(Region region, Vector2 point)
    {
        var x = Math.Clamp(Grid.CellX(point.X), region.Cells.MinX, region.Cells.MaxX);
        var z = Math.Clamp(Grid.CellZ(point.Y), region.Cells.MinZ, region.Cells.MaxZ);
        return PlaceAt(FloorOf(region, x, z), point);
    }

    private void Compare(Vector3 point, int x, int z, float fall, ref float best, ref Place found)
    {
        // Skips cells that are farther away than the best place, before looking at their floors.
        var corner = Grid.Corner + new Vector2(x, z) * Grid.CellSize;
        var flat = new Vector2(point.X, point.Z);
        var inside = Vector2.Clamp(flat, corner + new Vector2(Hair), corner + new Vector2(Grid.CellSize - Hair));
        var aside = Vector2.DistanceSquared(flat, inside);
        if (aside > best)
            return;
        var first = Grid.FirstFloor(x, z);
        for (var floor = first; floor < first + FloorGrid.Levels; floor++)
        {
            // Skips floors that can't be walked on, and those that are certain to be farther above or below than the best place.
            if (!IsWalkable(floor))
                continue;
            var rise = Grid.Heights[floor] - point.Y;
            var least = MathF.Max(0, MathF.Abs(rise) - Grid.MostRise) * (rise < 0 ? fall : 1);
            if (aside + least * least > best)
                continue;
            var place = PlaceAt(floor, flat);
            var away = place.Point - point;
            if (away.Y < 0)
                away.Y *= fall;
            if (away.LengthSquared() > best)
                continue;
            best = away.LengthSquared();
            found = place;
        }
    }
}
