namespace Ironvale.Engine.Navigation;

/// <summary>A triangle in world space that can be cut along a grid.</summary>
internal readonly struct Triangle
{
    private readonly Vector3 a;
    private readonly Vector3 b;
    private readonly Vector3 c;

    // The slope of the triangle's plane: metres of height per metre to the right and forward.
    private readonly Vector2 rise;

    public Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        this.a = a;
        this.b = b;
        this.c = c;
        var normal = Vector3.Cross(b - a, c - a);
        var length = normal.Length();
        Up = length > 0 ? normal.Y / length : 0;
        rise = new Vector2(normal.X, normal.Z) / -normal.Y;
    }

    /// <summary>The y component of the normal: 1 for a floor, 0 for a wall, -1 for a ceiling.</summary>
    public float Up { get; }

    public Bounds Bounds => new(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));

    /// <summary>
    /// The largest difference in height between the centre of a cell and its corners. Not for vertical triangles.
    /// </summary>
    public float RiseWithin(float cellSize) => (MathF.Abs(rise.X) + MathF.Abs(rise.Y)) * cellSize / 2;

    /// <summary>The height of the plane at a point. Not for vertical triangles.</summary>
    public float HeightAt(Vector2 point) => a.Y + (point.X - a.X) * rise.X + (point.Y - a.Z) * rise.Y;

    public bool Covers(Vector2 point)
    {
        // A tolerance, so that rounding leaves no gap between neighbouring triangles.
        const float hair = 1e-3f;
        var ab = Side(a, b, point);
        var bc = Side(b, c, point);
        var ca = Side(c, a, point);
        return (ab >= -hair && bc >= -hair && ca >= -hair) || (ab <= hair && bc <= hair && ca <= hair);
    }

    /// <summary>The box around the part of the triangle between two values of z.</summary>
    public Bounds Slice(float from, float to)
    {
        var box = Bounds.Empty;
        Add(a, b, from, to, ref box);
        Add(b, c, from, to, ref box);
        Add(c, a, from, to, ref box);
        return box;
    }

    /// <summary>Adds the part of an edge between the two values of z.</summary>
    private static void Add(Vector3 start, Vector3 end, float from, float to, ref Bounds box)
    {
        if (start.Z > end.Z)
            (start, end) = (end, start);
        if (end.Z < from || start.Z > to)
            return;
        var depth = end.Z - start.Z;
        box = box.Including(start.Z >= from ? start : Vector3.Lerp(start, end, (from - start.Z) / depth));
        box = box.Including(end.Z <= to ? end : Vector3.Lerp(start, end, (to - start.Z) / depth));
    }

    private static float Side(Vector3 from, Vector3 to, Vector2 point) =>
        (to.X - from.X) * (point.Y - from.Z) - (to.Z - from.Z) * (point.X - from.X);
}
