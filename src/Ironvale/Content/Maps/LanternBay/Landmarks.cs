/*
 * Builds the meshes and props of the bay's large sights once, when the runtime initialises the
 * class, and keeps them in static fields. Each Build method chains its calls on one MeshBuilder,
 * which remembers the last colour from Plain and the last place from At, so the order of the calls
 * decides how a shape looks and where it stands. The lens and the sails turn, so they are meshes
 * of their own, built around their own origin. A prop's size is written beside its mesh and
 * doesn't follow a change to it.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>
/// The large things by which players find their way in Lantern Bay: the lighthouse, the windmill, the well and the ships.
/// </summary>
internal static class Landmarks
{
    private const int Stone = 0xA9A59B;
    private const int Wood = 0x8A6142;

    public static readonly Prop Lighthouse = new([BuildLighthouse()], new Vector3(4.6f, 9, 4.6f), IsRound: true);

    /// <summary>The lens that turns in the lighthouse.</summary>
    public static readonly Mesh Lens = new MeshBuilder().Vary(0)
        .Plain(0xFFFDF0).Box(new(0, 0.55f, 0), new(1.1f, 0.5f, 0.9f), 0.06f)
        .Plain(0xC9A04A).Box(new(0, -0.5f, 0), new(1.3f, 0.3f, 1), 0.06f)
        .Build("lens");

    /// <summary>An old ship that ran aground.</summary>
    public static readonly Prop Wreck = new([BuildWreck()], new Vector3(3.4f, 3, 9));

    public static readonly Prop Mill = new([BuildMill()], new Vector3(5, 7, 5), IsRound: true);

    /// <summary>The mill's four sails. They turn about their z axis.</summary>
    public static readonly Mesh Sails = BuildSails();

    /// <summary>The well of the village. It collapses like other cover, because enemies circle it.</summary>
    public static readonly Template Well = Cover.Make(
        "Well", new(2.6f, 2.4f, 2.6f), 100, BuildWell(), Cover.BuildRubble(0xA9A59B), 0xB7B2A8);

    public static readonly Mesh Boat = BuildBoat(0xB8432F);
    public static readonly Mesh OtherBoat = BuildBoat(0x3F7FA0);

    public static readonly Prop Cutter = new([BuildCutter()], new Vector3(2.8f, 3, 7.6f));

    /// <summary>
    /// The closing Plain in the wings brings back the white after the grey tips. Without it, the
    /// body that follows would be grey too.
    /// </summary>
    public static readonly Mesh Gull = new MeshBuilder().Vary(0.02f).Plain(0xFBF8F0).BothSides(static side =>
        side.Facet(new(0, 0, 0.16f), new(0, 0, -0.14f), new(0.55f, 0.16f, -0.1f), new(0.55f, 0.16f, 0.1f))
            .Plain(0x8C9AA5).Facet(new(0.55f, 0.16f, 0.1f), new(0.55f, 0.16f, -0.1f), new(1, 0.04f, -0.2f))
            .Plain(0xFBF8F0))
        .Box(new(0, 0, 0), new(0.16f, 0.14f, 0.56f), 0.05f)
        .Build("gull");

    private static Mesh BuildLighthouse()
    {
        const int white = 0xF7F1E4, red = 0xC9442F;
        var b = new MeshBuilder().Vary(0.03f).Plain(Stone).Cylinder(new(0, -0.3f, 0), new(0, 0.9f, 0), 2.4f, 2.2f, 14, 0.12f);
        const int bands = 5;
        // Each band starts at the height and radius where the one below it ends: band 0 rises from
        // 0.9 to 2.4 and narrows from 1.85 to 1.71, and band 1 starts at 1.71. Band 4 ends at 8.4,
        // where the gallery begins, so other bands need other heights for everything above.
        for (var i = 0; i < bands; i++)
            b.Plain(i % 2 == 0 ? white : red).Cylinder(
                new(0, 0.9f + i * 1.5f, 0), new(0, 2.4f + i * 1.5f, 0), 1.85f - i * 0.14f, 1.71f - i * 0.14f, 14, 0.03f);
        // The gallery, the lantern and its roof.
        b.Plain(0x4A4E54).Cylinder(new(0, 8.4f, 0), new(0, 8.65f, 0), 1.75f, sides: 14, bevel: 0.06f);
        for (var i = 0; i < 12; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 12);
            b.Box(new(sine * 1.6f, 9, cosine * 1.6f), new(0.08f, 0.7f, 0.08f), 0.01f);
        }
        b.Cylinder(new(0, 9.32f, 0), new(0, 9.42f, 0), 1.66f, sides: 14);
        b.Plain(0xFFE58A).Cylinder(new(0, 8.65f, 0), new(0, 10, 0), 0.85f, sides: 10)
            .Plain(red).Cylinder(new(0, 10, 0), new(0, 11, 0), 1.2f, 0.1f, 12, 0.03f)
            .Ball(new(0, 11.05f, 0), 0.18f, 0, false);
        return b.Plain(Wood).Box(new(0, 1.5f, 1.86f), new(0.9f, 1.7f, 0.3f), 0.05f)
            .Plain(0x5E8FA6).Box(new(0, 4.6f, 1.55f), new(0.5f, 0.7f, 0.2f), 0.04f)
            .Build("lighthouse");
    }

    private static Mesh BuildWreck()
    {
        var b = new MeshBuilder().Vary(0.08f);
        for (var i = 0; i < 9; i++)
        {
            // The ship's ribs.
            var z = -4 + i;
            // Narrows the hull towards both ends. The size is about 0.99 at i = 3 and 4, 0.66 at i
            // = 0 and 0.44 at i = 8, so the end at positive z is the slimmer one.
            var size = 1 - MathF.Pow(MathF.Abs(i - 3.5f) / 6, 2);
            b.Plain(0x6B5442).BothSides(side => side.Cylinder(new(0.2f, 0.2f, z), new(1.5f * size, 1 * size, z), 0.13f, sides: 5)
                .Cylinder(new(1.5f * size, 1 * size, z), new(1.7f * size, (2.3f + i % 3 * 0.3f) * size, z), 0.12f, 0.08f, 5));
        }
        // The sides get different planks instead of a mirrored pair, which makes the hull look
        // broken. In row 0 they span z from -4.1 to 0.5 on one side, and from -1.7 to 3.7 on the
        // other.
        for (var row = 0; row < 4; row++)
            b.Plain(row % 2 == 0 ? 0x8A7560 : 0x7A6552)
                .Box(new(1.5f, 0.6f + row * 0.42f, -1.8f + row * 0.5f), new(0.12f, 0.36f, 4.6f - row * 0.8f), 0.03f)
                .Box(new(-1.5f, 0.6f + row * 0.42f, 1 - row * 0.4f), new(0.12f, 0.36f, 5.4f - row), 0.03f);
        b.Plain(0x5A4636).Box(new(0, 0.2f, 0), new(0.5f, 0.5f, 9), 0.08f)
            .Cylinder(new(0, 0, 1.2f), new(1.8f, 5, 0.2f), 0.17f, 0.1f, 6)
            .Cylinder(new(1.1f, 3.6f, -1), new(1.4f, 3.4f, 2.2f), 0.07f, sides: 5);
        // The sail is one triangle given twice, with its corners in reverse order, so that it has
        // a face towards either side.
        return b.Plain(0xE6DFCF).Facet(new(1.15f, 3.5f, -0.8f), new(1.35f, 3.3f, 1.6f), new(1.7f, 1.9f, 0.9f))
            .Facet(new(1.7f, 1.9f, 0.9f), new(1.35f, 3.3f, 1.6f), new(1.15f, 3.5f, -0.8f))
            .Build("wreck");
    }

    private static Mesh BuildMill()
    {
        var b = new MeshBuilder().Vary(0.04f).Plain(Stone).Cylinder(new(0, -0.3f, 0), new(0, 1.3f, 0), 2.6f, 2.4f, 10, 0.1f);
        b.Plain(0xF3EAD6).Cylinder(new(0, 1.3f, 0), new(0, 5.6f, 0), 2.2f, 1.5f, 10, 0.05f)
            .Plain(Wood).Cylinder(new(0, 5.5f, 0), new(0, 5.75f, 0), 1.75f, sides: 10, bevel: 0.05f);
        // Each pair is a distance up the axis and the radius there, so the roof ends 1.75 above
        // its foot, at 7.45. The 9 only gives the axis its direction.
        b.Plain(0xA9503C)
            .Turned(new(0, 5.7f, 0), new(0, 9, 0), 10, new(0, 1.7f), new(0.8f, 1.35f), new(1.5f, 0.6f), new(1.75f, 0.05f));
        b.Plain(Wood).Cylinder(new(0, 6.1f, 0.6f), new(0, 6.1f, 2.3f), 0.17f, sides: 8)
            .Box(new(0, 0.95f, 2.35f), new(1.1f, 1.9f, 0.3f), 0.05f);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(0, 3.6f, 1.85f), (1.85f, 3.2f, 0), (-1.85f, 3.2f, 0)])
            b.Plain(0x5E8FA6).Box(new(x, y, z), new(0.7f, 0.8f, 0.7f), 0.05f);
        return b.Build("mill");
    }

    private static Mesh BuildSails()
    {
        var b = new MeshBuilder().Vary(0.03f)
            .Plain(Wood).Cylinder(new(0, 0, -0.15f), new(0, 0, 0.25f), 0.32f, sides: 8, bevel: 0.04f);
        for (var i = 0; i < 4; i++)
        {
            // Each arm gets its own frame, turned by 20, 110, 200 or 290 degrees, so the numbers
            // below describe a single upright arm. The colour is set again because the previous
            // arm ended with that of the cloth.
            b.At(default, Rotations.FromEuler(0, 0, 20 + i * 90)).Plain(Wood)
                .Box(new(0, 2.3f, 0), new(0.16f, 4.6f, 0.16f), 0.03f);
            for (var step = 0; step < 5; step++)
                b.Box(new(0.5f, 1.2f + step * 0.78f, 0), new(1.1f, 0.08f, 0.08f), 0.01f);
            b.Plain(0xF7F1E4).Box(new(0.55f, 2.75f, 0.06f), new(0.9f, 3.1f, 0.04f), 0.01f);
        }
        return b.Build("sails");
    }

    private static Mesh BuildWell()
    {
        var b = new MeshBuilder().Vary(0.07f);
        for (var i = 0; i < 12; i++)
        {
            var angle = i * 30f;
            // Turns the block by the same angle that moves it along the ring, so that its broad
            // side faces the middle. Twelve blocks of 0.56 just close a ring of radius 1.05, which
            // is about 6.6 around.
            b.Plain(i % 3 == 0 ? 0x8F8C86 : Stone)
                .At(Vector3.Transform(new Vector3(0, 0, 1.05f), Rotations.FromEuler(0, angle, 0)), angle)
                .Box(new(0, 0.45f, 0), new(0.56f, 0.9f, 0.4f), 0.07f);
        }
        // Home leaves the frame of the last block. Without it, the water, the posts and the roof
        // would be set around that block. The water's radius of 0.95 reaches into the blocks,
        // which begin at 0.85, so no gap shows.
        b.Home().Plain(0x3F7FA0).Cylinder(new(0, 0.3f, 0), new(0, 0.5f, 0), 0.95f, sides: 12);
        b.Plain(Wood).BothSides(static side => side.Box(new(1.05f, 1.4f, 0), new(0.18f, 2, 0.18f), 0.03f));
        return b.Cylinder(new(-1.1f, 1.9f, 0), new(1.1f, 1.9f, 0), 0.12f, sides: 6)
            .Gable(new(0, 2.3f, 0), new(1.6f, 1.3f), 0.75f, 0xB84A36, Wood)
            .Build("well");
    }

    private static Mesh BuildBoat(int colour)
    {
        var b = new MeshBuilder().Vary(0.05f);
        // The rim continues the hull: the hull rises from -0.15 to 0.27 and widens to 1.3 by 3.5,
        // and the rim starts there with the same size.
        for (var i = 0; i < 2; i++)
            b.Plain(i == 0 ? colour : 0xF3E8D0).Block(
                new(0, i * 0.42f - 0.15f, 0), new(1 + i * 0.3f, 3 + i * 0.5f), new(1.3f + i * 0.12f, 3.5f + i * 0.14f),
                i == 0 ? 0.42f : 0.12f, 0.08f);
        // The hull is solid. This dark slab reaches 0.40, just above the rim's 0.39, and so passes
        // for a hollow inside. The last Plain colours the seats in the loop.
        b.Plain(0x6B4A36).Box(new(0, 0.36f, 0), new(1.1f, 0.08f, 3.1f), 0.02f).Plain(0xB98D5E);
        foreach (var z in (float[])[-0.9f, 0.5f])
            b.Box(new(0, 0.46f, z), new(1.2f, 0.08f, 0.34f), 0.02f);
        return b.Plain(colour).Block(new(0, -0.15f, 1.75f), new(0.9f, 0.5f), new(0.3f, 0.2f), 0.7f, 0.06f).Build("boat");
    }

    private static Mesh BuildCutter()
    {
        var b = new MeshBuilder().Vary(0.04f);
        // The pairs of the profile are z and y, and 2.4 is the width along x. The hull reaches
        // from z = -3.7 to 3.9, which is the length of 7.6 in Cutter's size.
        b.Plain(0xB23E2C)
            .Extrude(new(0, 0, 0), 2.4f, 0.16f, new(-3.3f, 0), new(-3.7f, 1.3f), new(2.2f, 1.3f), new(3.9f, 1.9f), new(3, 0));
        b.Plain(0xF3E8D0).Box(new(0, 1.36f, -0.7f), new(2.6f, 0.16f, 6), 0.05f)
            .Plain(0xB98D5E).Box(new(0, 1.42f, -0.7f), new(2.2f, 0.12f, 5.6f), 0.03f);
        b.Plain(0xF7F1E4).Box(new(0, 2.2f, -1.8f), new(1.7f, 1.6f, 1.9f), 0.08f)
            .Plain(0xB8432F).Box(new(0, 3.08f, -1.8f), new(2, 0.2f, 2.3f), 0.06f);
        b.Plain(0x5E8FA6).Box(new(0, 2.4f, -0.82f), new(1.3f, 0.6f, 0.1f), 0.02f)
            .BothSides(static side => side.Box(new(0.87f, 2.4f, -1.8f), new(0.1f, 0.6f, 1.3f), 0.02f));
        b.Plain(Wood).Cylinder(new(0, 1.4f, 1), new(0, 6.4f, 1), 0.12f, 0.07f, 6)
            .Cylinder(new(0, 2.3f, 1), new(0, 4.2f, -2.2f), 0.07f, sides: 5);
        return b.Plain(0xE9B84A).Ball(new(0.7f, 1.6f, 2.2f), 0.28f, 0, false)
            .Ball(new(-0.6f, 1.6f, 2), 0.28f, 0, false)
            .Build("cutter");
    }
}
