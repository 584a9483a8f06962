using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Blends the colour of a slider's fill.</summary>
internal static class SliderColours
{
    /// <param name="slider">Its fill is a panel or an image.</param>
    /// <param name="zero">At a value of 0.</param>
    /// <param name="full">At the whole range.</param>
    /// <param name="range">What counts as full.</param>
    public static void Colour(this Slider slider, Color zero, Color full, float range)
    {
        if (slider.Fill?.Object.Get<Graphic>() is { } fill)
            fill.Color = Color.Lerp(zero, full, Math.Clamp(slider.Value / range, 0, 1));
    }
}
