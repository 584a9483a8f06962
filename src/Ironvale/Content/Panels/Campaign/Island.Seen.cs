namespace Ironvale.Content.Panels.Campaign;

/// <summary>Calculates where the pieces of the campaign's island, one for each level, are in its picture.</summary>
internal static partial class Island
{
    /// <summary>Returns the place of a point in the picture: metres to the right and upwards from its middle.</summary>
    public static Vector2 Project(Vector3 at)
    {
        var (sine, cosine) = MathF.SinCos(Pitch * Rotations.ToRadians);
        return new Vector2(at.X, at.Z * sine + at.Y * cosine);
    }

    /// <summary>Returns the part of the picture that the ground of a piece fills.</summary>
    public static (Vector2 Min, Vector2 Max) SeenGround(int piece) => Bound(piece, Height, Height);

    /// <summary>Returns the part of the picture for a piece with the wall below its ground and with its landmarks.</summary>
    public static (Vector2 Min, Vector2 Max) SeenWhole(int piece) => Bound(piece, Bottom, Top);

    /// <summary>
    /// Returns the triangles that a piece and its landmarks cover in the picture, with three corners for each. The gaps between
    /// the struts of a mast belong to the mast.
    /// </summary>
    public static Vector2[] SeenTriangles(int piece) =>
    [
        .. Build(piece, Locked, isLocked: true).Positions.Select(Project),
        .. IslandThings.Corners(piece, At(Places[piece], Height)).SelectMany(thing => Span(Array.ConvertAll(thing, Project))),
    ];

    public static Vector2 SeenMiddle(int piece) => Project(At(Places[piece], Height));

    public static Vector2 SeenStars(int piece) => Project(At(Places[piece] + IslandPieces.All[piece].Stars, Height));

    /// <summary>Returns triangles that fill the smallest shape without dents around the points.</summary>
    private static IEnumerable<Vector2> Span(Vector2[] points)
    {
        var sorted = points.Distinct().OrderBy(static at => at.X).ThenBy(static at => at.Y).ToList();
        Vector2[] edge = [.. Half(sorted), .. Half(Enumerable.Reverse(sorted))];
        for (var i = 1; i + 1 < edge.Length; i++)
        {
            yield return edge[0];
            yield return edge[i];
            yield return edge[i + 1];
        }

        // Returns one side of the shape, without its last point, with which the other side begins.
        static IEnumerable<Vector2> Half(IEnumerable<Vector2> points)
        {
            var side = new List<Vector2>();
            foreach (var at in points)
            {
                while (side.Count > 1 && Turn(side[^2], side[^1], at) <= 0)
                    side.RemoveAt(side.Count - 1);
                side.Add(at);
            }
            return side.SkipLast(1);
        }

        static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
    }

    private static (Vector2 Min, Vector2 Max) Bound(int piece, float bottom, float top) =>
    (
        Outlines[piece].Select(corner => Project(At(corner, bottom))).Aggregate(Vector2.Min),
        Outlines[piece].Select(corner => Project(At(corner, top))).Aggregate(Vector2.Max));
}
