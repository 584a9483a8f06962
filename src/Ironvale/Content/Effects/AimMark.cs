using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Marks the place on the ground that a player has tapped or clicked to fire at: four bars that point to the middle.
/// </summary>
public static class AimMark
{
    public static readonly Template Template = new(nameof(AimMark), static mark =>
    {
        mark.Layer = GameLayers.Signs;
        mark.Add(new MeshRenderer { Mesh = Template.Share(BuildCross), CastsShadow = false });
        // The frame is large enough for every vehicle.
        new SceneObject("Frame", mark) { Active = false, LocalScale = new Vector3(1.5f, 1, 1.5f), Layer = GameLayers.Signs }
            .Add(new MeshRenderer { Mesh = Frame, CastsShadow = false });
    });

    /// <summary>
    /// A larger mark, which shows where a shot would land while the player holds the fire button to make the shot stronger.
    /// </summary>
    public static readonly Template Landing = new("LandingMark", static mark =>
    {
        var bars = Template.Make(mark);
        bars.LocalScale = new Vector3(1.2f, 1, 1.2f);
        bars.Active = true;
    });

    /// <summary>
    /// The shape of the larger mark around an enemy: four corners. They float at half the height of a tank, where the tank hides
    /// the least of them.
    /// </summary>
    public static readonly Mesh Frame = BuildFrame();

    private static Mesh BuildCross()
    {
        var builder = new MeshBuilder().Vary(0);
        for (var side = 0; side < 4; side++)
            AddBar(builder.At(Vector3.Zero, side * 90), 1.3f);
        return builder.Home().Plain(0xF0743A).Cylinder(Vector3.Zero, new Vector3(0, 0.06f, 0), 0.26f, sides: 10)
            .Build("aim mark");
    }

    private static Mesh BuildFrame()
    {
        var builder = new MeshBuilder().Vary(0);
        for (var side = 0; side < 4; side++)
        {
            var corner = Vector3.Transform(new Vector3(0, 1.2f, 2.8f), Rotations.FromEuler(0, side * 90, 0));
            AddBar(builder.At(corner, side * 90 + 45), -0.43f);
            AddBar(builder.At(corner, side * 90 - 45), -0.43f);
        }
        return builder.Home().Build("aim frame");
    }

    // The bar has a dark edge, so that it is also seen on sand and snow.
    private static void AddBar(MeshBuilder builder, float z) => builder
        .Plain(0x3A3028).Box(new Vector3(0, 0, z), new Vector3(0.52f, 0.04f, 1.2f), 0.02f)
        .Plain(0xFFF3D0).Box(new Vector3(0, 0.04f, z), new Vector3(0.34f, 0.05f, 1.02f), 0.02f);
}
