using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>
/// Makes a picture of an icon on a coloured tile, for achievements and other things that have no picture of their own.
/// </summary>
public static class IconTile
{
    private const int Side = 128;
    private const float IconSize = 0.5f;
    private const float Corner = 0.16f;
    private const float PipSize = 0.035f;

    /// <param name="icon">A character from <see cref="Icons"/>.</param>
    /// <param name="colour">The colour of the tile. It is darker at the bottom.</param>
    /// <param name="pips">The number of dots below the icon, which tell levels of the same thing apart.</param>
    public static Texture Make(string icon, Color colour, int pips = 0) =>
        new($"tile {(int)icon[0]:x4}", Side, Side, (Picture picture) =>
        {
            var painter = new Painter(picture);
            painter.Box(Rect.One, colour * new Color(0.55f, 0.55f, 0.55f), Corner)
                .Box(new(0.03f, 0.03f, 0.94f, 0.91f), colour, Corner - 0.03f);
            for (var i = 0; i < pips; i++)
                painter.Disc(new(0.5f + (i - (pips - 1) / 2f) * PipSize * 3.4f, 0.86f), PipSize, Color.White);
            Stamp(picture, icon, lower: 4, new Color(0, 0, 0, 0.25f), pips > 0);
            Stamp(picture, icon, lower: 0, Color.White, pips > 0);
        });

    private static void Stamp(Picture picture, string icon, int lower, Color colour, bool hasPips)
    {
        var glyph = FontFace.Regular.GlyphOf(icon[0]);
        var drawn = glyph.Font.Draw(glyph.Number, Side * IconSize, 0);
        var left = (Side - drawn.Width) / 2;
        var top = (Side - drawn.Height) / 2 + lower - (hasPips ? Side / 16 : Side / 64);
        for (var y = 0; y < drawn.Height; y++)
        {
            for (var x = 0; x < drawn.Width; x++)
            {
                ref var pixel = ref picture[left + x, top + y];
                pixel = Color.Lerp(pixel, colour.WithAlpha(1), drawn.Coverage[y * drawn.Width + x] / 255f * colour.A);
            }
        }
    }
}
