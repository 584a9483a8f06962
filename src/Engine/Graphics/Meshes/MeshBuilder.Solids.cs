namespace Ironvale.Engine.Graphics;

public sealed partial class MeshBuilder
{
    /// <summary>
    /// A box, given by its centre and size. <paramref name="taper"/> scales the width and depth of its top.
    /// </summary>
    public MeshBuilder Box(Vector3 centre, Vector3 size, float bevel = 0.04f, float taper = 1) =>
        Block(
            centre - new Vector3(0, size.Y / 2, 0), new Vector2(size.X, size.Z), new Vector2(size.X, size.Z) * taper, size.Y,
            bevel);

    /// <summary>
    /// A block that stands at <paramref name="foot"/>, the centre of its base. The top may have another width and depth,
    /// and be shifted. For turrets, roofs and sandbags.
    /// </summary>
    public MeshBuilder Block(
        Vector3 foot, Vector2 bottom, Vector2 top, float height, float bevel = 0.04f, Vector2 shift = default)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < 4; i++)
        {
            var x = i is 0 or 3 ? -0.5f : 0.5f;
            var z = i < 2 ? -0.5f : 0.5f;
            corners[i] = foot + new Vector3(x * bottom.X, 0, z * bottom.Y);
            corners[i + 4] = foot + new Vector3(x * top.X + shift.X, height, z * top.Y + shift.Y);
        }
        return Solid(corners, BlockFaces, bevel);
    }

    /// <summary>
    /// Extrudes an outline, given as z and y, along x by <paramref name="width"/>. For hulls, cabins and gables.
    /// </summary>
    public MeshBuilder Extrude(Vector3 at, float width, float bevel, params ReadOnlySpan<Vector2> outline)
    {
        Span<Vector3> left = stackalloc Vector3[outline.Length];
        Span<Vector3> right = stackalloc Vector3[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            left[i] = at + new Vector3(-width / 2, outline[i].Y, outline[i].X);
            right[i] = left[i] + new Vector3(width, 0, 0);
        }
        return Loft(bevel, left, right);
    }

    /// <summary>
    /// A solid between two outlines with equal numbers of corners. Both must run in the same direction, clockwise or
    /// anticlockwise.
    /// </summary>
    public MeshBuilder Loft(float bevel, ReadOnlySpan<Vector3> from, ReadOnlySpan<Vector3> to)
    {
        var count = from.Length;
        Span<Vector3> corners = stackalloc Vector3[count * 2];
        from.CopyTo(corners);
        to.CopyTo(corners[count..]);
        var isForwards = Vector3.Dot(Triangulation.NormalOf(from), to[0] - from[0]) < 0;
        var faces = new int[count + 2][];
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            faces[i] = isForwards ? [i, i + count, next + count, next] : [i, next, next + count, i + count];
        }
        var ring = Enumerable.Range(0, count);
        faces[count] = [.. isForwards ? ring : ring.Reverse()];
        faces[count + 1] = [.. (isForwards ? ring.Reverse() : ring).Select(i => i + count)];
        return Solid(corners, faces, bevel);
    }

    /// <summary>
    /// A closed solid. Each face lists its corners clockwise, seen from outside. The edges and corners are bevelled.
    /// </summary>
    public MeshBuilder Solid(ReadOnlySpan<Vector3> corners, int[][] faces, float bevel)
    {
        var bevelled = new BevelledSolid(corners, faces, bevel);
        foreach (var facet in bevelled.Facets)
            Facet(facet);
        return this;
    }

    private static readonly int[][] BlockFaces =
        [[0, 1, 2, 3], [4, 7, 6, 5], [0, 4, 5, 1], [1, 5, 6, 2], [2, 6, 7, 3], [3, 7, 4, 0]];
}
