/*
 * Models the steelworks out of boxes, cylinders and other simple shapes, in static fields that are
 * filled once when the class is initialised and shared from then on. Each build method adds shapes
 * to a MeshBuilder, which keeps the last colour set with Plain until the next one. Glowing parts
 * go into a second builder, whose mesh is handed to the Prop as Glow. Neither mesh is cut out for
 * the other, so a glowing shape must stand a few centimetres proud of the dark one behind it, or
 * it is hidden.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>The buildings and machines of the steelworks. Its furnace is the brightest thing on the map.</summary>
internal static class SteelWorks
{
    private const int Brick = 0x8A4A3E;
    private const int Iron = 0x43435A;
    private const int Molten = 0xD9722A;
    private const int Hot = 0xE8A83C;
    private const int DarkGlass = 0x2C3350;
    private const int Yellow = 0xB9852F;

    public static readonly Prop Furnace = BuildFurnace();

    /// <summary>
    /// The glowing disc ends at 11.06, just above the rim that BuildChimney ends at 11.05. Its
    /// radius of 0.7 inside the rim's 0.95 leaves a dark ring around it.
    /// </summary>
    public static readonly Prop Chimney = new(
        [BuildChimney()], new Vector3(3.2f, 9, 3.2f),
        Glow: new MeshBuilder()
            .Vary(0)
            .Plain(Molten)
            .Cylinder(new(0, 11.02f, 0), new(0, 11.06f, 0), 0.7f, sides: 10)
            .Build("chimney's mouth"));

    /// <summary>A factory hall with a saw-tooth roof. Each tooth has glass on one side, a third of it lit.</summary>
    public static readonly Prop Hall = BuildHall();

    /// <summary>A crane with a beam along z, which reaches over the canal.</summary>
    public static readonly Mesh Crane = BuildCrane();

    /// <summary>The distance from the crane's middle to each of its feet, in metres.</summary>
    public const float CraneReach = 10;

    /// <summary>The size of one foot of the crane.</summary>
    public static readonly Vector3 CraneFoot = new(5.2f, 3, 1.2f);

    public static readonly Prop Coal = new(
        Prop.Variants(2, static (b, i) =>
        {
            // A heap of coal between three low walls.
            b.Plain(0x8A5248).Box(new(0, 0.6f, -1.75f), new(4.5f, 1.2f, 0.4f), 0.05f)
                .BothSides(static side => side.Box(new(2.05f, 0.45f, 0), new(0.4f, 0.9f, 3.6f), 0.05f));
            b.Plain(0x34344C).Ball(new(0, -0.1f, -0.1f), 1.95f, 0.2f, true, 0.78f);
            for (var lump = 0; lump < 7; lump++)
            {
                // The lumps wind down the heap in a spiral: each is turned 2.4 radians further,
                // lies 0.2 further out and 0.15 lower. Lump 0 is on top at 1.25, lump 6 is 1.2 out
                // at height 0.35. Adding i turns the whole spiral, so that the two variants
                // differ.
                var (sine, cosine) = MathF.SinCos(lump * 2.4f + i);
                b.Plain(lump % 3 == 0 ? 0x5A5A7C : 0x45455F)
                    .Rock(new(sine * 0.2f * lump, 1.25f - 0.15f * lump, cosine * 0.2f * lump + 0.1f), 0.34f);
            }
            return b;
        }),
        new Vector3(4, 1.8f, 4), IsRound: true);

    public static readonly Prop Pipes = new(
        Prop.Variants(2, static (b, i) =>
        {
            // Three pipes lie below and two in the gaps above. Neighbours are about 0.95 apart, so
            // pipes of radius 0.48 just touch. The pipes are solid: a dark, thinner cylinder that
            // sticks out 0.02 at both ends looks like the hole.
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)
            [
                (-0.95f, 0.5f), (0, 0.5f), (0.95f, 0.5f), (-0.48f, 1.32f), (0.48f, 1.32f),
            ])
                b.Plain(i == 0 ? 0x7C8CA8 : 0x8A8496).Cylinder(new(x, y, -1.9f), new(x, y, 1.9f), 0.48f, sides: 10, bevel: 0.03f)
                    .Plain(0x1E2032).Cylinder(new(x, y, -1.92f), new(x, y, 1.92f), 0.36f, sides: 10);
            return b;
        }),
        new Vector3(3, 1.8f, 3.8f));

    /// <summary>
    /// The stack's top is at 1.06 + 0.19 = 1.25, which is also the underside of the hot ingots
    /// (1.42 - 0.17). A change to the heights in Stack must be repeated here.
    /// </summary>
    public static readonly Prop Ingots = new(
        Prop.Variants(1, static (b, _) => Stack(b, 0x9A9AB4)), new Vector3(2.6f, 1.3f, 2),
        Glow: new MeshBuilder()
            .Vary(0)
            .Plain(Molten).Box(new(0, 1.42f, -0.62f), new(2.3f, 0.34f, 0.36f), 0.05f)
            .Plain(Hot).Box(new(0, 1.42f, 0), new(2.3f, 0.34f, 0.36f), 0.05f)
            .Plain(Molten).Box(new(0, 1.42f, 0.62f), new(2.3f, 0.34f, 0.36f), 0.05f)
            .Build("hot ingots"));

    public static readonly Mesh Barge = BuildBarge();

    /// <summary>
    /// Adds nine bars to the given builder and returns that same builder. Even layers lie along x
    /// and odd ones along z, so the layers cross. A step of 0.42 for bars 0.38 high leaves a thin
    /// gap between layers.
    /// </summary>
    private static MeshBuilder Stack(MeshBuilder b, int colour)
    {
        for (var layer = 0; layer < 3; layer++)
        {
            for (var i = 0; i < 3; i++)
                b.Plain(colour).Box(
                    layer % 2 == 0
                        ? new(0, 0.22f + layer * 0.42f, (i - 1) * 0.62f)
                        : new((i - 1) * 0.84f, 0.22f + layer * 0.42f, 0),
                    layer % 2 == 0 ? new(2.5f, 0.38f, 0.52f) : new(0.7f, 0.38f, 1.8f), 0.05f, 0.9f);
        }
        return b;
    }

    private static Prop BuildFurnace()
    {
        var b = new MeshBuilder().Vary(0.04f);
        var glow = new MeshBuilder().Vary(0.03f);
        b.Plain(0x5A3430).Box(new(0, 0.4f, 0), new(9.4f, 1, 9.4f), 0.08f);
        b.Plain(Brick).Block(new(0, 0.6f, 0), new(8.8f, 8.8f), new(7.6f, 7.6f), 3.6f, 0.1f);
        b.Plain(0x9C5A48).Block(new(0, 4.2f, 0), new(8, 8), new(5.4f, 5.4f), 1.1f, 0.08f);
        const int rings = 5;
        // Each ring is 0.78 high but the next starts 0.95 further up, and a narrower glowing band
        // fills the gap. For i = 0 the iron ends at 5.98, the band runs from 5.96 to 6.17 and the
        // next ring starts at 6.15, so no slit stays open.
        for (var i = 0; i < rings; i++)
        {
            var y = 5.2f + i * 0.95f;
            var radius = 2.75f - 0.2f * i;
            b.Plain(Iron).Cylinder(new(0, y, 0), new(0, y + 0.78f, 0), radius, radius - 0.08f, 12, 0.05f);
            glow.Plain(Molten).Cylinder(new(0, y + 0.76f, 0), new(0, y + 0.97f, 0), radius - 0.2f, sides: 12);
        }
        b.Plain(0x34344A)
            .Cylinder(new(0, 9.9f, 0), new(0, 11.3f, 0), 2.5f, 2.9f, 12, 0.08f)
            .Cylinder(new(0, 10.9f, 0), new(0, 11.35f, 0), 3.1f, sides: 12, bevel: 0.06f);
        glow.Plain(Hot).Cylinder(new(0, 11.3f, 0), new(0, 11.42f, 0), 2.25f, sides: 12);
        // The opening, from which slag runs down a chute along z.
        b.Plain(0xB9A8A0)
            .Box(new(0, 1.9f, 4.25f), new(3.2f, 3.2f, 0.5f), 0.06f)
            .Plain(0x2A2233)
            .Box(new(0, 1.7f, 4.36f), new(2.4f, 2.6f, 0.4f), 0.03f);
        // Frame, dark opening and glow get smaller and reach further forward, to z 4.5, 4.56 and
        // 4.6, so each is seen in front of the one before.
        glow.Plain(Hot).Box(new(0, 1.6f, 4.5f), new(1.9f, 2.1f, 0.2f), 0.02f);
        // The chute is turned about its own middle first and moved afterwards. The turn lowers the
        // end at larger z, from about 1.05 at the furnace to 0.35 above the pit. Home ends the
        // placement, so that later shapes are at the furnace's own coordinates again.
        b.Plain(Iron)
            .Placed(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateTranslation(0, 0.7f, 6.6f))
            .Box(default, new(1.3f, 0.3f, 4.4f), 0.04f)
            .Home();
        // The slag needs the same angle as the chute. Being 0.17 higher, it lies on the chute's
        // surface.
        glow.Placed(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateTranslation(0, 0.87f, 6.6f))
            .Plain(Hot)
            .Box(default, new(0.8f, 0.1f, 4.4f), 0.02f)
            .Home();
        // The slag gathers in a pit.
        b.Plain(0x4A4258).Cylinder(new(0, -0.1f, 9.9f), new(0, 0.22f, 9.9f), 2, sides: 12, bevel: 0.06f);
        glow.Plain(Hot).Cylinder(new(0, 0.16f, 9.9f), new(0, 0.25f, 9.9f), 1.55f, sides: 12);
        b.BothSides(side =>
        {
            // The frames are drawn with side, which puts them on both sides. The panes belong to
            // the other builder, glow, so both signs of x are written out.
            foreach (var z in (float[])[-2.2f, 0, 2.2f])
            {
                side.Plain(0xB9A8A0).Box(new(4.16f, 2.3f, z), new(0.2f, 1.7f, 1), 0.02f);
                glow.Plain(Hot)
                    .Box(new(4.24f, 2.3f, z), new(0.12f, 1.4f, 0.7f), 0.01f)
                    .Box(new(-4.24f, 2.3f, z), new(0.12f, 1.4f, 0.7f), 0.01f);
            }
        });
        // A pipe that carries gas away.
        b.Plain(0x5C5F78)
            .Cylinder(new(2.6f, 9.4f, -1), new(5.4f, 8.6f, -2), 0.42f, sides: 8)
            .Cylinder(new(5.4f, 8.8f, -2), new(5.6f, 0, -2.2f), 0.46f, sides: 8);
        // The size covers the foot of 9.4 by 9.4 metres. The chute and the pit extend beyond it,
        // to z 11.9.
        return new Prop([b.Build("furnace")], new Vector3(9.4f, 8, 9.4f), Glow: glow.Build("embers"));
    }

    private static Mesh BuildChimney()
    {
        var b = new MeshBuilder().Vary(0.05f);
        b.Plain(0x6E2F2C).Block(default, new(3.2f, 3.2f), new(2.4f, 2.4f), 1.8f, 0.08f);
        // Each section's upper radius is the next one's lower radius (1.06 for i = 0 and 1), so
        // the chimney narrows without steps. The test for the pale band at i = 4 comes first,
        // because 4 is even too.
        for (var i = 0; i < 6; i++)
            b.Plain(i == 4 ? 0xD9D0D0 : i % 2 == 0 ? 0x95463A : 0x8A4036)
                .Cylinder(new(0, 1.8f + i * 1.5f, 0), new(0, 3.3f + i * 1.5f, 0), 1.12f - i * 0.06f, 1.06f - i * 0.06f, 10);
        return b.Plain(0x2E2A3C).Cylinder(new(0, 10.6f, 0), new(0, 11.05f, 0), 0.95f, sides: 10, bevel: 0.04f).Build("chimney");
    }

    private static Prop BuildHall()
    {
        var b = new MeshBuilder().Vary(0.04f);
        var glow = new MeshBuilder().Vary(0.05f);
        b.Plain(0x6E2F2C).Box(new(0, 1.9f, 0), new(10.5f, 3.8f, 8), 0.06f);
        for (var i = 0; i < 3; i++)
        {
            var x = -3.5f + i * 3.5f;
            // Extrude takes the outline along z and y, so a quarter turn lays the tooth's slope
            // along x. Three teeth 3.5 wide fill the hall's 10.5. The upright side ends up at x -
            // 1.75, where the panes are.
            b.Plain(0x3C4466).Placed(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, 3.75f, 0))
                .Extrude(default, 8.3f, 0.04f, new(-1.75f, 0), new(-1.75f, 1.8f), new(1.75f, 0.1f), new(1.75f, 0));
            b.Home();
            // The lit panes shift by one from tooth to tooth: -3, 0 and 3 on the first, then -1
            // and 2, then -2 and 1, which makes 7 of 21. The remainder of a negative number may be
            // negative, but comparing with 0 still works.
            for (var pane = -3; pane <= 3; pane++)
                ((pane + i) % 3 == 0 ? glow.Plain(0xE0A845) : b.Plain(DarkGlass)).Box(
                    new(x - 1.78f, 4.7f, pane * 1.1f), new(0.08f, 1.15f, 0.95f), 0.01f);
        }
        for (var i = -1; i <= 1; i++)
        {
            b.Plain(0xB9A8A0)
                .Box(new(i * 3, 2, 4.02f), new(1.5f, 2, 0.1f), 0.02f)
                .Box(new(i * 3, 2, -4.02f), new(1.5f, 2, 0.1f), 0.02f);
            (i == 0 ? glow.Plain(0xE0A845) : b.Plain(DarkGlass))
                .Box(new(i * 3, 2, 4.06f), new(1.2f, 1.7f, 0.1f), 0.01f)
                .Box(new(i * 3, 2, -4.06f), new(1.2f, 1.7f, 0.1f), 0.01f);
        }
        return new Prop([b.Build("rolling mill")], new Vector3(10.5f, 5, 8), Glow: glow.Build("lit roofs"));
    }

    private static Mesh BuildCrane()
    {
        // The feet, legs and beams are all calculated from CraneReach, so the mesh stays in step
        // with the distance that other code reads.
        const float half = CraneReach;
        var b = new MeshBuilder().Vary(0.04f).Plain(Yellow);
        foreach (var end in (float[])[-1, 1])
        {
            b.Plain(0x3A3A50).Box(new(0, 0.3f, end * half), new(5.2f, 0.6f, 1.1f), 0.06f).Plain(Yellow);
            // The legs lean inwards and end at x 1.1, the line on which the beams lie.
            b.BothSides(side => side
                .Cylinder(new(2.2f, 0.5f, end * half), new(1.1f, 8, end * (half - 1)), 0.24f, sides: 6)
                .Cylinder(new(1.9f, 2.6f, end * half), new(-1.4f, 5.8f, end * (half - 0.7f)), 0.12f, sides: 5));
        }
        b.BothSides(side =>
        {
            side.Box(new(1.1f, 8.1f, 0), new(0.3f, 0.3f, half * 2 + 5), 0.04f)
                .Box(new(1.1f, 9.4f, 0), new(0.24f, 0.24f, half * 2 + 2), 0.04f);
            // Ten zigzags of 2.2 metres run from z -11 to 11, exactly the length of the upper beam
            // (half * 2 + 2). With another CraneReach, this count must change too.
            for (var i = -5; i < 5; i++)
                side.Cylinder(new(1.1f, 8.1f, i * 2.2f), new(1.1f, 9.4f, i * 2.2f + 1.1f), 0.09f, sides: 4)
                    .Cylinder(new(1.1f, 9.4f, i * 2.2f + 1.1f), new(1.1f, 8.1f, i * 2.2f + 2.2f), 0.09f, sides: 4);
        });
        b.Plain(0x9A3E34)
            .Box(new(0, 8.8f, 2), new(3, 1.5f, 2.4f), 0.08f)
            .Plain(0x2B2B3A)
            .Cylinder(new(0, 3.6f, 2), new(0, 8, 2), 0.05f, sides: 4);
        return b.Plain(0x6E7690).Box(new(0, 3.3f, 2), new(1.6f, 0.5f, 1.6f), 0.05f).Build("gantry crane");
    }

    private static Mesh BuildBarge()
    {
        var b = new MeshBuilder().Vary(0.05f);
        // The outline is the barge's side view along z, with a longer deck than keel.
        b.Plain(0x7A3B33).Extrude(default, 3.6f, 0.12f, new(-5.2f, -0.4f), new(-5.6f, 0.9f), new(5.8f, 0.9f), new(5, -0.4f));
        b.Plain(0xC9BBAE).Extrude(
            default, 3.8f, 0.06f, new(-5.6f, 0.85f), new(-5.65f, 1.05f), new(5.85f, 1.05f), new(5.8f, 0.85f));
        b.Plain(0x2A2A3E).Box(new(0, 1, 0.8f), new(2.9f, 0.3f, 7.4f), 0.04f);
        // The remainders 4 and 3 scatter the lumps in x and height without random numbers, and the
        // pattern repeats only after 12. The last lump is at z 3.85, still on the cargo bed.
        for (var i = 0; i < 26; i++)
            b.Plain(i % 3 == 0 ? 0x32324A : 0x22223A).Rock(
                new(-1 + i % 4 * 0.66f, 1.15f + i % 3 * 0.12f, -2.4f + i * 0.25f), 0.5f);
        return b.Plain(0x9C98AE)
            .Box(new(0, 1.6f, -4.2f), new(2.6f, 1.4f, 1.9f), 0.06f)
            .Plain(0x3C4466)
            .Box(new(0, 2.4f, -4.2f), new(2.9f, 0.2f, 2.3f), 0.05f)
            .Build("barge");
    }
}
