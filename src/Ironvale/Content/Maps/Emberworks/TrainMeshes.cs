/*
 * Models the locomotive and the ladle car, each as a dark body and a separate mesh of glowing
 * parts. SlagTrain hangs the glow under the body without an offset and gives it another material,
 * so both meshes share one set of coordinates and must be changed together. Heights count from the
 * rails at 0.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>The cars of the slag train. They face along z.</summary>
internal static class TrainMeshes
{
    private const int Black = 0x2E2E44;

    public static readonly Mesh Locomotive = BuildLocomotive();

    /// <summary>
    /// The windows begin at x 1, the cabin's wall, and the headlamp at z 3.05, where the boiler's
    /// front plate ends.
    /// </summary>
    public static readonly Mesh Cabin = new MeshBuilder().Vary(0).Plain(0xE0A040)
        .BothSides(static side => side.Box(new(1.03f, 2.3f, -1.7f), new(0.06f, 0.8f, 1.1f), 0.01f))
        .Box(new(0, 1.5f, 3.1f), new(0.6f, 0.6f, 0.1f), 0.02f)
        .Build("lights of the train");

    public static readonly Mesh Ladle = BuildLadle();

    /// <summary>
    /// The surface ends at 2.44, just above the ladle's rim at 2.4, so the slag can be seen from
    /// the side.
    /// </summary>
    public static readonly Mesh Slag = new MeshBuilder()
        .Vary(0.04f)
        .Plain(0xE89A34)
        .Cylinder(new(0, 2.3f, 0), new(0, 2.44f, 0), 0.98f, sides: 12)
        .Build("slag");

    private static Mesh BuildLocomotive()
    {
        var b = new MeshBuilder().Vary(0.04f);
        b.Plain(Black).Box(new(0, 0.8f, 0), new(1.8f, 0.4f, 6.2f), 0.06f);
        b.Plain(0x3C4466).Cylinder(new(0, 1.7f, -0.8f), new(0, 1.7f, 2.9f), 0.82f, sides: 12, bevel: 0.08f);
        b.Plain(0x9A3E34).Cylinder(new(0, 1.7f, 2.9f), new(0, 1.7f, 3.05f), 0.84f, sides: 12);
        b.Plain(0x3C4466)
            .Box(new(0, 1.95f, -1.8f), new(2, 2, 1.9f), 0.07f)
            .Plain(Black)
            .Box(new(0, 3.05f, -1.8f), new(2.4f, 0.2f, 2.5f), 0.06f);
        b.Cylinder(new(0, 2.4f, 2.1f), new(0, 3.5f, 2.1f), 0.26f, 0.36f, 9)
            .Plain(0xB9852F)
            .Cylinder(new(0, 2.4f, 0.6f), new(0, 2.85f, 0.6f), 0.32f, 0.2f, 9);
        return AddWheels(b, -2, -0.5f, 1, 2.3f).Build("slag locomotive");
    }

    private static Mesh BuildLadle()
    {
        var b = new MeshBuilder().Vary(0.04f);
        b.Plain(Black).Box(new(0, 0.75f, 0), new(1.7f, 0.3f, 4.4f), 0.05f);
        b.Plain(0x8A4A3E)
            .Cylinder(new(0, 0.95f, 0), new(0, 2.3f, 0), 0.8f, 1.12f, 12, 0.05f)
            .Plain(0x5A3430)
            .Cylinder(new(0, 2.1f, 0), new(0, 2.4f, 0), 1.2f, sides: 12, bevel: 0.04f);
        b.Plain(0x55556A).BothSides(static side => side.Box(new(1.2f, 1.5f, 0), new(0.2f, 1.4f, 0.5f), 0.03f));
        return AddWheels(b, -1.5f, 1.5f).Build("ladle car");
    }

    /// <summary>
    /// Adds a pair of wheels for each z in places. Their radius equals the height of their centres,
    /// 0.5, so they touch the rails at 0. The builder keeps the wheels' colour afterwards, so
    /// shapes added later need their own Plain.
    /// </summary>
    private static MeshBuilder AddWheels(MeshBuilder b, params float[] places) => b.BothSides(side =>
    {
        foreach (var z in places)
            side.Plain(0x6E3A34).Cylinder(new(0.75f, 0.5f, z), new(0.95f, 0.5f, z), 0.5f, sides: 11, bevel: 0.05f);
    });
}
