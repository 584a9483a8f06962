/*
 * Makes the meshes of limbs, hips and boots once, when the class is initialised, and offers Trunk
 * and BareHead for builders that a caller already has. The meshes go through Make, whose painted
 * builder leaves the colour to the renderer until a shape asks for a fixed one with Plain, as the
 * belt does. Sizes depend on the distances in SoldierBones.Places, so change the two together.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

/// <summary>
/// The parts of the body that all soldiers share, each in the space of its bone. A part's colour is the paint of its renderer.
/// </summary>
internal static class Figure
{
    /// <summary>
    /// A block rises from its base, here from -0.29 to 0.08. The elbow is at -0.28 and the forearm
    /// reaches 0.03 above it, so the two overlap by 0.04 and leave no gap at the joint.
    /// </summary>
    public static readonly Mesh Arm = Make("arm", static b =>
        b.Block(new(0, -0.29f, 0), new(0.175f, 0.185f), new(0.225f, 0.23f), 0.37f, 0.045f));

    public static readonly Mesh Forearm = Make("forearm", static b => b
        .Block(new(0, -0.25f, 0), new(0.15f, 0.155f), new(0.175f, 0.185f), 0.28f, 0.03f)
        .Block(new(0, -0.25f, 0), new(0.175f, 0.18f), new(0.17f, 0.175f), 0.055f, 0.012f));

    public static readonly Mesh Hand = Make("hand", static b => b.Box(new(0, -0.07f, 0.01f), new(0.155f, 0.16f, 0.16f), 0.04f));

    /// <summary>The hips and the belt.</summary>
    public static readonly Mesh Hips = Make("hips", static b => b
        .Block(new(0, -0.12f, 0), new(0.4f, 0.28f), new(0.47f, 0.31f), 0.23f, 0.05f)
        .Plain(0x3A3230).Box(new(0, 0.085f, 0), new(0.485f, 0.075f, 0.325f), 0.015f)
        .Plain(0xD9B45A).Box(new(0, 0.085f, 0.168f), new(0.08f, 0.06f, 0.02f), 0.008f));

    public static readonly Mesh Thigh = Make("thigh", static b =>
        b.Block(new(0, -0.35f, 0), new(0.21f, 0.22f), new(0.25f, 0.28f), 0.42f, 0.05f));

    public static readonly Mesh Shin = Make("shin", static b =>
        b.Block(new(0, -0.3f, 0), new(0.19f, 0.2f), new(0.21f, 0.22f), 0.32f, 0.04f));

    /// <summary>
    /// The outline's lowest points are 0.1 below the foot's bone. At rest that bone is at 0.8 -
    /// 0.04 - 0.34 - 0.32 = 0.1, so the sole stands at height 0.
    /// </summary>
    public static readonly Mesh Boot = Make("boot", static b => b
        .Extrude(
            new(0, 0, 0), 0.22f, 0.04f, new(-0.13f, -0.1f), new(-0.13f, 0.1f), new(0.08f, 0.1f), new(0.12f, 0.02f),
            new(0.25f, 0), new(0.25f, -0.1f)));

    /// <summary>Adds a trunk with broad shoulders.</summary>
    public static MeshBuilder Trunk(this MeshBuilder b, int coat) =>
        b.Plain(coat).Block(new(0, -0.05f, 0), new(0.45f, 0.29f), new(0.57f, 0.34f), 0.56f, 0.08f);

    public static MeshBuilder BareHead(this MeshBuilder b, int skin) =>
        b.Plain(skin).Block(new(0, 0, 0.01f), new(0.37f, 0.34f), new(0.4f, 0.38f), 0.4f, 0.07f);

    private static Mesh Make(string name, Func<MeshBuilder, MeshBuilder> build) =>
        build(new MeshBuilder().Painted()).Build($"soldier's {name}");
}
