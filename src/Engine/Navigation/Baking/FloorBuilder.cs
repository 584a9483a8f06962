using System.Runtime.InteropServices;

namespace Ironvale.Engine.Navigation;

/// <summary>
/// Finds the floors in a range of cells. It cuts all triangles along the cell borders, collects the solid parts of each
/// column, and keeps those surfaces that have enough room above.
/// </summary>
internal sealed class FloorBuilder(FloorGrid grid, NavigationSettings settings)
{
    // Shapes that only touch the edge of a cell aren't inside it. This is the tolerance in metres.
    private const float Edge = 0.001f;

    // The largest gap in metres between an object and the ground on which it stands.
    private const float Seam = 0.02f;

    private readonly float flattest = MathF.Cos(settings.Slope * Rotations.ToRadians);
    private readonly List<Slab> slabs = [];
    private readonly List<Slab> column = [];
    private int[] heads = [];
    private CellRange range;

    private enum Facing : byte { Side, Down, Steep, Floor }

    public void Build(IEnumerable<NavigationShape> shapes, CellRange cells)
    {
        range = cells;
        slabs.Clear();
        if (heads.Length < range.Width * range.Depth)
            heads = new int[range.Width * range.Depth];
        Array.Fill(heads, -1);
        var number = 0;
        foreach (var shape in shapes)
            Cut(shape, number++);
        for (var z = range.MinZ; z <= range.MaxZ; z++)
        {
            for (var x = range.MinX; x <= range.MaxX; x++)
                Stack(heads[PlaceOf(x, z)], grid.FirstFloor(x, z));
        }
    }

    private int PlaceOf(int x, int z) => (z - range.MinZ) * range.Width + x - range.MinX;

    private void Cut(NavigationShape shape, int number)
    {
        if (grid.Cells(shape.Bounds).Within(range).IsEmpty)
            return;
        var vertices = shape.Vertices;
        var indices = shape.Indices;
        for (var i = 0; i + 2 < indices.Length; i += 3)
            Cut(new Triangle(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]), number, (byte)shape.Area);
    }

    private void Cut(in Triangle triangle, int shape, byte area)
    {
        var cells = grid.Cells(triangle.Bounds).Within(range);
        if (cells.IsEmpty)
            return;
        var slab = new Slab { Facing = FacingOf(triangle.Up), Area = area, Shape = shape };
        var rise = triangle.RiseWithin(grid.CellSize);
        for (var z = cells.MinZ; z <= cells.MaxZ; z++)
        {
            var front = grid.Corner.Y + z * grid.CellSize;
            var slice = triangle.Slice(front + Edge, front + grid.CellSize - Edge);
            if (slice.IsEmpty)
                continue;
            var first = grid.CellX(slice.Min.X + Edge);
            var last = grid.CellX(slice.Max.X - Edge);
            for (var x = Math.Max(first, cells.MinX); x <= Math.Min(last, cells.MaxX); x++)
            {
                slab.Low = slice.Min.Y;
                slab.High = slice.Max.Y;
                slab.Surface = float.NaN;
                if (slab.Facing != Facing.Side)
                {
                    var centre = grid.CentreOf(x, z);
                    var height = triangle.HeightAt(centre);
                    slab.Low = Math.Clamp(height - rise, slice.Min.Y, slice.Max.Y);
                    slab.High = Math.Clamp(height + rise, slice.Min.Y, slice.Max.Y);
                    if (slab.Facing != Facing.Down && triangle.Covers(centre))
                        slab.Surface = height;
                }
                ref var head = ref heads[PlaceOf(x, z)];
                slab.Next = head;
                head = slabs.Count;
                slabs.Add(slab);
            }
        }
    }

    private Facing FacingOf(float up) => up switch
    {
        < -0.01f => Facing.Down,
        < 0.01f => Facing.Side,
        _ => up < flattest ? Facing.Steep : Facing.Floor,
    };

    private void Stack(int head, int first)
    {
        grid.Heights.AsSpan(first, FloorGrid.Levels).Fill(float.NaN);
        column.Clear();
        for (; head >= 0; head = slabs[head].Next)
            column.Add(slabs[head]);
        if (column.Count == 0)
            return;
        var stack = CollectionsMarshal.AsSpan(column);
        FillSolids(stack);
        var level = 0;
        for (var i = 0; i < stack.Length && level < FloorGrid.Levels;)
        {
            var top = stack[i].High;
            var surface = i;
            for (i++; i < stack.Length && stack[i].Low <= top + Seam; i++)
            {
                top = MathF.Max(top, stack[i].High);
                if (float.IsNaN(stack[surface].Surface) || stack[i].Surface > stack[surface].Surface)
                    surface = i;
            }
            ref var floor = ref stack[surface];
            var room = i < stack.Length ? stack[i].Low - floor.Surface : float.PositiveInfinity;
            if (floor.Facing != Facing.Floor || !(top - floor.Surface <= settings.Step) || room < settings.Headroom)
                continue;
            grid.Heights[first + level] = floor.Surface;
            grid.Areas[first + level] = floor.Area;
            level++;
        }
    }

    /// <summary>
    /// Makes each upward face of a shape solid down to the next downward face of that shape. Then sorts the column by
    /// height.
    /// </summary>
    private static void FillSolids(Span<Slab> stack)
    {
        Sort(stack, byShape: true);
        var bottom = float.PositiveInfinity;
        for (var i = 0; i < stack.Length; i++)
        {
            ref var slab = ref stack[i];
            if (i > 0 && slab.Shape != stack[i - 1].Shape)
                bottom = float.PositiveInfinity;
            if (slab.Facing == Facing.Down)
                bottom = MathF.Min(bottom, slab.Low);
            if (slab.Facing < Facing.Steep)
                continue;
            slab.Low = MathF.Min(slab.Low, bottom);
            bottom = float.PositiveInfinity;
        }
        Sort(stack, byShape: false);
    }

    /// <summary>Insertion sort, which is fast because columns are short.</summary>
    private static void Sort(Span<Slab> stack, bool byShape)
    {
        for (var i = 1; i < stack.Length; i++)
        {
            for (var j = i; j > 0 && IsBelow(stack[j], stack[j - 1], byShape); j--)
                (stack[j], stack[j - 1]) = (stack[j - 1], stack[j]);
        }
    }

    private static bool IsBelow(in Slab slab, in Slab other, bool byShape) =>
        !byShape ? slab.Low < other.Low
        : slab.Shape != other.Shape ? slab.Shape < other.Shape
        : slab.Low + slab.High < other.Low + other.High;

    /// <summary>The part of a column that one triangle fills.</summary>
    private struct Slab
    {
        public float Low;
        public float High;

        /// <summary>
        /// The height at the cell's centre. NaN if the triangle is vertical, faces down or doesn't cover the centre.
        /// </summary>
        public float Surface;

        public int Shape;
        public int Next;
        public Facing Facing;
        public byte Area;
    }
}
