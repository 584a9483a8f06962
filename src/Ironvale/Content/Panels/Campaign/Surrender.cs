using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>What a victory adds to the battlefield: a white flag for each enemy that is left, and a light on the winner.</summary>
internal static class Surrender
{
    /// <summary>A white flag that stands on the turret of a vehicle.</summary>
    public static readonly Template Flag = new("WhiteFlag", static flag => flag.Add(new MeshRenderer
    {
        Mesh = new MeshBuilder().Vary(0)
            .Plain(0xC9B48C).Cylinder(new(0, 1, 0), new(0, 4.6f, 0), 0.06f, sides: 6)
            .Plain(0xF8FAFF).Box(new(0.72f, 3.95f, 0), new(1.4f, 0.95f, 0.06f), 0.02f)
            .Build("white flag"),
    }));

    public static readonly Template Spotlight = new("Spotlight", static light =>
        light.Add(new PointLight { Colour = Color.FromRgb(0xFFE2B0), Range = 14, Intensity = 0.7f }));
}
