/*
 * Cuts polygons into triangles by ear clipping: it repeatedly cuts off a corner whose triangle
 * holds no other corner, until three are left. Sides are judged against the polygon's own normal,
 * so either winding works, and the triangles keep it.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>Divides flat polygons into triangles. The polygons may be concave.</summary>
internal static class Triangulation
{
    /// <summary>
    /// Fills <paramref name="order"/> with three corner numbers for each triangle; n corners make n - 2 triangles.
    /// </summary>
    public static void Of(ReadOnlySpan<Vector3> corners, Span<int> order)
    {
        Span<int> left = stackalloc int[corners.Length];
        for (var i = 0; i < left.Length; i++)
            left[i] = i;
        var normal = NormalOf(corners);
        var written = 0;
        // Each cut removes one corner. Five corners take two cuts plus the last triangle: three
        // triangles, nine numbers. Fewer than three corners write nothing.
        while (left.Length > 3)
        {
            var ear = FindEar(corners, left, normal);
            Write(left[(ear + left.Length - 1) % left.Length], left[ear], left[(ear + 1) % left.Length], order, ref written);
            left[(ear + 1)..].CopyTo(left[ear..]);
            left = left[..^1];
        }
        if (left.Length == 3)
            Write(left[0], left[1], left[2], order, ref written);
    }

    /// <summary>The polygon's normal. Its length is twice the area.</summary>
    public static Vector3 NormalOf(ReadOnlySpan<Vector3> corners)
    {
        // Sums a fan of triangles from the first corner. In concave polygons, fan triangles that
        // turn the other way subtract, so the sum still faces the right way.
        var sum = Vector3.Zero;
        for (var i = 1; i + 1 < corners.Length; i++)
            sum += Vector3.Cross(corners[i] - corners[0], corners[i + 1] - corners[0]);
        return sum;
    }

    private static int FindEar(ReadOnlySpan<Vector3> corners, ReadOnlySpan<int> left, Vector3 normal)
    {
        for (var i = 0; i < left.Length; i++)
        {
            var a = corners[left[(i + left.Length - 1) % left.Length]];
            var b = corners[left[i]];
            var c = corners[left[(i + 1) % left.Length]];
            if (Side(a, b, c, normal) > 0 && !HoldsAnother(corners, left, a, b, c, normal))
                return i;
        }
        // Polygons without area, for example, have no ear. Cutting any corner keeps the loop
        // finite and the number of triangles right.
        return 1;
    }

    /// <summary>
    /// Corners are compared by position, so duplicates of a, b or c don't block an ear. Points on
    /// an edge do.
    /// </summary>
    private static bool HoldsAnother(
        ReadOnlySpan<Vector3> corners, ReadOnlySpan<int> left, Vector3 a, Vector3 b, Vector3 c, Vector3 normal)
    {
        foreach (var index in left)
        {
            var p = corners[index];
            if (p != a && p != b && p != c && Side(a, b, p, normal) >= 0 && Side(b, c, p, normal) >= 0
                && Side(c, a, p, normal) >= 0)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Positive if p lies on the polygon's inner side of the line from a to b, 0 if on it.
    /// </summary>
    private static float Side(Vector3 a, Vector3 b, Vector3 p, Vector3 normal) =>
        Vector3.Dot(Vector3.Cross(b - a, p - a), normal);

    private static void Write(int a, int b, int c, Span<int> order, ref int written)
    {
        order[written++] = a;
        order[written++] = b;
        order[written++] = c;
    }
}
