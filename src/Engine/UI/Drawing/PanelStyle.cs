namespace Ironvale.Engine.UI;

/// <summary>How a drawn panel looks. Widgets blend from one style to the next.</summary>
/// <param name="Top">Colour at the upper edge.</param>
/// <param name="Bottom">Colour at the lower edge; the two blend.</param>
/// <param name="Radius">Of the corners.</param>
/// <param name="Border">Colour of the edge line.</param>
/// <param name="BorderWidth">0 draws none.</param>
/// <param name="Shadow">Colour below the panel, a little lower; clear draws none.</param>
/// <param name="ShadowSize">How far the shadow reaches and softens.</param>
/// <param name="Shine">A lighter upper half, as on polished steel; its opacity at the top.</param>
public readonly record struct PanelStyle(
    Color Top, Color Bottom, float Radius = 0, Color Border = default, float BorderWidth = 0,
    Color Shadow = default, float ShadowSize = 0, float Shine = 0)
{
    public PanelStyle(Color colour, float radius = 0) : this(colour, colour, radius)
    {
    }

    public static PanelStyle Blend(in PanelStyle a, in PanelStyle b, float t) => t switch
    {
        <= 0 => a,
        >= 1 => b,
        _ => new PanelStyle(
            Color.Lerp(a.Top, b.Top, t), Color.Lerp(a.Bottom, b.Bottom, t), Mix(a.Radius, b.Radius, t),
            Color.Lerp(a.Border, b.Border, t), Mix(a.BorderWidth, b.BorderWidth, t),
            Color.Lerp(a.Shadow, b.Shadow, t), Mix(a.ShadowSize, b.ShadowSize, t), Mix(a.Shine, b.Shine, t)),
    };

    private static float Mix(float a, float b, float t) => a + (b - a) * t;
}
