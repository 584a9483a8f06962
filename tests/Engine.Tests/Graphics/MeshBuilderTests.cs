/*
 * Builds shapes and measures the finished triangles: volume, edges, side areas, extents, colours
 * and texture coordinates. The meshes list three positions for each triangle, so the loops go in
 * threes and corners of neighbours are matched by their rounded place. No scene or game loop is
 * involved.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class MeshBuilderTests
{
    /// <summary>Each shape with the volume that it has without bevels.</summary>
    public static TheoryData<string, Func<MeshBuilder, MeshBuilder>, float> Shapes => new()
    {
        { "box", b => b.Box(new(1, 2, 3), new(2, 1, 4), 0), 8 },
        { "bevelled box", b => b.Box(new(1, 2, 3), new(2, 1, 4), 0.05f), 8 },
        { "tapered block", b => b.Block(default, new(2, 2), new(1, 1), 3, 0.02f, new(0.5f, 0)), 7 },
        { "tapered box", b => b.Box(default, new(2, 3, 2), 0, taper: 0.5f), 7 },
        { "ramp", b => b.Extrude(default, 2, 0.02f, new(-2, -0.5f), new(-2, 0.5f), new(2, -0.5f)), 4 },
        {
            "hull with a dent, clockwise",
            b => b.Extrude(default, 2, 0.02f, new(0, 0), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 0)), 6
        },
        {
            "hull with a dent, anticlockwise",
            b => b.Extrude(default, 2, 0.02f, new(2, 0), new(2, 1), new(1, 1), new(1, 2), new(0, 2), new(0, 0)), 6
        },
        {
            "pillar drawn up",
            b => b.Loft(0.02f, [default, Vector3.UnitX, new(1, 0, 1), Vector3.UnitZ],
            [
                new(0, 2, 0), new(1, 2, 0), new(1, 2, 1), new(0, 2, 1),
            ]),
            2
        },
        {
            "pillar drawn down",
            b => b.Loft(0.02f, [new(0, 2, 0), new(1, 2, 0), new(1, 2, 1), new(0, 2, 1)],
            [
                default,
                Vector3.UnitX,
                new(1, 0, 1),
                Vector3.UnitZ,
            ]),
            2
        },
        { "cylinder", b => b.Cylinder(new(0, 0, 1), new(0, 3, 1), 1, sides: 64, bevel: 0.01f), 3 * MathF.PI },
        { "cone", b => b.Cylinder(new(0, 0, 1), new(3, 0, 1), 1, 0, sides: 64), MathF.PI },
        { "ball", b => b.Ball(new(0, 1, 0), 1), 3.66f },
        { "conifer's skirts", b => b.Conifer(default, 2), 0.44f },
        { "mirrored and moved", b => b.At(new(3, 0, 1), 30).BothSides(m => m.Box(new(2, 0, 0), new(1, 1, 1))), 2 },
    };

    /// <summary>
    /// Expected volumes come from geometry. The tapered block has a base of 4, a top of 1 and a
    /// height of 3, so 3 / 3 × (4 + 1 + √4) = 7.
    /// </summary>
    [Theory, MemberData(nameof(Shapes))]
    public void Shapes_are_closed_and_face_outwards(string shape, Func<MeshBuilder, MeshBuilder> build, float volume)
    {
        var mesh = build(new MeshBuilder()).Build(shape);

        var edges = new Dictionary<(Vector3, Vector3), int>();
        var measured = 0f;
        for (var i = 0; i < mesh.Positions.Length; i += 3)
        {
            var a = mesh.Positions[i];
            var b = mesh.Positions[i + 1];
            var c = mesh.Positions[i + 2];
            // The signed volume of the tetrahedron between the triangle and the origin. Over a
            // closed surface the sum is the enclosed volume wherever the origin lies, and it turns
            // negative if the faces look inwards.
            measured += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            // The stored normal must point to the same side as the order of the corners, or the
            // lighting would contradict the visible side.
            Assert.True(Vector3.Dot(mesh.Normals[i], Vector3.Cross(b - a, c - a)) > 0);
            foreach (var (from, to) in ((Vector3, Vector3)[])[(a, b), (b, c), (c, a)])
                edges[(Rounded(from), Rounded(to))] = edges.GetValueOrDefault((Rounded(from), Rounded(to))) + 1;
        }
        // Bevels cut a little off, and flat sides only approximate a circle, hence the 5 %.
        Assert.Equal(volume, measured, volume * 0.05f);
        // In a closed surface, each edge is run through as often in one direction as in the other.
        // A hole or a flipped triangle leaves an edge without its counterpart.
        Assert.All(edges, edge => Assert.Equal(edge.Value, edges.GetValueOrDefault((edge.Key.Item2, edge.Key.Item1))));
    }

    [Fact]
    public void A_deep_notch_stays_open()
    {
        var mesh = new MeshBuilder()
            .Extrude(default, 2, 0, new(0, 3), new(3, 3), new(3, 0), new(1.5f, 2.9f), new(0, 0)).Build("notched plate");
        var sides = 0f;
        for (var i = 0; i < mesh.Positions.Length; i += 3)
        {
            var corner = mesh.Positions[i];
            // Only the x part counts, so the faces around the rim, which run along x, add nothing.
            // Taking it without its sign lets both sides add up.
            sides += MathF.Abs(Vector3.Cross(mesh.Positions[i + 1] - corner, mesh.Positions[i + 2] - corner).X) / 2;
        }
        // The square of 9 loses a triangle 3 wide and 2.9 high, which leaves 4.65 on each side. A
        // filled notch or overlapping triangles would give more.
        Assert.Equal(2 * (9 - 3 * 2.9f / 2), sides, 0.01f);
    }

    [Fact]
    public void Both_sides_are_those_of_the_placed_model_and_a_muted_part_still_takes_paint()
    {
        var wheels = new MeshBuilder().Painted().At(new(3, 0, 0)).BothSides(m => m.Box(new(2, 0, 0), Vector3.One, 0))
            .Build("wheels");
        // The mirror is the model's own middle, which lies at x = 3. The box at 2 reaches 5.5 on
        // one side and 0.5 on the other. A mirror at the world's origin would give -5.5.
        Assert.Equal((0.5f, 5.5f), (wheels.Positions.Min(static at => at.X), wheels.Positions.Max(static at => at.X)));
        var gun = new MeshBuilder().BothSides(static m => m.Box(default, Vector3.One, 0))
            .Box(new(5, 0, 0), Vector3.One, 0).At(default, turn: 90).Box(new(0, 0, 9), Vector3.One, 0).Build("gun");
        // The box at x = 5 comes after BothSides and must not be mirrored, or the minimum would be
        // -5.5. The turn by 90° brings the last box from z = 9 to x = 9.
        Assert.Equal((-0.5f, 9.5f), (gun.Positions.Min(static at => at.X), gun.Positions.Max(static at => at.X)));
        var wreck = new MeshBuilder().Plain(0x101010).Add(wheels, muted: 0.5f).Build("wreck");
        Assert.Equal(wheels.Colours.Select(static colour => colour.A), wreck.Colours.Select(static colour => colour.A));
    }

    [Fact]
    public void A_sheet_shows_its_part_of_the_texture_upright_to_a_viewer_in_front_of_it()
    {
        // The viewer looks along z and has x on the right.
        var mesh = new MeshBuilder().Box(default, Vector3.One).At(new Vector3(5, 0, 0))
            .Sheet(default, Vector3.UnitX, Vector3.UnitY, new Rect(0.5f, 0, 0.5f, 0.5f)).Build("sign");
        // The upper right corner: the middle at x = 5 plus one unit along both axes of the sheet.
        // The box ends at 0.5 and can't match.
        var corner = Array.IndexOf(mesh.Positions, new Vector3(6, 1, 0));
        // The region covers 0.5 to 1 across and 0 to 0.5 down, and v grows downwards, so its upper
        // right corner is (1, 0).
        Assert.True(Vector2.Distance(new Vector2(1, 0), mesh.TextureCoordinates![corner]) < 0.001f);
        Assert.True(mesh.Normals[corner].Z < -0.99f);
        // The box has no picture but still needs coordinates, because the two arrays share their
        // index.
        Assert.Equal(mesh.Positions.Length, mesh.TextureCoordinates.Length);
    }

    /// <summary>
    /// Corners computed in different ways can differ in the last digits. As keys they must be
    /// equal, so thousandths are enough.
    /// </summary>
    private static Vector3 Rounded(Vector3 point) =>
        new(MathF.Round(point.X, 3), MathF.Round(point.Y, 3), MathF.Round(point.Z, 3));
}
