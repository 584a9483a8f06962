namespace Ironvale.Engine.Graphics;

/// <summary>Cuts flat polygons along a line.</summary>
internal static class Cutting
{
    // Enough to find a place on an edge of a few metres to less than a millimetre.
    private const int Halvings = 13;

    /// <summary>Whether any of the functions changes its sign on a triangle.</summary>
    public static bool IsCrossed(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Func<Vector3, float>> borders)
    {
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        ReadOnlySpan<Vector3> others = [b, c, (a + b) / 2, (b + c) / 2, (c + a) / 2, (a + b + c) / 3];
        Span<bool> areInside = stackalloc bool[borders.Length];
        for (var i = 0; i < borders.Length; i++)
            areInside[i] = borders[i](a) < 0;
        foreach (var place in others)
        {
            for (var i = 0; i < borders.Length; i++)
            {
                if (borders[i](place) < 0 != areInside[i])
                    return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Cuts a convex polygon where a function changes its sign, and returns the parts in which it is negative and positive, or
    /// null if the polygon lies on one side.
    /// </summary>
    public static (Vector3[] Inside, Vector3[] Outside)? Split(ReadOnlySpan<Vector3> corners, Func<Vector3, float> border)
    {
        Span<bool> areInside = stackalloc bool[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            areInside[i] = border(corners[i]) < 0;
        if (!areInside.Contains(true) || !areInside.Contains(false))
            return null;
        var inside = new List<Vector3>();
        var outside = new List<Vector3>();
        for (var i = 0; i < corners.Length; i++)
        {
            var next = (i + 1) % corners.Length;
            (areInside[i] ? inside : outside).Add(corners[i]);
            if (areInside[i] == areInside[next])
                continue;
            var crossing = areInside[i] ? FindCrossing(corners[i], corners[next], border) : FindCrossing(corners[next], corners[i], border);
            inside.Add(crossing);
            outside.Add(crossing);
        }
        return ([.. inside], [.. outside]);
    }

    // Always searches from the inside to the outside, so that two polygons with a common edge are cut at exactly the same point
    // and no gap opens between them.
    private static Vector3 FindCrossing(Vector3 inside, Vector3 outside, Func<Vector3, float> border)
    {
        for (var i = 0; i < Halvings; i++)
        {
            var middle = (inside + outside) / 2;
            if (border(middle) < 0)
                inside = middle;
            else
                outside = middle;
        }
        return (inside + outside) / 2;
    }
}
