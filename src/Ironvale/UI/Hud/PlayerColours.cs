namespace Ironvale.UI.Hud;

/// <summary>Players' colours come by chance, and some are too dark to be read.</summary>
internal static class PlayerColours
{
    private const float k_leastLight = 0.75f;

    /// <summary>The same colour, as light as text on dark ground or with a dark edge must be.</summary>
    public static Color ForText(this Color colour)
    {
        var light = colour.R * 0.3f + colour.G * 0.59f + colour.B * 0.11f;
        return light >= k_leastLight
            ? colour
            : Color.Lerp(colour, Color.White, (k_leastLight - light) / (1 - light)).WithAlpha(colour.A);
    }
}
