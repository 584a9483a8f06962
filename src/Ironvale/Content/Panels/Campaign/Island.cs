using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The model of the island on which players choose a level of the campaign, cut into one piece for each level. This class also
/// calculates where each piece is in the picture, so that players can click on it.
/// </summary>
internal static partial class Island
{
    /// <summary>The angle in degrees at which the camera looks down on the island.</summary>
    public const float Pitch = 50;

    /// <summary>The height of the ground.</summary>
    public const float Height = 0.9f;

    private const float Rim = 0.19f;
    private const float RimHeight = 0.14f;

    /// <summary>The height of the lowest point of a piece, which is below the water.</summary>
    private const float Bottom = -0.3f;

    /// <summary>The height of the top of the tallest landmark.</summary>
    private const float Top = 6;

    // The heights at which the coloured layers of a piece's side walls begin and end, from the top down.
    private static readonly float[] Strata = [Height - RimHeight, 0.52f, 0.2f, Bottom];

    /// <summary>The middle of each piece, in the order of the levels.</summary>
    public static readonly Vector2[] Places = [.. IslandPieces.All.Select(static piece => piece.Place)];

    /// <summary>The pieces that the player sees above each other, from the back to the front, in four strips of the island.</summary>
    public static readonly int[][] Columns =
    [
        .. Enumerable.Range(0, Places.Length)
            .GroupBy(static piece => (int)MathF.Floor(Places[piece].X / (IslandPieces.Half.X / 2)))
            .Select(static column => column.OrderByDescending(static piece => Places[piece].Y).ToArray()),
    ];

    private static readonly Color FrameLine = Color.FromRgb(0xFFF6DC);
    private static readonly Color Locked = Color.FromRgb(0x5A678C);

    private static readonly Vector2[][] Outlines = [.. Enumerable.Range(0, Places.Length).Select(Cut)];

