namespace Ironvale.Engine.Graphics;

/// <summary>
/// The ground as a grid of heights, centred on the origin. The corners of its square cells are joined by flat triangles.
/// <see cref="HeightAt"/> returns their exact height.
/// </summary>
public sealed class HeightField
{
    private readonly float[,] heights;

    /// <param name="width">The size along x in metres, rounded to whole cells.</param>
    /// <param name="depth">The size along z in metres, rounded to whole cells.</param>
    /// <param name="cell">The side length of a cell in metres.</param>
    /// <param name="height">Returns the height at x and z.</param>
    public HeightField(float width, float depth, float cell, Func<float, float, float> height)
    {
        Cell = cell;
        Columns = Math.Max(1, (int)MathF.Round(width / cell));
        Rows = Math.Max(1, (int)MathF.Round(depth / cell));
        heights = new float[Columns + 1, Rows + 1];
        for (var column = 0; column <= Columns; column++)
        {
            for (var row = 0; row <= Rows; row++)
                heights[column, row] = height((column - Columns / 2f) * cell, (row - Rows / 2f) * cell);
        }
    }

    public float Cell { get; }

    public int Columns { get; }

    public int Rows { get; }

    public float Width => Columns * Cell;

    public float Depth => Rows * Cell;

    /// <summary>The position of a cell's corner.</summary>
    public Vector3 this[int column, int row] =>
        new((column - Columns / 2f) * Cell, heights[column, row], (row - Rows / 2f) * Cell);

    /// <summary>The height at a point. Outside the grid it is that of the nearest edge.</summary>
    public float HeightAt(float x, float z)
    {
        var along = Math.Clamp(x / Cell + Columns / 2f, 0, Columns);
        var up = Math.Clamp(z / Cell + Rows / 2f, 0, Rows);
        var column = Math.Min((int)along, Columns - 1);
        var row = Math.Min((int)up, Rows - 1);
        along = along - column;
        up = up - row;
        var a = heights[column, row];
        var b = heights[column + 1, row];
        var c = heights[column, row + 1];
        var d = heights[column + 1, row + 1];
        // Each cell consists of two triangles; IsCutUpwards tells along which diagonal it is cut.
        if (IsCutUpwards(column, row))
            return up > along ? a + (d - c) * along + (c - a) * up : a + (b - a) * along + (d - b) * up;
        return along + up < 1 ? a + (b - a) * along + (c - a) * up : d + (c - d) * (1 - along) + (b - d) * (1 - up);
    }

    /// <summary>The point on the ground at x and z.</summary>
    public Vector3 On(float x, float z) => new(x, HeightAt(x, z), z);

    public Vector3 NormalAt(float x, float z)
    {
        var reach = Cell / 2;
        return Vector3.Normalize(new Vector3(
            HeightAt(x - reach, z) - HeightAt(x + reach, z), 2 * reach, HeightAt(x, z - reach) - HeightAt(x, z + reach)));
    }

    /// <summary>
    /// The vertices, and three indices for each triangle, clockwise seen from above. This is the format of colliders.
    /// </summary>
    public (Vector3[] Vertices, int[] Indices) ToTriangles()
    {
        var vertices = new Vector3[(Columns + 1) * (Rows + 1)];
        var indices = new List<int>(Columns * Rows * 6);
        for (var row = 0; row <= Rows; row++)
        {
            for (var column = 0; column <= Columns; column++)
            {
                var a = row * (Columns + 1) + column;
                vertices[a] = this[column, row];
                if (row == Rows || column == Columns)
                    continue;
                var b = a + 1;
                var c = a + Columns + 1;
                var d = a + Columns + 2;
                indices.AddRange(IsCutUpwards(column, row) ? [a, c, d, a, d, b] : [a, c, b, b, c, d]);
            }
        }
        return (vertices, [.. indices]);
    }

    /// <summary>Neighbouring cells are cut along different diagonals, so that the ground has no visible direction.</summary>
    internal static bool IsCutUpwards(int column, int row) => (column + row) % 2 == 0;
}
