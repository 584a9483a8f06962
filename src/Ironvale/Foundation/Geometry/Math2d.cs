namespace Ironvale.Foundation;

/// <summary>Points, segments and polygons in a plane.</summary>
public static class Math2d
{
    /// <summary>Wraps an index around a list of the given size, which is at least 1.</summary>
    public static int ClampListIndex(int index, int size) => (index % size + size) % size;

    /// <summary>Whether the point lies inside the triangle. Its edges don't count as inside.</summary>
    public static bool IsPointInTriangle(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p)
    {
        var area = (p2.Y - p3.Y) * (p1.X - p3.X) + (p3.X - p2.X) * (p1.Y - p3.Y);
        var a = ((p2.Y - p3.Y) * (p.X - p3.X) + (p3.X - p2.X) * (p.Y - p3.Y)) / area;
        var b = ((p3.Y - p1.Y) * (p.X - p3.X) + (p1.X - p3.X) * (p.Y - p3.Y)) / area;
        var c = 1 - a - b;
        return a is > 0 and < 1 && b is > 0 and < 1 && c is > 0 and < 1;
    }

    /// <summary>Whether two line segments cross. Parallel ones never do.</summary>
    public static bool AreLinesIntersecting(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, bool includeEnds)
    {
        var across = (b2.Y - b1.Y) * (a2.X - a1.X) - (b2.X - b1.X) * (a2.Y - a1.Y);
        if (across == 0)
            return false;
        var onA = ((b2.X - b1.X) * (a1.Y - b1.Y) - (b2.Y - b1.Y) * (a1.X - b1.X)) / across;
        var onB = ((a2.X - a1.X) * (a1.Y - b1.Y) - (a2.Y - a1.Y) * (a1.X - b1.X)) / across;
        return includeEnds
            ? onA is >= 0 and <= 1 && onB is >= 0 and <= 1
            : onA is > 0 and < 1 && onB is > 0 and < 1;
    }

    /// <summary>Whether the point lies inside the polygon, whose corners are given in order, in either direction.</summary>
    public static bool IsPointInPolygon(IReadOnlyList<Vector2> corners, Vector2 p)
    {
        var far = corners[0];
        foreach (var corner in corners)
        {
            if (corner.X > far.X)
                far = corner;
        }
        far.X += 10;
        var crossed = 0;
        for (var k = 1; k <= corners.Count; k++)
        {
            if (AreLinesIntersecting(corners[k - 1], corners[k % corners.Count], p, far, includeEnds: true))
                crossed++;
        }
        return crossed % 2 == 1;
    }
}
