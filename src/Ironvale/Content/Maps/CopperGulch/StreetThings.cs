/*
 * Models the small things of the street and the desert, once, when the class is initialised.
 * Simple ones are built by lambdas inside the field initialisers, and the wagon and the bones have
 * methods of their own. Loose props also get a number and a substance after their size, which the
 * plain props and meshes here don't have. The builder keeps its colour and placement between
 * calls, so the order of the chained calls matters.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>Things in the street, beside the road and in the desert. Tanks can knock over the smaller ones.</summary>
internal static class StreetThings
{
    private const int Wood = 0x8F6B47;

    /// <summary>
    /// The pole starts 0.2 below the ground, so its lower end stays hidden. The knobs start 0.02 or
    /// less below the top of their crossbar, so changing a bar's height means moving them too.
    /// </summary>
    public static readonly LooseProp Pole = new(Prop.Variants(1, static (b, _) => b.Plain(Wood)
        .Cylinder(new(0, -0.2f, 0), new(0, 5, 0), 0.13f, 0.1f, 7)
        .Box(new(0, 4.6f, 0), new(1.7f, 0.14f, 0.14f), 0.03f)
        .Box(new(0, 4.1f, 0), new(1.2f, 0.12f, 0.12f), 0.03f)
        .Plain(0x7FB8B0).BothSides(static side => side.Cylinder(new(0.75f, 4.65f, 0), new(0.75f, 4.9f, 0), 0.07f, sides: 6)
            .Cylinder(new(0.5f, 4.15f, 0), new(0.5f, 4.38f, 0), 0.07f, sides: 6))),
        new(0.3f, 5, 0.3f), 110, Substance.Wood);

    /// <summary>
    /// The staves get no Plain call, so their colour has to come from the two handed to Variants.
    /// They bulge from radius 0.34 to 0.44 halfway up, and the hoops of 0.42 stand out only
    /// slightly where they sit.
    /// </summary>
    public static readonly LooseProp Cask = new(Prop.Variants(2, 0xA87A4C, 0x8A6142, static (b, _) => b
        .Turned(new(0, 0, 0), new(0, 9, 0), 10, new(0, 0.34f), new(0.5f, 0.44f), new(1, 0.34f))
        .Plain(0x5F6468).Cylinder(new(0, 0.22f, 0), new(0, 0.3f, 0), 0.42f, sides: 10)
        .Cylinder(new(0, 0.7f, 0), new(0, 0.78f, 0), 0.42f, sides: 10)),
        new(0.8f, 1, 0.8f), 30, Substance.Wood);

    public static readonly LooseProp HitchingRail = new(Prop.Variants(1, static (b, _) => b.Plain(Wood)
        .BothSides(static side => side.Box(new(1.2f, 0.5f, 0), new(0.18f, 1, 0.18f), 0.03f))
        .Box(new(0, 0.9f, 0), new(3, 0.14f, 0.14f), 0.03f)), new(2.8f, 1, 0.2f), 35, Substance.Wood);

    /// <summary>
    /// Index 0 is a stone slab, and the other two variants are the same wooden cross. Size, number
    /// and substance are shared, so the slab counts as wood too.
    /// </summary>
    public static readonly LooseProp Cross = new(Prop.Variants(3, static (b, i) => i == 0
        ? b.Plain(0xB7B2A8).Block(new(0, 0, 0), new(0.7f, 0.24f), new(0.6f, 0.2f), 0.85f, 0.08f)
        : b.Plain(Wood).Box(new(0, 0.55f, 0), new(0.14f, 1.1f, 0.12f), 0.02f)
            .Box(new(0, 0.75f, 0), new(0.6f, 0.14f, 0.12f), 0.02f)), new(0.6f, 1, 0.2f), 25, Substance.Wood);

    /// <summary>A covered wagon whose canvas is partly torn.</summary>
    public static readonly Prop CoveredWagon = new([BuildWagon()], new Vector3(2.2f, 2.4f, 4.2f));

    /// <summary>The skeleton of a very large animal.</summary>
    public static readonly Prop Bones = new([BuildBones()], new Vector3(2.4f, 2, 7));

    /// <summary>
    /// Both balls are centred on the origin and not on the ground, so the tumbleweed rolls about
    /// its middle and has to be raised by about its radius of 0.45.
    /// </summary>
    public static readonly Mesh Tumbleweed = new MeshBuilder().Vary(0.12f).Plain(0xB08A52).Ball(default, 0.45f, 0.35f)
        .Plain(0x8F6E40).Ball(default, 0.42f, 0.5f)
        .Build("tumbleweed");

    /// <summary>
    /// The inner and outer parts of the wing share the two points at x = 1. Move them in both, or
    /// the wing tears open.
    /// </summary>
    public static readonly Mesh Vulture = new MeshBuilder().Vary(0.04f).Plain(0x3A3230).BothSides(static side =>
        side.Facet(new(0, 0, 0.3f), new(0, 0, -0.25f), new(1, 0.22f, -0.2f), new(1, 0.22f, 0.15f))
            .Facet(new(1, 0.22f, 0.15f), new(1, 0.22f, -0.2f), new(1.7f, 0.1f, -0.3f)))
        .Box(new(0, 0.02f, 0), new(0.26f, 0.2f, 0.9f), 0.06f)
        .Plain(0xD97B5A).Box(new(0, 0.05f, 0.55f), new(0.14f, 0.14f, 0.24f), 0.03f)
        .Build("vulture");

    private static Mesh BuildWagon()
    {
        var b = new MeshBuilder().Vary(0.05f)
            .Plain(0xA87A4C).Block(new(0, 0.8f, 0), new(1.5f, 3.4f), new(1.8f, 3.8f), 0.7f, 0.06f);
        for (var i = 0; i < 5; i++)
        {
            // Hoops with canvas between them. One gap is open.
            var z = -1.6f + i * 0.8f;
            // The canvas pieces are 0.8 long, as far apart as the hoops, so skipping the fourth
            // opens the wagon from z = 0.4 to 1.2. The radius switches between 0.98 and 1.02,
            // which sets neighbouring pieces apart.
            if (i != 3)
                b.Plain(0xF0E6D2).Placed(Matrix4x4.CreateTranslation(0, 1.5f, z))
                    .Cylinder(new(0, 0, -0.4f), new(0, 0, 0.4f), 0.98f + 0.04f * (i % 2), sides: 12);
            // Home comes first because the hoop is given in the wagon's own coordinates and would
            // otherwise be moved twice. It also leaves the builder unmoved for the wheels.
            b.Home().Plain(Wood).Cylinder(new(0, 1.5f, z - 0.42f), new(0, 1.5f, z - 0.34f), 1.05f, sides: 12);
        }
        return b.Plain(0x8A6142).BothSides(static side =>
        {
            foreach (var (z, radius) in (ReadOnlySpan<(float, float)>)[(-1.2f, 0.72f), (1.25f, 0.56f)])
                side.Cylinder(new(0.92f, radius, z), new(1.06f, radius, z), radius, sides: 12, bevel: 0.04f);
        }).Build("wagon");
    }

    private static Mesh BuildBones()
    {
        var b = new MeshBuilder().Vary(0.04f).Plain(0xF1E7CF);
        for (var i = 0; i < 8; i++)
        {
            var z = -3 + i * 0.66f;
            // The largest ribs are in the middle: the factor is 0.935 for ribs 3 and 4 and falls
            // to 0.545 at both ends.
            var size = 1 - MathF.Abs(i - 3.5f) * 0.13f;
            b.Ball(new(0, 1.7f * size + 0.1f, z), 0.24f, 0.1f, false);
            // A rib goes outwards from the spine and then down to y = -0.1 whatever its size, so
            // each one ends in the ground.
            b.BothSides(side => side.Cylinder(new(0.1f, 1.7f * size, z), new(1.05f * size, 1.3f * size, z), 0.1f, 0.09f, 6)
                .Cylinder(new(1.05f * size, 1.3f * size, z), new(0.95f * size, -0.1f, z + 0.15f), 0.09f, 0.05f, 6));
        }
        // The skull, with an eye on each side.
        b.Extrude(
            new(0, 0.2f, 3.1f), 0.9f, 0.1f, new(-0.7f, 0.2f), new(-0.6f, 1.2f), new(0.2f, 1.25f), new(1.3f, 0.55f),
            new(1.3f, 0.1f));
        // The skull is 0.9 wide, so its side is at x = 0.45. The eyes end at 0.47 and just show.
        b.Plain(0x4A3B30)
            .BothSides(static side => side.Cylinder(new(0.4f, 1.05f, 2.95f), new(0.47f, 1.05f, 2.95f), 0.2f, sides: 8));
        return b.Build("bones");
    }
}
