namespace Ironvale.Engine.UI;

/// <summary>The look of a <see cref="Panel"/>. Widgets blend from one style to another.</summary>
/// <param name="Top">The colour at the top.</param>
/// <param name="Bottom">The colour at the bottom, to which the top colour blends.</param>
/// <param name="Radius">The radius of the corners.</param>
/// <param name="Border">The colour of the border.</param>
/// <param name="BorderWidth">The width of the border; 0 for none.</param>
/// <param name="Shadow">
/// The colour of the shadow, which lies slightly lower on the screen than the panel; transparent for none.
/// </param>
/// <param name="ShadowSize">The width over which the shadow fades.</param>
/// <param name="Shine">The opacity of a lighter upper half, as on polished steel.</param>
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
