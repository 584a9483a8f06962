/*
 * Holds inclusive cell bounds by which the baking classes size their arrays, clip shapes and loop.
 */
namespace Ironvale.Engine.Navigation;

/// <summary>A rectangle of grid cells, including its last row and column.</summary>
internal readonly record struct CellRange(int MinX, int MinZ, int MaxX, int MaxZ)
{
    public int Width => MaxX - MinX + 1;
    public int Depth => MaxZ - MinZ + 1;
    public bool IsEmpty => MaxX < MinX || MaxZ < MinZ;

    public bool Contains(int x, int z) => x >= MinX && x <= MaxX && z >= MinZ && z <= MaxZ;

    public CellRange Grown(int by) => new(MinX - by, MinZ - by, MaxX + by, MaxZ + by);

    /// <summary>
    /// Without overlap a maximum falls below its minimum: 0 to 3 within 5 to 9 gives 5 to 3, which
    /// IsEmpty reports and loops skip.
    /// </summary>
    public CellRange Within(CellRange other) =>
        new(Math.Max(MinX, other.MinX), Math.Max(MinZ, other.MinZ), Math.Min(MaxX, other.MaxX), Math.Min(MaxZ, other.MaxZ));
}
