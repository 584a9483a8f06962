namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Divides an area among points. Each point's cell has everything that is nearer to it than to any other point.
/// </summary>
internal static class Cells
{
    /// <summary>Returns the corners of a point's cell, in order.</summary>
    /// <param name="points">All points.</param>
    /// <param name="which">The index of the point.</param>
    /// <param name="reach">The approximate distance within which all corners lie.</param>
    /// <param name="gap">
    /// Returns the distance that the cell keeps from the border with a neighbour, given the neighbour's index.
    /// </param>
    public static Vector2[] OutlineOf(IReadOnlyList<Vector2> points, int which, float reach, Func<int, float>? gap = null)
    {
        var at = points[which];
        List<Vector2> corners =
        [
            at + new Vector2(-reach), at + new Vector2(-reach, reach), at + new Vector2(reach), at + new Vector2(reach, -reach),
        ];
        for (var other = 0; other < points.Count; other++)
        {
            var beyond = points[other] - at;
            if (other != which && beyond.Length() < reach * 2)
                CutOff(corners, (points[other] + at) / 2 - Vector2.Normalize(beyond) * (gap?.Invoke(other) ?? 0), beyond);
        }
        return [.. corners];
    }

    /// <summary>Cuts off the part of a shape that lies beyond a line.</summary>
    /// <param name="corners">The corners of the shape, in order.</param>
    /// <param name="through">A point on the line.</param>
    /// <param name="beyond">The direction, at right angles to the line, in which everything is cut off.</param>
    public static void CutOff(List<Vector2> corners, Vector2 through, Vector2 beyond)
    {
        for (var i = corners.Count - 1; i >= 0; i--)
        {
            var here = corners[i];
            var next = corners[(i + 1) % corners.Count];
            var from = Vector2.Dot(here - through, beyond);
            var to = Vector2.Dot(next - through, beyond);
            if (from > 0 != to > 0)
                corners.Insert(i + 1, Vector2.Lerp(here, next, from / (from - to)));
        }
        corners.RemoveAll(corner => Vector2.Dot(corner - through, beyond) > 0.001f);
    }
}
