using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>What shines by itself, such as windows at dusk: a mesh of its own, in darker colours than it shows.</summary>
internal static class Lit
{
    public static readonly Material Material = new("lit") { Emission = 1 };

    private static readonly Color Warm = Color.FromRgb(0xFF9A3A);

    /// <summary>A lamp's light around a point of something's own space.</summary>
    public static void AddLamp(SceneObject to, Vector3 at, float range = 9, float intensity = 1, Color? colour = null)
    {
        if (Window.IsOpen)
            new SceneObject("Lamp", to) { LocalPosition = at }
                .Add(new PointLight { Colour = colour ?? Warm, Range = range, Intensity = intensity });
    }
}
