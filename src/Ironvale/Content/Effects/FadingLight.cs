using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>A light that begins at full strength whenever its object is enabled, and then fades.</summary>
public sealed class FadingLight : Component
{
    private PointLight light = null!;
    private double since;

    public Color Colour { get; set; }

    public float Intensity { get; set; }

    /// <summary>The range of the light, in metres.</summary>
    public float Range { get; set; }

    public float Seconds { get; set; }

    protected override void OnCreated() =>
        light = Object.Add(new PointLight { Colour = Colour, Intensity = 0, Range = Range });

    protected override void OnEnabled()
    {
        since = Clock.GameTime;
        light.Intensity = Intensity;
        light.Enabled = true;
    }

    protected override void OnFrame()
    {
        var left = 1 - (float)(Clock.GameTime - since) / Seconds;
        light.Intensity = Intensity * MathF.Max(0, left);
        light.Enabled = left > 0;
    }
}
