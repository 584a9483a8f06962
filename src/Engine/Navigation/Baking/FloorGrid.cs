using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Navigation;

/// <summary>
/// The floors of a map on a grid of square cells, with up to <see cref="Levels"/> floors above each other. The index of a
/// floor is the number of its cell times <see cref="Levels"/>, plus its level. Directions are numbered: 0 right, 1
/// forward, 2 left, 3 back.
/// </summary>
internal sealed class FloorGrid
{
    public const int Levels = 3;
    public const int None = -1;

    private const int NoLink = 15;

    // For each floor the levels of its four neighbours, in four bits each.
    private readonly ushort[] links;

    public FloorGrid(Rect area, float cellSize)
    {
        Corner = area.Position;
        Width = (int)MathF.Ceiling(area.Width / cellSize);
        Depth = (int)MathF.Ceiling(area.Height / cellSize);
        CellSize = cellSize;
        Heights = new float[Width * Depth * Levels];
        Areas = new byte[Heights.Length];
        links = new ushort[Heights.Length];
        Array.Fill(Heights, float.NaN);
        Array.Fill(links, ushort.MaxValue);
    }

    public Vector2 Corner { get; }
    public int Width { get; }
    public int Depth { get; }
    public float CellSize { get; }

    /// <summary>The height of each floor; NaN where there is none.</summary>
    public float[] Heights { get; }

    public byte[] Areas { get; }

    public static int StepX(int direction) => direction switch { 0 => 1, 2 => -1, _ => 0 };

    public static int StepZ(int direction) => direction switch { 1 => 1, 3 => -1, _ => 0 };

    public CellRange All => new(0, 0, Width - 1, Depth - 1);

    public bool Contains(int x, int z) => (uint)x < (uint)Width && (uint)z < (uint)Depth;

    public int CellX(float x) => (int)MathF.Floor((x - Corner.X) / CellSize);

    public int CellZ(float z) => (int)MathF.Floor((z - Corner.Y) / CellSize);

    public CellRange Cells(Bounds box) =>
        new CellRange(CellX(box.Min.X), CellZ(box.Min.Z), CellX(box.Max.X), CellZ(box.Max.Z)).Within(All);

    /// <summary>The index of the lowest floor of a cell.</summary>
    public int FirstFloor(int x, int z) => (z * Width + x) * Levels;

    public (int X, int Z) CellOf(int floor) => (floor / Levels % Width, floor / Levels / Width);

    public Vector2 CentreOf(int x, int z) => Corner + new Vector2(x + 0.5f, z + 0.5f) * CellSize;

    public bool HasFloor(int floor) => !float.IsNaN(Heights[floor]);

    /// <summary>
    /// The floor of the next cell in a direction, if it can be reached from this floor; otherwise <see cref="None"/>.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Neighbour(int floor, int direction)
    {
        var level = links[floor] >> direction * 4 & NoLink;
        if (level == NoLink)
            return None;
        var offset = direction switch { 0 => 1, 1 => Width, 2 => -1, _ => -Width };
        return (floor / Levels + offset) * Levels + level;
    }

    /// <summary>
    /// The level of the floor that <see cref="Neighbour"/> returns, or <see cref="None"/>. It is faster for callers that
    /// know the cell.
    /// </summary>
    public int NeighbourLevel(int floor, int direction)
    {
        var level = links[floor] >> direction * 4 & NoLink;
        return level == NoLink ? None : level;
    }

    public void Remove(int floor)
    {
        Heights[floor] = float.NaN;
        links[floor] = ushort.MaxValue;
    }

    /// <summary>The most by which the ground within a cell can be higher or lower than at the cell's centre, in metres.</summary>
    public float MostRise { get; private set; }

    /// <summary>
    /// Connects the floors of a range, and of the cells around it, with the neighbours that are at most a step higher or
    /// lower.
    /// </summary>
    public void Link(CellRange range, float step)
    {
        MostRise = MathF.Max(MostRise, step);
        range = range.Grown(1).Within(All);
        for (var z = range.MinZ; z <= range.MaxZ; z++)
        {
            for (var x = range.MinX; x <= range.MaxX; x++)
            {
                var first = FirstFloor(x, z);
                for (var floor = first; floor < first + Levels; floor++)
                    links[floor] = HasFloor(floor) ? LinksOf(x, z, Heights[floor], step) : ushort.MaxValue;
            }
        }
    }

    /// <summary>The height of the ground at a point in the floor's cell, interpolated between the cells' centres.</summary>
    public float HeightAt(int floor, float x, float z)
    {
        var (cellX, cellZ) = CellOf(floor);
        var place = (new Vector2(x, z) - Corner) / CellSize - new Vector2(cellX + 0.5f, cellZ + 0.5f);
        var own = Heights[floor];
        var beside = Neighbour(floor, place.X >= 0 ? 0 : 2);
        var ahead = Neighbour(floor, place.Y >= 0 ? 1 : 3);
        var alongX = MathF.Min(MathF.Abs(place.X), 0.5f);
        var alongZ = MathF.Min(MathF.Abs(place.Y), 0.5f);
        var besideHeight = beside == None ? own : Heights[beside];
        var aheadHeight = ahead == None ? own : Heights[ahead];
        var across = beside == None ? None : Neighbour(beside, place.Y >= 0 ? 1 : 3);
        var acrossHeight = across == None ? besideHeight + aheadHeight - own : Heights[across];
        var near = own + (besideHeight - own) * alongX;
        return near + (aheadHeight + (acrossHeight - aheadHeight) * alongX - near) * alongZ;
    }

    private ushort LinksOf(int x, int z, float height, float step)
    {
        var all = 0;
        for (var direction = 0; direction < 4; direction++)
            all |= LevelWithin(x + StepX(direction), z + StepZ(direction), height, step) << direction * 4;
        return (ushort)all;
    }

    private int LevelWithin(int x, int z, float height, float step)
    {
        if (!Contains(x, z))
            return NoLink;
        // At most one floor is within a step, because floors above each other are farther apart.
        var first = FirstFloor(x, z);
        for (var level = 0; level < Levels; level++)
        {
            if (MathF.Abs(Heights[first + level] - height) <= step)
                return level;
        }
        return NoLink;
    }
}
