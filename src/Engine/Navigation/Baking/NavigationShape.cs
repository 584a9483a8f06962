namespace Ironvale.Engine.Navigation;

/// <summary>
/// A solid object or a ground in world space, from which a <see cref="NavigationMesh"/> is baked. A triangle faces the
/// side from which its corners are clockwise. The space between a downward and an upward face of the same shape is solid.
/// </summary>
public sealed class NavigationShape
{
    /// <param name="vertices">The corners in world space.</param>
    /// <param name="indices">Three corner numbers for each triangle.</param>
    /// <param name="area">The kind of ground, a number from 0 to 31. Paths can exclude some kinds.</param>
    public NavigationShape(Vector3[] vertices, int[] indices, int area = 0)
    {
        Vertices = vertices;
        Indices = indices;
        Area = area;
        foreach (var vertex in vertices)
            Bounds = Bounds.Including(vertex);
    }

    public Vector3[] Vertices { get; }
    public int[] Indices { get; }
    public int Area { get; }
    public Bounds Bounds { get; } = Bounds.Empty;

    public static NavigationShape Box(Vector3 centre, Vector3 size, Quaternion? turned = null, int area = 0) =>
        Prism(4, size / 2 * new Vector3(MathF.Sqrt(2), 1, MathF.Sqrt(2)), MathF.PI / 4)
            .Moved(Matrix4x4.CreateFromQuaternion(turned ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(centre), area);

    /// <summary>An upright column with eight sides.</summary>
    public static NavigationShape Column(Vector3 centre, float radius, float height, int area = 0) =>
        Prism(8, new Vector3(radius, height / 2, radius), 0).Moved(Matrix4x4.CreateTranslation(centre), area);

    public NavigationShape Moved(in Matrix4x4 by, int area = 0)
    {
        var moved = new Vector3[Vertices.Length];
        for (var i = 0; i < moved.Length; i++)
            moved[i] = Vector3.Transform(Vertices[i], by);
        return new NavigationShape(moved, Indices, area);
    }

    private static NavigationShape Prism(int sides, Vector3 half, float turn)
    {
        var vertices = new Vector3[sides * 2];
        var indices = new List<int>();
        for (var i = 0; i < sides; i++)
        {
            // Seen from above, growing angles run clockwise, from forward to the right.
            var (x, z) = MathF.SinCos(turn + i * 2 * MathF.PI / sides);
            vertices[i] = new Vector3(x, -1, z) * half;
            vertices[i + sides] = new Vector3(x, 1, z) * half;
            var next = (i + 1) % sides;
            indices.AddRange([i, next, i + sides, next, next + sides, i + sides]);
            if (i >= 2)
                indices.AddRange([0, i, i - 1, sides, sides + i - 1, sides + i]);
        }
        return new NavigationShape(vertices, [.. indices]);
    }
}
