/*
 * Holds the models of small props, built once when the class is initialised and then shared. A
 * loose prop combines its meshes with a size, a number and a substance. Prop.Variants hands its
 * lambda a builder and the index of the variant, by which some lambdas change a colour, a length
 * or an angle. The stalls and the ducks have methods of their own, which return a finished mesh.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>Small things in the village, on its fields and on the sea. None of them stops a tank.</summary>
internal static class VillageThings
{
    private const int Wood = 0x9B7148;

    /// <summary>
    /// Must stay above Stall and Basket: static fields are initialised from top to bottom, and
    /// BuildStall would find null here. Basket takes one entry for each of its three variants,
    /// while BuildStall goes round all four.
    /// </summary>
    private static readonly int[] Fruit = [0xD9503F, 0xE89A3C, 0x7FA84C, 0xF2C14E];

    public static readonly LooseProp Fence = new(Prop.Variants(2, static (b, i) => b.Plain(0xF3E8D0)
        .BothSides(static side => side.Box(new(1.3f, 0.5f, 0), new(0.16f, 1.1f, 0.16f), 0.03f))
        .Box(new(0, 0.8f, 0), new(2.9f, 0.14f, 0.08f), 0.02f)
        .Box(new(0, 0.42f + 0.04f * i, 0), new(2.9f, 0.14f, 0.08f), 0.02f)), new(2.7f, 1, 0.2f), 30, Substance.Wood);

    public static readonly LooseProp Lamp = new(
        Prop.Variants(1, static (b, _) => b.Plain(0x3F444A)
            .Cylinder(default, new(0, 3, 0), 0.09f, 0.07f, 7)
            .Cylinder(default, new(0, 0.3f, 0), 0.2f, 0.12f, 7)
            .Plain(0xFFE58A).Block(new(0, 3, 0), new(0.3f, 0.3f), new(0.44f, 0.44f), 0.5f, 0.03f)
            .Plain(0x3F444A).Block(new(0, 3.5f, 0), new(0.56f, 0.56f), new(0.1f, 0.1f), 0.25f, 0.02f)),
        new(0.3f, 3.4f, 0.3f),
        70,
        Substance.Wood);

    /// <summary>
    /// The pairs of the profile are a height and the radius there, so the cask is 1 high and 0.44
    /// wide at its middle, and the 9 only gives the axis its direction. The hoops, with 0.42, stand
    /// out a little from the wood, which has 0.38 to 0.40 at their heights.
    /// </summary>
    public static readonly LooseProp Cask = new(
        Prop.Variants(2, 0xA87A4C, 0x5F8FA6, static (b, _) =>
            b.Turned(default, new(0, 9, 0), 10, new(0, 0.34f), new(0.5f, 0.44f), new(1, 0.34f))
                .Plain(0x5F6468).Cylinder(new(0, 0.22f, 0), new(0, 0.3f, 0), 0.42f, sides: 10)
                .Cylinder(new(0, 0.7f, 0), new(0, 0.78f, 0), 0.42f, sides: 10)),
        new(0.8f, 1, 0.8f),
        30,
        Substance.Wood);

    public static readonly LooseProp Stall = new(
        [BuildStall(0xD9503F), BuildStall(0x3F8FA6), BuildStall(0xE0A53C)], new(2.6f, 2, 1.5f), 80, Substance.Wood);

    public static readonly LooseProp Bench = new(
        Prop.Variants(1, static (b, _) => b.Plain(Wood)
            .Box(new(0, 0.5f, 0), new(1.7f, 0.1f, 0.5f), 0.03f)
            .Box(new(0, 0.85f, -0.24f), new(1.7f, 0.36f, 0.08f), 0.03f)
            .Plain(0x4A4E54).BothSides(static side => side.Box(new(0.7f, 0.25f, 0), new(0.1f, 0.5f, 0.46f), 0.02f))),
        new(1.7f, 0.8f, 0.5f),
        30,
        Substance.Wood);

    public static readonly LooseProp Basket = new(Prop.Variants(3, static (b, i) =>
    {
        b.Plain(0xC9A05C).Cylinder(default, new(0, 0.45f, 0), 0.32f, 0.42f, 9);
        // Steps of 1.05 radians are about a sixth of a circle, so the six fruits form an even
        // ring.
        for (var fruit = 0; fruit < 6; fruit++)
            b.Plain(Fruit[i])
                .Ball(new(MathF.Sin(fruit * 1.05f) * 0.22f, 0.5f, MathF.Cos(fruit * 1.05f) * 0.22f), 0.14f, 0, false);
        return b;
    }), new(0.7f, 0.6f, 0.7f), 15, Substance.Wood);

    public static readonly LooseProp Logs = new(Prop.Variants(2, static (b, i) =>
    {
        // Rows of three, two and one. A log in the second row lies 0.25 beside and 0.41 above its
        // neighbours, so their middles are 0.48 apart, twice the radius, and they just touch. The
        // paler cylinders stick out by 0.02 at both ends and show as cut wood.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)
        [
            (-0.5f, 0.25f), (0, 0.25f), (0.5f, 0.25f), (-0.25f, 0.66f), (0.25f, 0.66f), (0, 1.05f),
        ])
            b.Plain(0x8A6142).Cylinder(new(x, y, -1 - 0.1f * i), new(x, y, 1), 0.24f, sides: 8)
                .Plain(0xD9B98A).Cylinder(new(x, y, -1.02f - 0.1f * i), new(x, y, 1.02f), 0.19f, sides: 8);
        return b;
    }), new(1.5f, 1.1f, 2), 90, Substance.Wood);

    /// <summary>Fishing nets that hang up to dry.</summary>
    public static readonly LooseProp Nets = new(Prop.Variants(1, static (b, _) =>
    {
        b.Plain(Wood).BothSides(static side => side.Cylinder(new(1.3f, 0, 0), new(1.3f, 1.9f, 0), 0.07f, sides: 5))
            .Cylinder(new(-1.4f, 1.8f, 0), new(1.4f, 1.8f, 0), 0.05f, sides: 5);
        // The strips differ in length but share their upper edge. Each step raises the middle by
        // 0.1 and takes 0.2 off the height, so the top stays at 1.75, the underside of the pole,
        // while the lower edge is at 0.55, 0.75 or 0.95.
        for (var i = 0; i < 9; i++)
            b.Plain(i % 3 == 0 ? 0xE0703C : 0x5F9A9A)
                .Box(new(-1.2f + i * 0.3f, 1.15f + 0.1f * (i % 3), 0), new(0.2f, 1.2f - 0.2f * (i % 3), 0.05f), 0.01f);
        return b;
    }), new(2.6f, 1.8f, 0.2f), 25, Substance.Wood);

    public static readonly Mesh[] Wheat = Prop.Variants(2, 0xE3C25C, 0xD0A845, static (b, i) =>
    {
        for (var stalk = 0; stalk < 5; stalk++)
        {
            var (sine, cosine) = MathF.SinCos(stalk * 2.4f + i);
            // The tip is 1.5 times as far from the middle as the root, 0.24 instead of 0.16, so
            // the stalks lean outwards.
            var root = new Vector3(sine * 0.16f, -0.05f, cosine * 0.16f);
            b.Cylinder(root, root * 1.5f + new Vector3(0, 0.75f, 0), 0.05f, 0.07f, 3);
        }
        return b;
    });

    public static readonly Prop Buoy = new(Prop.Variants(2, static (b, i) => b.Plain(i == 0 ? 0xD9503F : 0xF2C14E)
        .Ball(new(0, 0.1f, 0), 0.5f, 0, true, 0.8f)
        .Plain(0xF7F1E4).Cylinder(new(0, 0.3f, 0), new(0, 1.3f, 0), 0.2f, 0.08f, 8)
        .Plain(i == 0 ? 0xD9503F : 0xF2C14E).Ball(new(0, 1.4f, 0), 0.16f, 0, false)));

    /// <summary>Three ducks, two of which follow the first.</summary>
    public static readonly Mesh Ducks = BuildDucks();

    private static Mesh BuildStall(int cloth)
    {
        var b = new MeshBuilder().Vary(0.05f).Plain(Wood).Box(new(0, 0.5f, 0), new(2.4f, 0.9f, 1), 0.05f);
        b.BothSides(static side => side.Box(new(1.15f, 1.15f, 0.6f), new(0.1f, 2.3f, 0.1f), 0.02f)
            .Box(new(1.15f, 1.25f, -0.6f), new(0.1f, 2.5f, 0.1f), 0.02f));
        // The rotation comes first, so each strip tilts about its own middle before it moves to
        // its place. The cloth falls towards positive z and so fits the posts, which are 2.3 high
        // there and 2.5 at the back.
        for (var i = 0; i < 6; i++)
            b.Plain(i % 2 == 0 ? cloth : 0xF7F1E4)
                .Placed(Matrix4x4.CreateRotationX(0.22f) * Matrix4x4.CreateTranslation(-1.15f + i * 0.46f, 2.4f, 0.05f))
                .Box(default, new(0.46f, 0.08f, 1.9f), 0.02f);
        // Leaves the frame of the last strip, or the fruit would lie tilted up beside the roof.
        b.Home();
        for (var i = 0; i < 8; i++)
            b.Plain(Fruit[i % 4]).Ball(new(-0.95f + i * 0.27f, 1.05f, 0.1f * (i % 2)), 0.16f, 0, false);
        return b.Build("stall");
    }

    private static Mesh BuildDucks()
    {
        var b = new MeshBuilder().Vary(0.03f);
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)
        [
            (0, 0.6f, 1), (-0.4f, -0.3f, 0.6f), (0.3f, -0.7f, 0.6f),
        ])
        {
            // The beak points to positive z, so the small ducks, with their lower z, swim behind.
            // All share one mesh and move as one.
            b.At(new(x, 0, z), 0, size).Plain(0xFBF8F0).Ball(new(0, 0.1f, 0), 0.3f, 0, true, 0.6f)
                .Ball(new(0, 0.42f, 0.26f), 0.15f, 0, false)
                .Plain(0xE89A3C).Box(new(0, 0.4f, 0.44f), new(0.1f, 0.05f, 0.16f), 0.01f);
        }
        return b.Home().Build("ducks");
    }
}
