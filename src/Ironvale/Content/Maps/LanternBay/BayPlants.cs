/*
 * Holds the plant models that BayScenery places, in three forms: props that stand still, loose
 * props that can be knocked down, and bare mesh arrays that a Carpet strews in large numbers.
 * Nearly all come from Prop.Variants, whose callback uses the variant's index to change height,
 * size or angle. Fields are initialised from top to bottom, which matters where one uses another.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>The plants of Lantern Bay. Tanks can knock down all trees that they can reach.</summary>
internal static class BayPlants
{
    /// <summary>Trees without a collider, for places that tanks can't reach.</summary>
    public static readonly Prop Firs = new(Prop.Variants(4, 0x3C7A48, 0x55925A, static (b, i) => b
        .Conifer(default, 4 + i * 0.6f)));

    public static readonly Prop Hedge = new(Prop.Variants(3, 0x5E8F42, 0x79A84C, static (b, i) => b.Bush(new(-0.7f, 0.1f, 0), 1)
        .Bush(new(0.7f, 0.1f, 0.1f * i), 1.1f)
        .Bush(new(0, 0.5f, -0.2f), 0.9f)));

    /// <summary>
    /// Shares its meshes with Firs, so Firs has to stay declared above this field; otherwise it
    /// would still be null here.
    /// </summary>
    public static readonly LooseProp Fir = Tree(Firs.Looks);
    public static readonly LooseProp Oak = Tree(Prop.Variants(3, 0x6FA044, 0x8DB652, static (b, i) => b
        .Broadleaf(default, 3.8f + i * 0.5f)));

    /// <summary>Trees in autumn colours.</summary>
    public static readonly LooseProp Maple = Tree(Prop.Variants(3, 0xE0863A, 0xE9B84A, static (b, i) => b
        .Broadleaf(default, 3.6f + i * 0.4f)));

    public static readonly Prop Boulder = new(Prop.Variants(4, 0x8F8C86, 0xB3AEA4, static (b, _) => b
        .Ball(new(0, 0.35f, 0), 1.3f, 0.28f, true, 0.85f)
        .Rock(new(1.2f, 0, 0.5f), 0.5f)
        .Plain(0x8CA957).Ball(new(-0.1f, 1.2f, 0), 0.7f, 0.3f, true, 0.3f)), new(2.6f, 2.2f, 2.6f), IsRound: true);

    public static readonly Mesh[] Bushes = Prop.Variants(3, 0x5E9440, 0x7DA84C, static (b, i) => b.Bush(default, 0.5f + 0.14f * i)
        .Bush(new(0.55f, 0, 0.25f), 0.36f));

    /// <summary>
    /// Blades are 2.4 radians (about 137 degrees) apart, so none stand in line. Roots start 0.03
    /// below the ground, and tips lean out from 0.1 to 0.24.
    /// </summary>
    public static readonly Mesh[] Grass = Prop.Variants(3, 0x9CBF5C, 0x6F9F48, static (b, i) =>
    {
        for (var blade = 0; blade < 5; blade++)
        {
            var (sine, cosine) = MathF.SinCos(blade * 2.4f + i);
            var root = new Vector3(sine * 0.1f, -0.03f, cosine * 0.1f);
            b.Cylinder(root, root * 2.4f + new Vector3(0, 0.3f + 0.08f * (blade % 3), 0), 0.045f, 0, 3);
        }
        return b;
    });

    public static readonly Mesh[] Poppies =
        Flowers(0xE2513F), Daisies = Flowers(0xFBF6E8), Cornflowers = Flowers(0x5A7FD0), Buttercups = Flowers(0xF2C14E);

    /// <summary>
    /// The stem, petals and centre all add the same 0.15 * i, so the head stays on its stem in each
    /// variant.
    /// </summary>
    public static readonly Mesh[] Sunflowers = Prop.Variants(2, static (b, i) => b.Plain(0x6F9A48)
        .Cylinder(default, new(0.04f, 1.1f + 0.15f * i, 0), 0.05f, sides: 4)
        .Plain(0xF4C23B).Cylinder(new(0.04f, 1.1f + 0.15f * i, -0.02f), new(0.1f, 1.16f + 0.15f * i, 0.12f), 0.3f, 0.26f, 9)
        .Plain(0x6B4430).Cylinder(new(0.1f, 1.15f + 0.15f * i, 0.1f), new(0.12f, 1.17f + 0.15f * i, 0.15f), 0.15f, sides: 7)
        .Plain(0x7DA84C).Ball(new(0, 0.4f, 0), 0.16f, 0.2f, false, 0.5f));

    /// <summary>
    /// Roots reach 0.3 down because reeds stand in the shallows. Blade 0 ends at -0.36 + 1.2 = 0.84
    /// above the plant's origin, blade 2 at 1.24.
    /// </summary>
    public static readonly Mesh[] Reeds = Prop.Variants(2, 0xA9B35E, 0x8FA04E, static (b, i) =>
    {
        for (var blade = 0; blade < 7; blade++)
        {
            var (sine, cosine) = MathF.SinCos(blade * 2.4f + i);
            var root = new Vector3(sine * 0.22f, -0.3f, cosine * 0.22f);
            b.Cylinder(root, root * 1.2f + new Vector3(0, 1.2f + 0.2f * (blade % 3), 0), 0.05f, 0.01f, 3);
        }
        return b.Plain(0x7A5138).Cylinder(new(0.1f, 0.9f, 0), new(0.1f, 1.2f, 0), 0.07f, sides: 5);
    });

    /// <summary>
    /// The size is that of a trunk and is the same for each variant, however tall or wide its crown
    /// is.
    /// </summary>
    private static LooseProp Tree(Mesh[] looks) => new(looks, new Vector3(0.6f, 3, 0.6f), 140, Substance.Plant);

    private static Mesh[] Flowers(int petals) => Prop.Variants(2, (b, i) =>
    {
        // The stem ends at this same point, so blossom and stem stay joined when the index moves
        // it.
        var blossom = new Vector3(0.04f * i, 0.3f + 0.07f * i, 0);
        return b.Plain(petals).Ball(blossom, 0.1f, 0, false, 0.7f)
            .Plain(0x6F9A48).Cylinder(default, blossom, 0.02f, sides: 3);
    });
}
