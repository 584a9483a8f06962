/*
 * Models the small street objects as shared static meshes. Prop.Variants runs a lambda for each
 * variant with a builder and the variant's index i, and the builder that the lambda returns
 * becomes the mesh. Where two colours are passed to Variants, shapes drawn before the first Plain
 * use the variant's colour. Most results are wrapped in a LooseProp with a size and a Substance,
 * while cobbles and leaves stay bare meshes.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>Small things in the streets and yards. Tanks can drive over all of them.</summary>
internal static class StreetThings
{
    /// <summary>
    /// Post, lantern and cap are stacked: the lantern starts at the post's end at 3.1 and the cap
    /// at the lantern's top, 3.1 + 0.5 = 3.6.
    /// </summary>
    public static readonly LooseProp Lamp = new(
        Prop.Variants(1, static (b, _) => b
            .Plain(0x22222E)
            .Cylinder(default, new(0, 0.5f, 0), 0.2f, 0.12f, 8)
            .Cylinder(default, new(0, 3.1f, 0), 0.08f, 0.06f, 6)
            .Plain(0xFFCF7A).Block(new(0, 3.1f, 0), new(0.3f, 0.3f), new(0.46f, 0.46f), 0.5f, 0.03f)
            .Plain(0x22222E).Block(new(0, 3.6f, 0), new(0.6f, 0.6f), new(0.1f, 0.1f), 0.28f, 0.02f)),
        new(0.3f, 3.5f, 0.3f), 70, Substance.Wood);

    /// <summary>
    /// The body must come before Plain, or it would lose the variant's colour to the dark hoops.
    /// </summary>
    public static readonly LooseProp Cask = new(
        Prop.Variants(2, 0x8A5A42, 0x4A6A8A, static (b, _) => b
            .Turned(default, new(0, 9, 0), 10, new(0, 0.34f), new(0.5f, 0.44f), new(1, 0.34f))
            .Plain(0x33333F)
            .Cylinder(new(0, 0.22f, 0), new(0, 0.3f, 0), 0.42f, sides: 10)
            .Cylinder(new(0, 0.7f, 0), new(0, 0.78f, 0), 0.42f, sides: 10)),
        new(0.8f, 1, 0.8f), 30, Substance.Wood);

    /// <summary>
    /// The back is at negative z, so whoever sits here faces along z.
    /// </summary>
    public static readonly LooseProp Bench = new(
        Prop.Variants(1, static (b, _) => b
            .Plain(0x7A4E3A)
            .Box(new(0, 0.5f, 0), new(1.8f, 0.1f, 0.5f), 0.03f)
            .Box(new(0, 0.86f, -0.24f), new(1.8f, 0.36f, 0.08f), 0.03f)
            .Plain(0x22222E).BothSides(static side => side.Box(new(0.75f, 0.25f, 0), new(0.1f, 0.5f, 0.46f), 0.02f))),
        new(1.8f, 0.8f, 0.5f), 30, Substance.Wood);

    /// <summary>A signal that marks a railway crossing.</summary>
    public static readonly LooseProp Signal = new(
        Prop.Variants(1, static (b, _) => b
            .Plain(0xD9D0D0).Cylinder(default, new(0, 2.6f, 0), 0.09f, sides: 6)
            .Placed(Matrix4x4.CreateRotationZ(0.78f) * Matrix4x4.CreateTranslation(0, 2.5f, 0.05f))
            .Plain(0xC9442F)
            .Box(default, new(1.5f, 0.22f, 0.08f), 0.02f)
            .Placed(Matrix4x4.CreateRotationZ(-0.78f) * Matrix4x4.CreateTranslation(0, 2.5f, 0.07f))
            .Plain(0xEFE6E0)
            .Box(default, new(1.5f, 0.22f, 0.08f), 0.02f)
            .Home()),
        new(0.3f, 2.8f, 0.3f), 50, Substance.Wood);

    /// <summary>A small dark tree in a ring of stones.</summary>
    public static readonly LooseProp Tree = new(
        Prop.Variants(3, 0x37506A, 0x466070, static (b, i) =>
            b.Broadleaf(default, 3.4f + i * 0.4f)
                .Plain(0x8A8AA0)
                .Cylinder(default, new(0, 0.25f, 0), 0.8f, sides: 9, bevel: 0.05f)),
        new(0.6f, 3, 0.6f), 120, Substance.Plant);

    /// <summary>
    /// The index only lengthens the stone, to 0.5, 0.64 or 0.78. The underside is at -0.01,
    /// slightly in the ground, so that no gap shows.
    /// </summary>
    public static readonly Mesh[] Cobbles = Prop.Variants(3, 0x84849E, 0x565670, static (b, i) =>
        b.Box(new(0, 0.02f, 0), new(0.5f + 0.14f * i, 0.06f, 0.34f), 0.02f));

    /// <summary>
    /// Only the second leaf moves with the index, by 0.1 along z.
    /// </summary>
    public static readonly Mesh[] Leaves = Prop.Variants(3, 0x8A5A42, 0x6A6A84, static (b, i) =>
        b.Box(new(0, 0.03f, 0), new(0.22f, 0.03f, 0.16f), 0).Box(new(0.3f, 0.03f, 0.1f * i), new(0.16f, 0.03f, 0.12f), 0));
}
