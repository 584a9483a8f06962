/*
 * Builds the meshes of the desert's plants, rocks and skulls once, when the class is first used.
 * Prop.Variants calls a builder with an index for each variant, and the index changes counts,
 * sizes or angles. Things with a size of their own become a Prop or LooseProp, which GulchScenery
 * puts down one by one. The bare mesh arrays are for its Carpet, which strews them in great
 * numbers.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>The plants, rocks and skulls of the desert.</summary>
internal static class DesertThings
{
    public static readonly LooseProp Saguaro = new(
        Prop.Variants(4, 0x5E8F55, 0x78A45C, BuildSaguaro), new(0.7f, 3, 0.7f), 90, Substance.Plant);

    /// <summary>
    /// The index isn't used, so all five variants have the same radius and differ only in what
    /// Prop.Variants itself varies.
    /// </summary>
    public static readonly Prop Boulder = new(
        Prop.Variants(5, 0xB8623F, 0xD98E5C, static (b, i) => Boulders(b, 1.15f)), new(2.6f, 2.4f, 2.6f), IsRound: true);

    public static readonly Prop Pillar = new(Prop.Variants(3, BuildPillar), new(4.4f, 5, 4.4f), IsRound: true);

    /// <summary>A cactus with flat pads and fruit on their edges.</summary>
    public static readonly LooseProp PricklyPear = new(Prop.Variants(3, 0x6E9B57, 0x86AD62, static (b, i) =>
    {
        for (var pad = 0; pad < 5 + i; pad++)
        {
            // Pads stand in rows of three. The integer division pad / 3 gives the row, so pads 0
            // to 2 are at height 0.35, pads 3 to 5 at 0.9, and the seventh pad of the last variant
            // at 1.45.
            var at = new Vector3((pad % 3 - 1) * 0.42f, 0.35f + pad / 3 * 0.55f, (pad % 2 - 0.5f) * 0.25f);
            b.At(at, pad * 47).Ball(default, 0.36f, 0.08f, true, 1.25f);
        }
        // Home ends the placing by At. Without it, the fruit would be placed relative to the last
        // pad.
        return b.Home().Plain(0xE86F8E).Ball(new(0.4f, 1.4f, 0), 0.1f, 0, false)
            .Ball(new(-0.35f, 1.3f, 0.15f), 0.1f, 0, false);
    }), new(1.1f, 1.2f, 0.8f), 50, Substance.Plant);

    public static readonly LooseProp DeadTree = new(Prop.Variants(3, static (b, i) =>
    {
        b.Plain(0x8F7A66).Cylinder(new(0, -0.2f, 0), new(0.25f, 2.2f, 0), 0.24f, 0.15f, 7);
        for (var branch = 0; branch < 4 + i; branch++)
        {
            // A step of 2.1 radians is about a third of a turn, so the fourth branch points almost
            // the same way as the first, but starts 0.75 higher.
            var (sine, cosine) = MathF.SinCos(branch * 2.1f + i);
            var from = new Vector3(0.12f, 1.2f + branch * 0.25f, 0);
            var to = from + new Vector3(sine * 1.1f, 0.8f, cosine * 1.1f);
            b.Cylinder(from, to, 0.11f, 0.06f, 5)
                .Cylinder(to, to + new Vector3(cosine * 0.5f, 0.5f, sine * 0.5f), 0.06f, 0.01f, 4);
        }
        return b;
    }), new(0.5f, 2.6f, 0.5f), 90, Substance.Wood);

    /// <summary>
    /// Only one horn is written out, because BothSides makes its mirror image.
    /// </summary>
    public static readonly Mesh[] Skulls = Prop.Variants(1, static (b, _) => b.Plain(0xF1E7CF)
        .Block(new(0, 0, 0), new(0.3f, 0.5f), new(0.36f, 0.5f), 0.26f, 0.05f)
        .BothSides(static side => side.Cylinder(new(0.15f, 0.2f, -0.15f), new(0.5f, 0.32f, -0.12f), 0.06f, 0.05f, 5)
            .Cylinder(new(0.5f, 0.32f, -0.12f), new(0.62f, 0.6f, 0), 0.05f, 0.01f, 5)));

    public static readonly Mesh[] Tufts = Prop.Variants(3, 0xC9B45E, 0xA8A557, static (b, i) =>
    {
        for (var blade = 0; blade < 6; blade++)
        {
            var (sine, cosine) = MathF.SinCos(blade * 2.4f + i);
            var root = new Vector3(sine * 0.12f, -0.05f, cosine * 0.12f);
            // The tip is 2.6 times as far out as the root, so the blades spread. The root's depth
            // of 0.05 grows as well, which puts the tips at heights of 0.22, 0.32 and 0.42.
            b.Cylinder(root, root * 2.6f + new Vector3(0, 0.35f + 0.1f * (blade % 3), 0), 0.05f, 0, 3);
        }
        return b;
    });

    public static readonly Mesh[] Pebbles = Prop.Variants(3, 0xB5744C, 0xD9A06C, static (b, i) => b.Rock(default, 0.2f + 0.1f * i)
        .Rock(new(0.45f, 0, 0.2f), 0.14f));

    public static readonly Mesh[] Shrubs = Prop.Variants(2, 0x9AA35C, 0x7F9455, static (b, i) =>
        b.Bush(default, 0.45f + 0.12f * i)
            .Bush(new(0.5f, 0, 0.2f), 0.3f));

    private static MeshBuilder BuildSaguaro(MeshBuilder b, int index)
    {
        // The four variants are 2.5, 2.85, 3.2 and 3.55 high, though they share the size of 3
        // given to Saguaro.
        var height = 2.5f + 0.35f * index;
        b.Turned(
            new(0, -0.2f, 0), new(0, 9, 0), 7, new(0, 0.3f), new(0.6f, 0.36f), new(height - 0.3f, 0.33f), new(height, 0.12f));
        // Indices 0 to 3 give one, two, three and one arm. Each arm starts 0.35 higher than the
        // one before, so arms don't leave the trunk at the same height.
        for (var arm = 0; arm < 1 + index % 3; arm++)
        {
            var (sine, cosine) = MathF.SinCos(arm * 2.6f + index);
            var out1 = new Vector3(sine, 0, cosine);
            var elbow = new Vector3(0, 1.1f + 0.35f * arm, 0) + out1 * 0.75f;
            b.Cylinder(new(0, elbow.Y - 0.1f, 0), elbow, 0.2f, sides: 6, bevel: 0.05f);
            b.Turned(
                elbow - new Vector3(0, 0.2f, 0), elbow + Vector3.UnitY * 3, 6, new(0, 0.15f), new(0.15f, 0.22f),
                new(0.9f, 0.2f), new(1.1f, 0.08f));
        }
        return b.Plain(0xE86F8E).Ball(new(0, height, 0), 0.12f, 0, false);
    }

    /// <summary>
    /// The ball's middle is only 0.35 radii above the ground, so its lower part is buried and no
    /// gap shows on a slope.
    /// </summary>
    private static MeshBuilder Boulders(MeshBuilder b, float radius) =>
        b.Ball(new(0, radius * 0.35f, 0), radius * 1.15f, 0.28f, true, 0.85f)
            .Rock(new(radius, 0, radius * 0.5f), radius * 0.45f)
            .Rock(new(-radius * 0.9f, 0, radius * 0.7f), radius * 0.32f);

    // A pillar of rock in layers. Every second layer is narrower.
    private static MeshBuilder BuildPillar(MeshBuilder b, int index)
    {
        int[] layers = [0xB0583A, 0xD08355, 0xBF6442, 0xE0A06C, 0xC96F47];
        var y = -0.3f;
        // The fixed seed gives each variant the same shape in every run. An added draw changes all
        // layers after it.
        var random = new RandomSource(index + 5);
        for (var i = 0; i < 5; i++)
        {
            var width = (i % 2 == 0 ? 2 : 1.6f) - i * 0.1f + random.Between(0, 0.25f);
            var height = random.Between(0.8f, 1.3f);
            b.Plain(layers[(i + index) % 5]).Cylinder(
                new(random.Between(-0.15f, 0.15f), y, 0), new(0, y + height, random.Between(-0.15f, 0.15f)), width,
                width * 0.94f, 9, 0.14f);
            // Each layer sinks 0.05 into the one below, so no gap opens between them. With the
            // start at -0.3, the top ends up between 3.5 and 6.
            y += height - 0.05f;
        }
        return b.Plain(0xD08355).Rock(new(2.2f, 0, 0.6f), 0.6f)
            .Rock(new(-1.4f, 0, 1.9f), 0.45f);
    }
}
