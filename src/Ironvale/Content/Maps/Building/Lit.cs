using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Parts that shine by themselves, such as windows at dusk. They need a mesh of their own, in colours darker than they should
/// look, since shining makes them brighter.
/// </summary>
internal static class Lit
{
    public static readonly Material Material = new("lit") { Emission = 1 };

    private static readonly Color Warm = Color.FromRgb(0xFF9A3A);

    /// <summary>Adds a lamp's light at a point in the space of an object.</summary>
    public static void AddLamp(SceneObject to, Vector3 at, float range = 9, float intensity = 1, Color? colour = null)
    {
        if (Window.IsOpen)
            new SceneObject("Lamp", to) { LocalPosition = at }
                .Add(new PointLight { Colour = colour ?? Warm, Range = range, Intensity = intensity });
    }
}
