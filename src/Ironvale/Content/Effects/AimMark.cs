using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>Marks the place on the ground that a player has tapped to fire at: four bars that point to the middle.</summary>
public static class AimMark
{
    public static readonly Template Template = new(nameof(AimMark), static mark => mark.Add<MeshRenderer>(renderer =>
    {
        var builder = new MeshBuilder().Vary(0).Plain(0xFFF3D0);
        for (var side = 0; side < 4; side++)
            builder.At(Vector3.Zero, side * 90).Box(new Vector3(0, 0, 0.85f), new Vector3(0.2f, 0.05f, 0.7f), 0.02f);
        renderer.Mesh = builder.Build("aim mark");
        renderer.CastsShadow = false;
    }));

    /// <summary>A larger mark, which shows where a shot that is being charged would land.</summary>
    public static readonly Template Landing = new("LandingMark", static mark =>
    {
        var bars = Template.Original.Copy(mark);
        bars.LocalScale = new Vector3(1.45f, 1, 1.45f);
        bars.Active = true;
    });
}
