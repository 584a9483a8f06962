using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Marks the place on the ground that a player has tapped or clicked to fire at: four bars that point to the middle.
/// </summary>
public static class AimMark
{
    public static readonly Template Template = new(nameof(AimMark), static mark => mark.Add<MeshRenderer>(renderer =>
    {
        var builder = new MeshBuilder().Vary(0);
        for (var side = 0; side < 4; side++)
        {
            // A dark edge, so that the mark is also seen on sand and snow.
            builder.At(Vector3.Zero, side * 90)
                .Plain(0x3A3028).Box(new Vector3(0, 0, 1.3f), new Vector3(0.52f, 0.04f, 1.2f), 0.02f)
                .Plain(0xFFF3D0).Box(new Vector3(0, 0.04f, 1.3f), new Vector3(0.34f, 0.05f, 1.02f), 0.02f);
        }
        builder.Home().Plain(0xF0743A).Cylinder(Vector3.Zero, new Vector3(0, 0.06f, 0), 0.26f, sides: 10);
        renderer.Mesh = builder.Build("aim mark");
        renderer.CastsShadow = false;
    }));

    /// <summary>
    /// A larger mark, which shows where a shot would land while the player holds the fire button to make the shot stronger.
    /// </summary>
    public static readonly Template Landing = new("LandingMark", static mark =>
    {
        var bars = Template.Original.Copy(mark);
        bars.LocalScale = new Vector3(1.2f, 1, 1.2f);
        bars.Active = true;
    });
}