    /// <summary>Builds a piece with its landmarks.</summary>
    /// <param name="piece">The index of the piece.</param>
    /// <param name="rim">The colour of the piece's edge, which shows the state of the level.</param>
    /// <param name="isLocked">Whether the level is locked, which makes the piece grey.</param>
    public static Mesh Build(int piece, Color rim, bool isLocked)
    {
        var land = IslandPieces.All[piece].Land;
        var b = new MeshBuilder().Vary(0.03f);
        var outline = Outlines[piece];
        var inner = Widened(piece, -Rim);
        var ground = Color.FromRgb(isLocked ? land.LockedGround : land.Ground);
        var middle = new Vector3(Places[piece].X, Height, Places[piece].Y);
        AddGround(b, inner, middle, ground, 0.08f);
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            for (var layer = 0; layer < land.Walls.Length; layer++)
            {
                var wall = Color.FromRgb(land.Walls[layer]);
                b.In(isLocked ? Color.Lerp(wall, Locked, 0.85f) : wall, false).Facet(
                    At(outline[i], Strata[layer]), At(outline[i], Strata[layer + 1]),
                    At(outline[next], Strata[layer + 1]), At(outline[next], Strata[layer]));
            }
        }
        AddRim(b, rim, inner, outline, Height);
        b.In(Locked, false);
        IslandThings.Put(b, piece, middle, isLocked ? land.Muted : 0);
        return b.Build($"territory {piece + 1}");
    }

    /// <summary>Builds the lights on a piece, or returns null if it has none.</summary>
    public static Mesh? BuildLights(int piece) => IslandThings.Lights(piece, At(Places[piece], Height));

    /// <summary>
    /// Builds a frame that covers the piece's own edge and is a little wider. A bright line on its inside separates it from
    /// ground of a similar colour, such as sand.
    /// </summary>
    public static Mesh BuildFrame(int piece, Color colour)
    {
        const float more = 0.1f;
        const float line = 0.13f;
        var b = new MeshBuilder().Vary(0.03f);
        var inside = Widened(piece, -Rim);
        AddRim(b, FrameLine, Widened(piece, -Rim - line), inside, Height + more / 2);
        AddRim(b, colour, inside, Widened(piece, more), Height + more / 2);
        return b.Build("frame");
    }

    /// <summary>Builds the planks from a piece to the next one.</summary>
    public static Mesh BuildBridge(int piece)
    {
        const int planks = 8;
        const float length = 1.4f;
        var way = Vector2.Normalize(Places[piece + 1] - Places[piece]);
        var middle = (Places[piece] + Places[piece + 1]) / 2;
        var heading = MathF.Atan2(way.X, way.Y) / Rotations.ToRadians;
        var b = new MeshBuilder().Vary(0.08f);
        for (var i = 0; i < planks; i++)
        {
            var share = (i + 0.5f) / planks;
            b.At(At(middle + way * (length * (share - 0.5f)), Height + 0.05f), heading)
                .Plain(0xC99A62)
                .Box(default, new(0.66f, 0.08f, length / planks * 0.8f), 0.01f);
        }
        return b.Build("planks");
    }

    /// <summary>Returns the place of the player's vehicle on a piece.</summary>
    public static Vector3 Parking(int piece) => At(Places[piece] + new Vector2(0.1f, -0.8f), Height);

    /// <summary>
    /// Builds the shallow water around the island, which is lightest at the shore, and that around the boat beside the island.
    /// </summary>
    public static Mesh BuildSea()
    {
        var b = new MeshBuilder().Vary(0.02f);
        foreach (var (grow, colour, height) in (ReadOnlySpan<(float, int, float)>)
        [
            (1.3f, 0x2C5674, -0.34f), (0.95f, 0x33678A, -0.32f), (0.6f, 0x4384A4, -0.28f), (0.2f, 0xC4E6EE, -0.24f),
        ])
        {
            foreach (var (piece, outline) in Outlines.Index())
            {
                var middle = Places[piece];
                var wide = Array.ConvertAll(outline, corner =>
                {
                    var wave = 1 + 0.22f * MathF.Sin(corner.X * 2.1f + grow * 2) * MathF.Sin(corner.Y * 1.9f);
                    return corner + Vector2.Normalize(corner - middle) * grow * wave;
                });
                for (var i = 0; i < wide.Length; i++)
                    b.Plain(colour).Facet(At(middle, height), At(wide[i], height), At(wide[(i + 1) % wide.Length], height));
            }
        }
        IslandBoat.AddWater(b);
        return b.Build("shallows");
    }

    /// <summary>Returns a piece's outline, moved outwards by the given number of metres.</summary>
    private static Vector2[] Widened(int piece, float by)
    {
        var line = Outlines[piece];
        return [.. line.Select((corner, i) =>
        {
            var along = line[(i + 1) % line.Length] - line[(i + line.Length - 1) % line.Length];
            return corner + by * Vector2.Normalize(new Vector2(-along.Y, along.X));
        })];
    }

    /// <summary>Adds the ground in facets, whose brightness differs a little.</summary>
    private static void AddGround(MeshBuilder b, Vector2[] edge, Vector3 middle, Color colour, float contrast)
    {
        const int wide = 4; // points of the edge for each outer facet
        var random = new RandomSource(edge.Length);
        var corners = (edge.Length + wide - 1) / wide;
        var outer = Ring(0.72f, 0.1f, 0.5f);
        var inner = Ring(0.36f, 0.08f, 0);
        b.Vary(0);
        for (var i = 0; i < corners; i++)
        {
            var next = (i + 1) % corners;
            Facet([.. Enumerable.Range(i * wide, Math.Min(wide, edge.Length - i * wide) + 1).Select(OnEdge), outer[i]]);
            Facet(outer[i], OnEdge(next * wide), outer[next]);
            Facet(inner[i], outer[i], inner[next]);
            Facet(inner[next], outer[i], outer[next]);
            Facet(middle, inner[i], inner[next]);
        }
        b.Vary(0.03f);

        void Facet(params Vector3[] at) =>
            b.In(Color.Lerp(colour, random.Fraction() < 0.5f ? Color.White : Color.Black, contrast * random.Fraction()), false)
                .Facet(at);

        Vector3 OnEdge(int i) => At(edge[i % edge.Length], middle.Y);

        // Returns one point for each outer facet, between the middle and the edge, and shifted along the edge by a share of the
        // facet's width.
        Vector3[] Ring(float reach, float unrest, float along) =>
        [
            .. Enumerable.Range(0, corners).Select(i => Vector3.Lerp(
                middle, OnEdge(i * wide + (int)(along * wide)), reach + random.Between(-unrest, unrest))),
        ];
    }

    private static void AddRim(MeshBuilder b, Color colour, Vector2[] inner, Vector2[] outer, float top)
    {
        b.In(colour, false);
        for (var i = 0; i < outer.Length; i++)
        {
            var next = (i + 1) % outer.Length;
            var edge = top - RimHeight;
            b.Facet(At(inner[i], top), At(outer[i], top), At(outer[next], top), At(inner[next], top));
            b.Facet(At(outer[i], top), At(outer[i], edge), At(outer[next], edge), At(outer[next], top));
        }
    }

    private static Vector3 At(Vector2 place, float height) => new(place.X, height, place.Y);

    private static Vector2[] Cut(int piece)
    {
        var land = IslandPieces.All[piece].Land;
        var corners = Cells.OutlineOf(
            Places, piece, reach: 9, other => IslandPieces.All[other].Land == land ? 0.1f : 0.3f).ToList();
        // The coast of the island is round.
        const int sides = 26;
        for (var i = 0; i < sides; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / sides);
            var reach = 1 + 0.05f * MathF.Sin(i * 1.7f);
            Cells.CutOff(
                corners, new Vector2(sine, cosine) * IslandPieces.Half * reach,
                Vector2.Normalize(new Vector2(sine / IslandPieces.Half.X, cosine / IslandPieces.Half.Y)));
        }
        return Smooth(Array.ConvertAll(Ledge.Round(Soften(corners)), Bend));
    }

    /// <summary>
    /// Moves a point of an outline. The same waves bend all outlines, so neighbouring pieces still fit together.
    /// </summary>
    private static Vector2 Bend(Vector2 at) => at
        + 0.4f * new Vector2(MathF.Sin(at.Y * 1.35f + 1), MathF.Sin(at.X * 1.25f + 0.6f))
        + 0.07f * new Vector2(MathF.Sin(at.Y * 3.1f), MathF.Sin(at.X * 3.3f + 2));

    /// <summary>Returns the outline with evenly spaced points and without sharp corners.</summary>
    private static Vector2[] Smooth(Vector2[] outline)
    {
        const int points = 72;
        const int rounds = 8;
        var lengths = outline.Select((at, i) => Vector2.Distance(at, outline[(i + 1) % outline.Length])).ToArray();
        var spacing = lengths.Sum() / points;
        var line = new Vector2[points];
        var (side, before) = (0, 0f);
        for (var i = 0; i < points; i++)
        {
            while (side + 1 < outline.Length && before + lengths[side] < i * spacing)
                before += lengths[side++];
            line[i] = Vector2.Lerp(
                outline[side], outline[(side + 1) % outline.Length], (i * spacing - before) / lengths[side]);
        }
        for (var round = 0; round < rounds; round++)
            line = [.. line.Select((at, i) => at / 2 + (line[(i + 1) % points] + line[(i + points - 1) % points]) / 4)];
        return line;
    }

    /// <summary>Cuts off the corners, and joins points that are close together.</summary>
    private static Vector2[] Soften(List<Vector2> corners)
    {
        var soft = new List<Vector2>();
        for (var i = 0; i < corners.Count; i++)
        {
            var here = corners[i];
            var next = corners[(i + 1) % corners.Count];
            foreach (var share in (float[])[0.25f, 0.75f])
            {
                var at = Vector2.Lerp(here, next, share);
                if (soft.Count == 0 || (Vector2.Distance(soft[^1], at) > 0.5f && Vector2.Distance(soft[0], at) > 0.5f))
                    soft.Add(at);
            }
        }
        return [.. soft];
    }
}
