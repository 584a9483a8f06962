/*
 * Builds rocks, bushes and trees from two shapes: a dented ball and a jagged cone. Both pass their
 * corners to Facet, so the current colour and placement apply. Dents, rims and facet shades draw
 * on the builder's one random source, so adding or reordering a shape alters those that follow.
 * The trees take the colour that is set as their green, switch to brown for the trunk, and restore
 * colour and paint flag before they return.
 */
namespace Ironvale.Engine.Graphics;

public sealed partial class MeshBuilder
{
    /// <summary>A ball of 20 facets, or 80 if fine, with random dents of up to the given share of its radius.</summary>
    public MeshBuilder Ball(Vector3 centre, float radius, float dents = 0, bool isFine = true, float squash = 1)
    {
        // Neighbouring facets share corners, and each corner must get one random dent only.
        // Without this lookup they would be dented apart and leave cracks.
        var known = new Dictionary<Vector3, Vector3>();
        foreach (var (a, b, c) in BallFacets)
        {
            if (!isFine)
            {
                Facet(Place(a), Place(b), Place(c));
                continue;
            }
            // The midpoints of the edges are pushed out to the unit sphere. Each facet becomes
            // four with the same winding, so 20 become 80.
            var ab = Vector3.Normalize(a + b);
            var bc = Vector3.Normalize(b + c);
            var ca = Vector3.Normalize(c + a);
            Facet(Place(a), Place(ab), Place(ca));
            Facet(Place(ab), Place(b), Place(bc));
            Facet(Place(ca), Place(bc), Place(c));
            Facet(Place(ab), Place(bc), Place(ca));
        }
        return this;

        Vector3 Place(Vector3 direction)
        {
            // Rounding lets directions that differ only by float error share a key. Distinct
            // corners are over 0.5 apart, so they can't merge.
            var key = new Vector3(MathF.Round(direction.X, 3), MathF.Round(direction.Y, 3), MathF.Round(direction.Z, 3));
            if (!known.TryGetValue(key, out var placed))
            {
                // Dents only go inwards, so the radius is an upper limit. With radius 1 and dents
                // 0.35 a corner lies 0.65 to 1 from the centre, before squash scales its height.
                placed = centre + direction * new Vector3(1, squash, 1) * (radius * (1 - random.Between(0, dents)));
                known.Add(key, placed);
            }
            return placed;
        }
    }

    /// <summary>A boulder, partly sunk into the ground.</summary>
    public MeshBuilder Rock(Vector3 at, float radius) =>
        Ball(at + new Vector3(0, radius * 0.15f, 0), radius, 0.35f, false, 0.75f);

    /// <summary>
    /// A fir with a trunk and three or four layers of branches. Its green is the colour that was set before.
    /// </summary>
    public MeshBuilder Conifer(Vector3 at, float height)
    {
        // Plain overwrites both values, so they are saved before the trunk is drawn.
        var green = colour;
        var painted = isPainted;
        Plain(0x6B4A32)
            .Cylinder(at - new Vector3(0, 0.2f, 0), at + new Vector3(0, height * 0.3f, 0), height * 0.05f, height * 0.04f, 6);
        var skirts = height > 2.4f ? 4 : 3;
        for (var i = 0; i < skirts; i++)
        {
            // The share stays below 1, so the top layer keeps some width. For a height of 4 the
            // four radii are 1.24, 1.04, 0.84 and 0.64. The feet are at 0.56, 1.18, 1.8 and 2.42,
            // each below the tip of the layer beneath, so no gap shows the trunk.
            var share = (float)i / skirts;
            In(Color.Lerp(green, Color.White, 0.07f * i), painted);
            var radius = height * (0.31f - 0.2f * share);
            Skirt(at + new Vector3(0, height * (0.14f + 0.62f * share), 0), radius, height * (0.42f - 0.08f * share));
        }
        return In(green, painted);
    }

    /// <summary>A tree with a round crown. Its green is the colour that was set before.</summary>
    public MeshBuilder Broadleaf(Vector3 at, float height)
    {
        var green = colour;
        var painted = isPainted;
        Plain(0x7A5638)
            .Cylinder(at - new Vector3(0, 0.2f, 0), at + new Vector3(0, height * 0.5f, 0), height * 0.06f, height * 0.04f, 6);
        // The main ball reaches down to about 0.4 of the height, which hides the trunk's upper end
        // at 0.5.
        var radius = height * 0.32f;
        In(Color.Lerp(green, Color.Black, 0.08f), painted)
            .Ball(at + new Vector3(radius * 0.45f, height * 0.5f, -radius * 0.2f), radius * 0.7f, 0.18f, true, 0.85f);
        In(green, painted).Ball(at + new Vector3(-radius * 0.1f, height * 0.66f, radius * 0.1f), radius, 0.18f, true, 0.9f);
        return In(green, painted);
    }

    /// <summary>A low round bush.</summary>
    public MeshBuilder Bush(Vector3 at, float radius) => Ball(at + new Vector3(0, radius * 0.3f, 0), radius, 0.25f, true, 0.7f);

    // A layer of a fir's branches: a cone with a jagged rim and an underside.
    private void Skirt(Vector3 foot, float radius, float height)
    {
        const int points = 7;
        var top = foot + new Vector3(0, height, 0);
        var turn = random.Between(0, MathF.Tau);
        Span<Vector3> rim = stackalloc Vector3[points * 2];
        for (var i = 0; i < rim.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(turn + i * MathF.Tau / rim.Length);
            // Even corners are tips, which reach out at random and hang down; odd ones are
            // notches, drawn in and raised. The count of corners must stay even, or two tips would
            // meet where the rim closes.
            var reach = radius * (i % 2 == 0 ? random.Between(0.95f, 1.1f) : 0.78f);
            rim[i] = foot + new Vector3(cosine * reach, i % 2 == 0 ? -height * 0.06f : height * 0.08f, sine * reach);
        }
        var under = foot + new Vector3(0, height * 0.12f, 0);
        for (var i = 0; i < rim.Length; i++)
        {
            var next = (i + 1) % rim.Length;
            // The two facets run round the rim in opposite directions, so that one faces outwards
            // and the other down.
            Facet(rim[i], top, rim[next]);
            Facet(rim[next], under, rim[i]);
        }
    }

    private static readonly (Vector3 A, Vector3 B, Vector3 C)[] BallFacets = MakeBall();

    private static (Vector3, Vector3, Vector3)[] MakeBall()
    {
        var golden = (1 + MathF.Sqrt(5)) / 2;
        Vector3[] corners =
        [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0),
            new(0, -1, golden), new(0, 1, golden), new(0, -1, -golden), new(0, 1, -golden),
            new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1),
        ];
        int[] order =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        var facets = new (Vector3, Vector3, Vector3)[20];
        for (var i = 0; i < facets.Length; i++)
        {
            var a = Vector3.Normalize(corners[order[i * 3]]);
            var b = Vector3.Normalize(corners[order[i * 3 + 1]]);
            var c = Vector3.Normalize(corners[order[i * 3 + 2]]);
            // The cross product must point away from the centre, as Facet expects. A facet listed
            // the other way round is flipped here, so the winding in the table doesn't matter.
            facets[i] = Vector3.Dot(Vector3.Cross(b - a, c - a), a) > 0 ? (a, b, c) : (a, c, b);
        }
        return facets;
    }
}
