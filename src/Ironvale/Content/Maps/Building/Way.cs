namespace Ironvale.Content.Maps.Building;

/// <summary>A smooth line through some points, each with its height: a road, a river or a wall.</summary>
public sealed class Way
{
    private const float Piece = 2;

    private readonly List<Vector3> points = [];
    private readonly Rect around;

    /// <param name="width">The width of the way, in metres.</param>
    /// <param name="through">The points from one end to the other.</param>
    public Way(float width, params ReadOnlySpan<Vector3> through)
    {
        Width = width;
        for (var i = 0; i + 1 < through.Length; i++)
        {
            var a = through[i];
            var b = through[i + 1];
            var before = i > 0 ? through[i - 1] : a * 2 - b;
            var after = i + 2 < through.Length ? through[i + 2] : b * 2 - a;
            var pieces = Math.Max(1, (int)(Vector3.Distance(a, b) / Piece));
            for (var step = 0; step < pieces; step++)
                points.Add(Between(before, a, b, after, (float)step / pieces));
        }
        points.Add(through[^1]);
        var min = points.Aggregate(Vector3.Min);
        var max = points.Aggregate(Vector3.Max);
        around = new Rect(min.X, min.Z, max.X - min.X, max.Z - min.Z);
    }

    public float Width { get; }

    /// <summary>The points of the line, close enough together to be joined by straight pieces.</summary>
    public IReadOnlyList<Vector3> Points => points;

    /// <summary>
    /// Returns the distance in metres from a place to the edge of the way, and the height of the way at the point that is nearest
    /// to the place. On the way the distance is negative.
    /// </summary>
    /// <param name="x">The place's x coordinate.</param>
    /// <param name="z">The place's z coordinate.</param>
    /// <param name="reach">The distance beyond which the result is infinity.</param>
    public (float Away, float Height) Nearest(float x, float z, float reach = 12)
    {
        reach += Width / 2;
        if (x < around.X - reach || x > around.MaxX + reach || z < around.Y - reach || z > around.MaxY + reach)
            return (float.PositiveInfinity, 0);
        var nearest = reach * reach;
        var height = 0f;
        var at = new Vector2(x, z);
        for (var i = 0; i + 1 < points.Count; i++)
        {
            var from = points[i];
            var along = points[i + 1] - points[i];
            var start = new Vector2(from.X, from.Z);
            var flat = new Vector2(along.X, along.Z);
            var share = Math.Clamp(Vector2.Dot(at - start, flat) / flat.LengthSquared(), 0, 1);
            var distance = Vector2.DistanceSquared(at, start + flat * share);
            if (distance < nearest)
            {
                nearest = distance;
                height = from.Y + along.Y * share;
            }
        }
        return (nearest < reach * reach ? MathF.Sqrt(nearest) - Width / 2 : float.PositiveInfinity, height);
    }

    /// <summary>
    /// Returns the place at a share of the length, from 0 to 1, and the direction there in degrees clockwise from north, the z
    /// axis.
    /// </summary>
    public (Vector3 At, float Heading) Along(float share)
    {
        var place = Math.Clamp(share, 0, 1) * (points.Count - 1);
        var piece = Math.Min((int)place, points.Count - 2);
        var along = points[piece + 1] - points[piece];
        return (points[piece] + along * (place - piece), MathF.Atan2(along.X, along.Z) * Rotations.ToDegrees);
    }

    // A curve through all points. At each point its direction is that from the previous point to the next one.
    private static Vector3 Between(Vector3 before, Vector3 a, Vector3 b, Vector3 after, float t)
    {
        var slope = b - before;
        var bend = 2 * before - 5 * a + 4 * b - after;
        var twist = 3 * a - before - 3 * b + after;
        return 0.5f * (2 * a + slope * t + bend * (t * t) + twist * (t * t * t));
    }
}
