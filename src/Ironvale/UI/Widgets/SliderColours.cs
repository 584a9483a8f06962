using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Colours the fill of a slider by its value.</summary>
internal static class SliderColours
{
    /// <param name="slider">The slider. Nothing changes if its fill has no graphic.</param>
    /// <param name="zero">The colour at the value 0.</param>
    /// <param name="full">The colour at the full value.</param>
    /// <param name="range">The full value.</param>
    public static void Colour(this Slider slider, Color zero, Color full, float range)
    {
        if (slider.Fill?.Object.Get<Graphic>() is { } fill)
            fill.Color = Color.Lerp(zero, full, Math.Clamp(slider.Value / range, 0, 1));
    }
}
