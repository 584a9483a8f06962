/*
 * Models the ore train and the tunnel entrance from simple shapes, once, when the class is
 * initialised. The locomotive and the portal are single meshes, while the wagon method is run
 * through Prop.Variants with an index that picks its colour. All three set a colour on the builder
 * before the shapes that use it, and BothSides mirrors what is given at positive x. The front of
 * the locomotive and of the portal is towards positive z.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>The ore train and its tunnel.</summary>
internal static class RailwayThings
{
    private const int Black = 0x3B3A3C;
    private const int Red = 0xB8432F;
    private const int Brass = 0xE0B04A;

    public static readonly Prop Locomotive = new([BuildLocomotive()], new Vector3(2.3f, 3, 6.6f));

    public static readonly Prop Wagon = new(Prop.Variants(2, BuildWagon), new Vector3(2.3f, 2, 4));

    /// <summary>The entrance of a tunnel, which vehicles can't drive into.</summary>
    public static readonly Prop Portal = new([BuildPortal()], new Vector3(5.6f, 4, 2.4f));

    /// <summary>
    /// The cowcatcher at the end is a wedge: its seven bars start in one row at z = 2.9, and their
    /// lower ends go from z = 3.8 in the middle back to 3.2 at the outside.
    /// </summary>
    private static Mesh BuildLocomotive()
    {
        var b = new MeshBuilder().Vary(0.04f);
        b.Plain(Black).Box(new(0, 0.85f, 0), new(1.7f, 0.35f, 6), 0.06f);
        b.Plain(0x2F7F7A).Cylinder(new(0, 1.75f, -0.6f), new(0, 1.75f, 2.7f), 0.78f, sides: 12, bevel: 0.08f);
        // The bands have radius 0.81 against the boiler's 0.78, so they stand out by 0.03 and
        // aren't swallowed by it.
        foreach (var z in (float[])[0.1f, 1.2f, 2.3f])
            b.Plain(Brass).Cylinder(new(0, 1.75f, z), new(0, 1.75f, z + 0.12f), 0.81f, sides: 12);
        // The cab and its roof.
        b.Plain(Red).Box(new(0, 1.9f, -1.7f), new(2, 1.9f, 1.8f), 0.08f)
            .Plain(0x4E6E78).BothSides(side => side.Box(new(1, 2.2f, -1.7f), new(0.1f, 0.8f, 1), 0.02f));
        b.Plain(Black).Box(new(0, 2.98f, -1.7f), new(2.4f, 0.2f, 2.4f), 0.07f);
        // The funnel, the dome and the lamp.
        b.Turned(
            new(0, 2.4f, 2.2f), new(0, 9, 2.2f), 10, new(0, 0.2f), new(0.6f, 0.22f), new(1.1f, 0.5f), new(1.35f, 0.42f),
            new(1.38f, 0.2f));
        // The second point only gives the direction of the axis. Each pair after the side count is
        // a distance along it and a radius, so this dome ends 0.5 above its foot, at y = 2.9, and
        // not at 9.
        b.Plain(Brass).Turned(new(0, 2.4f, 0.9f), new(0, 9, 0.9f), 10, new(0, 0.34f), new(0.3f, 0.32f), new(0.5f, 0.12f));
        b.Plain(Red).Box(new(0, 2.75f, 2.9f), new(0.5f, 0.5f, 0.4f), 0.05f)
            .Plain(0xFFF1C4).Cylinder(new(0, 2.75f, 3.1f), new(0, 2.75f, 3.16f), 0.2f, sides: 8);
        // Each wheel has its centre at the height of its own radius, so large and small wheels all
        // touch the ground at y = 0.
        b.BothSides(side =>
        {
            foreach (var (z, radius) in (ReadOnlySpan<(float, float)>)
            [
                (-1.9f, 0.62f), (-0.4f, 0.62f), (1.2f, 0.42f), (2.2f, 0.42f),
            ])
                side.Plain(Red).Cylinder(new(0.8f, radius, z), new(0.98f, radius, z), radius, sides: 12, bevel: 0.05f)
                    .Plain(Brass).Cylinder(new(0.98f, radius, z), new(1.04f, radius, z), 0.12f, sides: 6);
            // The rod lies at the height of the large wheels' hubs and runs from z = -2.05 to
            // -0.15, which covers the hubs at -1.9 and -0.4. It has to move with them.
            side.Plain(0x8C8F8E).Box(new(1.04f, 0.62f, -1.1f), new(0.08f, 0.12f, 1.9f), 0.02f);
        });
        // The cowcatcher.
        for (var i = -3; i <= 3; i++)
            b.Plain(Red).Cylinder(new(i * 0.3f, 0.75f, 2.9f), new(i * 0.22f, 0.12f, 3.8f - MathF.Abs(i) * 0.2f), 0.06f, sides: 5);
        return b.Build("locomotive");
    }

    private static MeshBuilder BuildWagon(MeshBuilder b, int index)
    {
        b.Plain(Black).Box(new(0, 0.7f, 0), new(1.8f, 0.25f, 3.9f), 0.05f);
        b.Plain(index == 0 ? 0xA5653F : 0x7F6A55).Block(new(0, 0.8f, 0), new(1.9f, 3.5f), new(2.2f, 3.8f), 1, 0.06f);
        b.Plain(0x6B4A36).BothSides(side =>
        {
            foreach (var z in (float[])[-1.3f, 0, 1.3f])
                side.Box(new(1.08f, 1.3f, z), new(0.1f, 1, 0.16f), 0.02f);
            foreach (var z in (float[])[-1.2f, 1.2f])
                side.Plain(Black).Cylinder(new(0.8f, 0.42f, z), new(0.96f, 0.42f, z), 0.42f, sides: 10, bevel: 0.05f);
            // Goes back to the colour of the posts, since the wheels have changed it and the posts
            // don't set one themselves.
            side.Plain(0x6B4A36);
        });
        // Four rows across but a colour rhythm of three, so both colours turn up in each row. The
        // rocks are centred near y = 1.8, the rim of the wagon, and hide its inside.
        for (var i = 0; i < 14; i++)
            b.Plain(i % 3 == 0 ? 0x8A5A42 : 0x4FA39A)
                .Rock(new(-0.65f + i % 4 * 0.43f, 1.75f + i % 2 * 0.1f, -1.5f + i * 0.23f), 0.38f);
        return b;
    }

    /// <summary>
    /// The opening is a solid dark box and not a hole. Its front is at z = 0.8, and the posts and
    /// the beam stand further forward, which makes it look deep. The upper block of rock starts at
    /// y = 2.3, exactly where the lower one ends.
    /// </summary>
    private static Mesh BuildPortal()
    {
        var b = new MeshBuilder().Vary(0.05f).Plain(0x2B2320).Box(new(0, 1.7f, 0), new(3.8f, 3.4f, 1.6f), 0.04f);
        b.Plain(0x7B5536).BothSides(side => side.Box(new(2.1f, 1.8f, 0.7f), new(0.5f, 3.6f, 0.6f), 0.06f)
            .Box(new(1.6f, 3.1f, 0.8f), new(0.25f, 1.5f, 0.3f), 0.04f));
        b.Box(new(0, 3.75f, 0.75f), new(5.4f, 0.55f, 0.7f), 0.08f)
            .Plain(0xE0B04A).Box(new(0, 4.35f, 0.7f), new(2.6f, 0.7f, 0.16f), 0.05f);
        // The rock around the tunnel.
        b.Plain(0xB0583A).Block(new(0, 0, -2.2f), new(8, 3.4f), new(7.2f, 3), 2.3f, 0.25f)
            .Plain(0xCF7C50).Block(new(0.2f, 2.3f, -2.2f), new(6.9f, 3.1f), new(5.8f, 2.5f), 1.7f, 0.25f)
            .Plain(0xBF6442).BothSides(static side =>
                side.Block(new(3.3f, 0, -0.7f), new(1.9f, 2), new(1.4f, 1.5f), 3, 0.25f)
                    .Rock(new(3.4f, 0, 1.1f), 0.7f));
        return b.Build("portal");
    }
}
