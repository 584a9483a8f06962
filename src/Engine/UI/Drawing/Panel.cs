namespace Ironvale.Engine.UI;

/// <summary>Draws a rectangle with rounded corners, a gradient, a border and a shadow, without using a picture.</summary>
public sealed class Panel : Graphic
{
    public PanelStyle Style { get; set; } = new(Color.White);

    internal override void Draw(DrawList list)
    {
        var area = Rect.Area;
        var style = Style;
        if (style.Shadow.A > 0)
        {
            var reach = style.ShadowSize / 2;
            var below = new Rect(area.X, area.Y - reach / 2, area.Width, area.Height);
            list.Box(below, style.Radius + reach / 2, style.Shadow * Color, style.Shadow * Color, style.ShadowSize);
        }
        list.Box(area, style.Radius, style.Top * Color, style.Bottom * Color);
        if (style.Shine > 0)
        {
            var upper = new Rect(area.X + 2, area.Y + area.Height / 2, area.Width - 4, area.Height / 2 - 2);
            list.Box(
                upper,
                MathF.Max(0, style.Radius - 2),
                Color.White.WithAlpha(style.Shine * Color.A),
                Color.White.WithAlpha(style.Shine * Color.A / 8));
        }
        if (Shade != 1 && style.Top.A < 1)
        {
            // The colour of a transparent panel hardly shows, so it is covered with white or black to make it brighter or
            // darker.
            var cover = (Shade > 1 ? Color.White : Color.Black).WithAlpha(MathF.Abs(Shade - 1) * (1 - style.Top.A) * Color.A);
            list.Box(area, style.Radius, cover, cover);
        }
        if (style.BorderWidth > 0 && style.Border.A > 0)
            list.Box(area, style.Radius, style.Border * Color, style.Border * Color, ring: style.BorderWidth);
    }
}
