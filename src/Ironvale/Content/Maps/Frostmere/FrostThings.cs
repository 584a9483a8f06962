/*
 * Holds the meshes and sizes of Frostmere's landmarks and yard objects, built once when the type
 * is initialised and then used for each copy that FrostScenery puts down. Small things are
 * assembled inline from simple solids, while the mast, dish and steamer have Build methods of
 * their own. Parts that glow are separate meshes lined up with the body by matching numbers, so a
 * change to a body's measurements has to be repeated there. FrostScenery relies on some
 * measurements too, such as the length of a fence panel.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>The landmarks of Frostmere, and small things outside its houses.</summary>
internal static class FrostThings
{
    private const int Snow = 0xF2F7FD;
    private const int Red = 0xC4412F;
    private const int White = 0xEEF1F5;
    private const int Wood = 0x7A5236;

    /// <summary>
    /// The glowing ball is centred at 12.4, the top of the pole in BuildMast. The size is as wide
    /// as the mast's feet but stops at a height of 8.
    /// </summary>
    public static readonly Prop Mast = new(
        [BuildMast()], new Vector3(2.6f, 8, 2.6f),
        Glow: new MeshBuilder().Vary(0).Plain(0xE03A20).Ball(new(0, 12.4f, 0), 0.2f, 0, false).Build("mast light"));

    /// <summary>The dish of the radio station. It opens towards positive z.</summary>
    public static readonly Mesh Dish = BuildDish();

    public static readonly Prop DishPost = new(
        Prop.Variants(1, static (b, _) =>
            b.Plain(0x7C8498)
                .Cylinder(default, new(0, 2.2f, 0), 0.5f, 0.35f, 8)
                .Plain(Snow)
                .Cylinder(new(0, -0.1f, 0), new(0, 0.35f, 0), 1, 0.6f, 9)),
        new Vector3(1.4f, 3, 1.4f), IsRound: true);

    /// <summary>A steamer that is frozen into the lake.</summary>
    public static readonly Prop Steamer = new([BuildSteamer()], new Vector3(3.2f, 3, 9.4f), Glow: BuildPortholes());

    /// <summary>
    /// The size takes in the post but not the arm, which reaches 0.7 towards positive x and carries
    /// the lantern at 0.62. FrostScenery puts its light below that point.
    /// </summary>
    public static readonly LooseProp Lamp = new(
        Prop.Variants(1, static (b, _) => b
            .Plain(0x4A3A30).Cylinder(default, new(0, 3, 0), 0.1f, 0.08f, 6)
            .Box(new(0.3f, 2.95f, 0), new(0.8f, 0.1f, 0.1f), 0.02f)
            .Plain(0xFFD27A).Box(new(0.62f, 2.68f, 0), new(0.3f, 0.4f, 0.3f), 0.03f)
            .Plain(Snow).Block(new(0.62f, 2.9f, 0), new(0.5f, 0.5f), new(0.1f, 0.1f), 0.22f, 0.02f)),
        new(0.3f, 3.2f, 0.3f), 60, Substance.Wood);

    /// <summary>
    /// The variant picks hat and scarf together, dark with red or red with blue, so the two never
    /// have the same colour. The arms reach 0.9 sideways, beyond the size, which ends at 0.5.
    /// </summary>
    public static readonly LooseProp Snowman = new(
        Prop.Variants(2, static (b, i) => b
            .Plain(Snow)
            .Ball(new(0, 0.5f, 0), 0.62f, 0.05f)
            .Ball(new(0, 1.25f, 0), 0.44f, 0.04f)
            .Ball(new(0, 1.84f, 0), 0.3f, 0.03f)
            .Plain(0xE8692C).Cylinder(new(0, 1.84f, 0.28f), new(0, 1.8f, 0.62f), 0.07f, 0, 5)
            .Plain(i == 0 ? 0x2B2B33 : Red)
            .Cylinder(new(0, 2.05f, 0), new(0, 2.1f, 0), 0.36f, sides: 9)
            .Cylinder(new(0, 2.1f, 0), new(0, 2.45f, 0), 0.23f, sides: 9)
            .Plain(i == 0 ? Red : 0x2F8BFF).Cylinder(new(0, 1.5f, 0), new(0, 1.64f, 0), 0.32f, 0.27f, 9)
            .Plain(0x2B2B33).Ball(new(-0.1f, 1.93f, 0.26f), 0.05f, 0, false).Ball(new(0.1f, 1.93f, 0.26f), 0.05f, 0, false)
            .Plain(Wood)
            .Cylinder(new(0.3f, 1.35f, 0), new(0.9f, 1.75f, 0.1f), 0.04f, sides: 4)
            .Cylinder(new(-0.3f, 1.35f, 0), new(-0.9f, 1.6f, 0.2f), 0.04f, sides: 4)),
        new(1, 2.2f, 1), 40, Substance.Snow);

    /// <summary>
    /// Three logs lie below and two in the hollows above. An upper log is 0.25 aside and 0.41
    /// higher, a distance of 0.48 or twice the radius of 0.24, so the logs just touch. The thinner
    /// pale cylinder sticks out by 0.02 at both ends and shows as cut wood.
    /// </summary>
    public static readonly LooseProp Logs = new(
        Prop.Variants(2, static (b, i) =>
        {
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)
            [
                (-0.5f, 0.25f), (0, 0.25f), (0.5f, 0.25f), (-0.25f, 0.66f), (0.25f, 0.66f),
            ])
                b.Plain(0x7E5638).Cylinder(new(x, y, -1.1f - 0.1f * i), new(x, y, 1.1f), 0.24f, sides: 8)
                    .Plain(0xD0A878).Cylinder(new(x, y, -1.12f - 0.1f * i), new(x, y, 1.12f), 0.18f, sides: 8);
            return b.Plain(Snow).Box(new(0, 0.94f, 0), new(0.9f, 0.14f, 2), 0.06f);
        }),
        new(1.5f, 1.1f, 2.2f), 90, Substance.Wood);

    public static readonly LooseProp Sled = new(
        Prop.Variants(2, static (b, i) => b
            .Plain(i == 0 ? Red : 0x3F6FA0)
            .BothSides(static side =>
                side.Box(new(0.4f, 0.1f, 0), new(0.08f, 0.1f, 1.9f), 0.02f)
                    .Box(new(0.4f, 0.24f, 0.4f), new(0.06f, 0.24f, 0.08f), 0.01f)
                    .Box(new(0.4f, 0.24f, -0.5f), new(0.06f, 0.24f, 0.08f), 0.01f))
            .Plain(0xC99A62).Box(new(0, 0.38f, 0), new(0.95f, 0.08f, 1.7f), 0.02f)
            .Plain(0x8A6A48).Box(new(0, 0.66f, -0.3f), new(0.75f, 0.5f, 0.8f), 0.1f)),
        new(1, 0.8f, 1.8f), 30, Substance.Wood);

    /// <summary>
    /// The rails are 3 long, the step that FrostScenery.PutFence uses, so neighbouring rails meet
    /// end to end. The size of 2.7 leaves 0.3 free between two panels.
    /// </summary>
    public static readonly LooseProp Fence = new(
        Prop.Variants(2, static (b, i) => b
            .Plain(Wood).BothSides(static side => side.Cylinder(new(1.3f, -0.1f, 0), new(1.3f, 1.15f, 0), 0.1f, sides: 6))
            .Cylinder(new(-1.5f, 0.82f, 0), new(1.5f, 0.86f, 0), 0.07f, sides: 5)
            .Cylinder(new(-1.5f, 0.42f, 0), new(1.5f, 0.4f + 0.05f * i, 0), 0.07f, sides: 5)
            .Plain(Snow).Box(new(0, 0.95f, 0), new(2.6f, 0.1f, 0.16f), 0.04f)),
        new(2.7f, 1, 0.2f), 30, Substance.Wood);

    private static Mesh BuildMast()
    {
        var b = new MeshBuilder().Vary(0.03f);
        const int floors = 6;
        for (var i = 0; i < floors; i++)
        {
            var low = i * 1.8f;
            var high = low + 1.8f;
            // Each floor's top is as wide as the next one's foot: 1.15 to 1.0, then 1.0 to 0.85,
            // and so on to 0.25 at 6 * 1.8 = 10.8, where the pole starts.
            var wide = 1.15f - i * 0.15f;
            var narrow = wide - 0.15f;
            b.Plain(i % 2 == 0 ? Red : White);
            for (var corner = 0; corner < 4; corner++)
            {
                // The corners go round the square, so the next one is a neighbour. That keeps the
                // diagonal and the top rail in one face instead of crossing the middle.
                var (x, z) = corner switch { 0 => (-1, -1), 1 => (1, -1), 2 => (1, 1), _ => (-1, 1) };
                var (nextX, nextZ) = corner switch { 0 => (1, -1), 1 => (1, 1), 2 => (-1, 1), _ => (-1, -1) };
                b.Cylinder(new(x * wide, low, z * wide), new(x * narrow, high, z * narrow), 0.13f, sides: 5);
                b.Cylinder(new(x * wide, low, z * wide), new(nextX * narrow, high, nextZ * narrow), 0.075f, sides: 4);
                b.Cylinder(new(x * narrow, high, z * narrow), new(nextX * narrow, high, nextZ * narrow), 0.075f, sides: 4);
            }
        }
        b.Plain(0x5F6A78).Cylinder(new(0, 10.8f, 0), new(0, 12.4f, 0), 0.07f, sides: 5);
        b.Plain(White)
            .Cylinder(new(0.4f, 8.2f, 0.2f), new(0.75f, 8.3f, 0.35f), 0.7f, sides: 10)
            .Cylinder(new(-0.4f, 9.4f, 0.1f), new(-0.7f, 9.5f, 0.3f), 0.55f, sides: 10);
        return b.Build("radio mast");
    }

    private static Mesh BuildDish()
    {
        var b = new MeshBuilder().Vary(0.02f);
        const int sides = 16;
        // Listed from the middle outwards. The first ring leaves a hole of radius 0.25, which the
        // hub of radius 0.4 at the end of the method covers.
        ReadOnlySpan<(float Radius, float Depth)> rings = [(0.25f, 0), (1.1f, 0.16f), (1.9f, 0.5f), (2.5f, 0.98f)];
        for (var i = 0; i < sides; i++)
        {
            for (var ring = 0; ring + 1 < rings.Length; ring++)
            {
                // Side 16 lies a full turn from side 0, so the last facets close on the first. As
                // 16 is even, the two shades alternate across that seam too.
                var a = On(i, rings[ring]);
                var c = On(i + 1, rings[ring]);
                var d = On(i + 1, rings[ring + 1]);
                var e = On(i, rings[ring + 1]);
                // The same corners in reverse order make the grey back of the dish.
                b.Plain((i + ring) % 2 == 0 ? 0xFAFCFF : 0xE6EDF6).Facet(a, e, d, c).Plain(0x8E9AAE).Facet(a, c, d, e);
            }
        }
        b.Plain(0x7888A6);
        for (var i = 0; i < sides; i++)
            b.Cylinder(On(i, rings[^1]), On(i + 1, rings[^1]), 0.08f, sides: 5);
        b.Plain(0x5F6A78);
        // The legs stand on sides 2, 7 and 12 of the third ring and meet at the red ball. 16 can't
        // be divided by 3, so the gaps are 5, 5 and 6 sides.
        for (var leg = 0; leg < 3; leg++)
            b.Cylinder(On(leg * 5 + 2, rings[2]), new(0, 0, 2), 0.05f, sides: 4);
        return b.Plain(Red)
            .Ball(new(0, 0, 2), 0.2f, 0, false)
            .Plain(0x5F6A78)
            .Cylinder(new(0, 0, -0.5f), new(0, 0, 0.1f), 0.4f, sides: 8)
            .Build("dish");

        static Vector3 On(int side, (float Radius, float Depth) ring)
        {
            var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
            return new Vector3(cosine * ring.Radius, sine * ring.Radius, ring.Depth);
        }
    }

    private static Mesh BuildSteamer()
    {
        var b = new MeshBuilder().Vary(0.03f);
        // In the outline, the first number runs along z and the second is the height. The bow is
        // at positive z, where the deck rises from 1 to 1.7.
        b.Plain(0x1F2A40).Extrude(
            new(0, 0, 0), 3, 0.2f, new(-4.2f, -0.3f), new(-4.6f, 1), new(2.8f, 1), new(4.9f, 1.7f), new(3.8f, -0.3f));
        // Follows the deck line of the hull. At 3.15 it is 0.075 wider on each side, so its faces
        // don't coincide with the hull's.
        b.Plain(White).Extrude(
            new(0, 0, 0), 3.15f, 0.06f, new(-4.62f, 1), new(-4.66f, 1.22f), new(2.8f, 1.22f), new(4.95f, 1.92f), new(4.9f, 1.7f),
            new(2.8f, 1));
        b.Plain(Snow).Box(new(0, 1.25f, -0.9f), new(2.7f, 0.14f, 7), 0.05f);
        b.Plain(0xC98A2E)
            .Box(new(0, 1.85f, -1.2f), new(2, 1.2f, 3.4f), 0.06f)
            .Plain(Snow)
            .Box(new(0, 2.52f, -1.2f), new(2.3f, 0.2f, 3.8f), 0.07f);
        b.Plain(White)
            .Box(new(0, 3.1f, -0.3f), new(1.7f, 1, 1.5f), 0.06f)
            .Plain(Snow)
            .Box(new(0, 3.7f, -0.3f), new(2, 0.2f, 1.8f), 0.07f);
        b.Plain(Red)
            .Cylinder(new(0, 2.5f, -2.1f), new(0, 4.5f, -2.2f), 0.42f, sides: 9)
            .Plain(0x22262E)
            .Cylinder(new(0, 4.5f, -2.2f), new(0, 4.9f, -2.22f), 0.46f, sides: 9);
        b.Plain(Wood)
            .Cylinder(new(0, 1.2f, 2.4f), new(0, 5, 2.4f), 0.1f, 0.06f, 6)
            .Cylinder(new(0, 2, 2.4f), new(0, 3.3f, 4.6f), 0.05f, sides: 5);
        return b.Build("steamer");
    }

    private static Mesh BuildPortholes()
    {
        var b = new MeshBuilder().Vary(0).Plain(0xE08A2A);
        b.BothSides(static side =>
        {
            // The cabin's wall in BuildSteamer is at x = 1 and that of the upper house at 0.85, so
            // panes centred at 1.01 and 0.86 stand out by 0.04. The four centres run from z =
            // -2.45 to 0.1, within the cabin's -2.9 to 0.5.
            for (var i = 0; i < 4; i++)
                side.Box(new(1.01f, 1.9f, -2.45f + i * 0.85f), new(0.06f, 0.42f, 0.5f), 0.02f);
            side.Box(new(0.86f, 3.15f, -0.3f), new(0.06f, 0.4f, 0.9f), 0.02f);
        });
        return b.Box(new(0, 3.15f, 0.46f), new(1.2f, 0.4f, 0.06f), 0.02f).Build("portholes");
    }
}
