using HarfBuzzSharp;
using SkiaSharp;

namespace Ironvale.Engine.UI;

/// <summary>
/// The picture of a glyph: the covered share of each pixel, from the top row down. Left and Top are the picture's place, with y
/// upwards, relative to the pen, the point on the baseline at which the glyph begins, rounded down to a whole pixel.
/// </summary>
internal readonly record struct GlyphPicture(byte[] Coverage, int Width, int Height, int Left, int Top);

/// <summary>A font file: the glyphs of its characters, with their widths, distances and pictures. Lengths are in font units.</summary>
internal sealed class Typeface
{
    // What would join or replace letters is off, because texts are laid out letter by letter.
    private static readonly Feature[] OnlyKerning = [.. new[] { "liga", "calt", "ccmp" }.Select(static name =>
        new Feature(Tag.Parse(name), 0))];

    private readonly SKTypeface typeface;
    private readonly SKFont font;
    private readonly HarfBuzzSharp.Font shaper;
    private readonly Dictionary<(int Left, int Right), int> distances = [];

    public unsafe Typeface(byte[] file)
    {
        typeface = SKTypeface.FromData(SKData.CreateCopy(file));
        UnitsPerEm = typeface.UnitsPerEm;
        font = FontOf(UnitsPerEm);
        fixed (byte* start = file)
            shaper = new HarfBuzzSharp.Font(new Face(new Blob((nint)start, file.Length, MemoryMode.Duplicate), 0));
    }

    public int UnitsPerEm { get; }

    /// <summary>How far a line of text reaches above its baseline.</summary>
    public float Ascent => -font.Metrics.Ascent;

    /// <summary>How far a line of text reaches below its baseline, as a positive number.</summary>
    public float Descent => font.Metrics.Descent;

    /// <summary>The number of a character's glyph, or 0 if the font doesn't contain it.</summary>
    public ushort GlyphOf(int character) => font.GetGlyph(character);

    /// <summary>The width of a glyph including its spacing.</summary>
    public int AdvanceOf(ushort glyph) => (int)MathF.Round(font.GetGlyphWidths([glyph])[0]);

    /// <summary>The correction of the distance between two neighbouring characters, such as in "AV"; usually negative.</summary>
    public int KerningBetween(int left, int right)
    {
        if (distances.TryGetValue((left, right), out var known))
            return known;
        using var pair = new HarfBuzzSharp.Buffer { Flags = BufferFlags.PreserveDefaultIgnorables };
        pair.AddCodepoints([left, right]);
        pair.GuessSegmentProperties();
        shaper.Shape(pair, OnlyKerning);
        return distances[(left, right)] = pair.GlyphPositions[0].XAdvance - AdvanceOf(GlyphOf(left));
    }

    /// <param name="glyph">The number of the glyph.</param>
    /// <param name="size">The size in pixels per em.</param>
    /// <param name="shift">The distance of the pen from the next whole pixel on its left, from 0 to 1.</param>
    public unsafe GlyphPicture Draw(ushort glyph, float size, float shift)
    {
        // The outline is drawn as a shape, because text would get darker edges.
        using var sized = FontOf(size);
        using var outline = sized.GetGlyphPath(glyph);
        if (outline is null || outline.IsEmpty)
            return default;
        var bounds = outline.TightBounds;
        var left = (int)MathF.Floor(bounds.Left + shift);
        var top = (int)MathF.Floor(bounds.Top);
        var width = (int)MathF.Ceiling(bounds.Right + shift) - left;
        var height = (int)MathF.Ceiling(bounds.Bottom) - top;
        var coverage = new byte[width * height];
        fixed (byte* pixels = coverage)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Alpha8), (nint)pixels, width);
            using var ink = new SKPaint { IsAntialias = true };
            surface.Canvas.Translate(shift - left, -top);
            surface.Canvas.DrawPath(outline, ink);
        }
        return new GlyphPicture(coverage, width, height, left, -top);
    }

    private SKFont FontOf(float size) =>
        new(typeface, size) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
}
