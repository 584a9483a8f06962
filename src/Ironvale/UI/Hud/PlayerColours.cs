namespace Ironvale.UI.Hud;

/// <summary>Makes players' colours readable. Some of them are too dark for texts.</summary>
internal static class PlayerColours
{
    private const float k_leastLight = 0.78f;

    /// <summary>Returns the colour, lightened if necessary for text on a dark ground or with a dark edge.</summary>
    public static Color ForText(this Color colour)
    {
        var light = colour.R * 0.3f + colour.G * 0.59f + colour.B * 0.11f;
        return light >= k_leastLight
            ? colour
            : Color.Lerp(colour, Color.White, (k_leastLight - light) / (1 - light)).WithAlpha(colour.A);
    }
}
