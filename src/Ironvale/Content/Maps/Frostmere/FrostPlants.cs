/*
 * Builds the trees, rocks, snowdrifts and tufts that the scenery code puts on Frostmere, once when
 * the type is initialised. BuildFir makes each fir from a height and a seed, while the other
 * shapes are written inline. Firs, a Prop without a size, and Fir, a LooseProp, share the same
 * meshes, so a changed look shows in both. Firs must stay declared above Fir, because static
 * fields are initialised in the order of the text.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>The plants, rocks and snowdrifts of Frostmere.</summary>
internal static class FrostPlants
{
    private const int Snow = 0xF2F7FD;

    /// <summary>Trees without a collider, for places that tanks can't reach.</summary>
    public static readonly Prop Firs = new(Prop.Variants(4, static (b, i) => BuildFir(b, 4.2f + i * 0.7f, i)));

    public static readonly LooseProp Fir = new(Firs.Looks, new Vector3(0.6f, 3, 0.6f), 140, Substance.Plant);

    /// <summary>
    /// Variants 0 to 2 get the seeds 4 to 6, so no small fir repeats the seed of a tall one, which
    /// uses 0 to 3.
    /// </summary>
    public static readonly LooseProp SmallFir = new(
        Prop.Variants(3, static (b, i) => BuildFir(b, 2.4f + i * 0.3f, i + 4)), new Vector3(0.5f, 2, 0.5f), 60,
        Substance.Plant);

    public static readonly Prop Boulder = new(
        Prop.Variants(4, 0x7E8BA3, 0x98A4B8, static (b, _) => b
            .Ball(new(0, 0.35f, 0), 1.3f, 0.28f, true, 0.85f)
            .Rock(new(1.2f, 0, 0.5f), 0.5f)
            .Plain(Snow).Ball(new(-0.05f, 0.95f, 0), 1.02f, 0.2f, true, 0.5f)),
        new(2.6f, 2.2f, 2.6f), IsRound: true);

    public static readonly Mesh[] Tufts = Prop.Variants(3, 0xB9A98A, 0x9C9A92, static (b, i) =>
    {
        for (var blade = 0; blade < 5; blade++)
        {
            // A turn of 2.4 radians, about 137.5 degrees, from blade to blade spreads the five
            // without two falling in line.
            var (sine, cosine) = MathF.SinCos(blade * 2.4f + i);
            var root = new Vector3(sine * 0.1f, -0.03f, cosine * 0.1f);
            b.Cylinder(root, root * 2.6f + new Vector3(0, 0.34f + 0.08f * (blade % 3), 0), 0.035f, 0, 3);
        }
        return b;
    });

    public static readonly Mesh[] Drifts = Prop.Variants(3, 0xF7FAFE, 0xE9F1FA, static (b, i) => b
        .Ball(new(0, -0.12f, 0), 0.7f + 0.2f * i, 0.15f, true, 0.35f));

    public static readonly Mesh[] Pebbles = Prop.Variants(3, 0x8494AE, 0xA7B4C8, static (b, i) =>
        b.Rock(default, 0.16f + 0.06f * i));

    // A fir has layers of dark green branches. Snow lies only on the upper ones; on all of them it would look like stripes.
    private static MeshBuilder BuildFir(MeshBuilder b, float height, int variant)
    {
        var random = new RandomSource(variant);
        b.Plain(0x5B4230).Cylinder(new(0, -0.2f, 0), new(0, height * 0.25f, 0), height * 0.05f, height * 0.045f, 6);
        const int skirts = 4;
        for (var i = 0; i < skirts; i++)
        {
            // Each layer is 0.3 of the height tall but starts only 0.2 above the last, so they
            // overlap by a tenth. The top one ends at 0.73 + 0.3 = 1.03, around the ball at 1.02.
            var foot = height * (0.13f + 0.2f * i);
            var radius = height * (0.27f - 0.055f * i);
            var tall = height * 0.3f;
            var aside = random.InDisc() * height * 0.012f;
            var at = new Vector3(aside.X, foot, aside.Y);
            b.Plain(i % 2 == 0 ? 0x24504C : 0x2C5A56).Cylinder(
                at, at + new Vector3(0, tall * 0.5f, 0), radius, radius * 0.52f, 9);
            b.Plain(i < skirts - 2 ? 0x35695F : Snow).Cylinder(
                at + new Vector3(0, tall * 0.3f, 0), at + new Vector3(0, tall, 0), radius * 0.78f, radius * 0.1f, 9);
        }
        return b.Ball(new(0, height * 1.02f, 0), height * 0.03f, 0, false);
    }
}
