using System.Runtime.InteropServices;

namespace Ironvale.Engine.UI;

/// <summary>
/// The position of a glyph's picture in the atlas, in pixels, and where to draw it relative to the pen, with y upwards.
/// </summary>
internal readonly record struct AtlasGlyph(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>
/// A texture with pictures of the glyphs that were used lately, drawn in the sizes that were needed. All texts use this texture,
/// so that they can be drawn together. When the texture is full, it is cleared.
/// </summary>
internal sealed class GlyphAtlas
{
    public const int Side = 2048;

    /// <summary>
    /// Small glyphs are drawn in four versions, which differ by a quarter of a pixel in their horizontal position.
    /// </summary>
    private const int Shifts = 4;

    private const int Gap = 1;

    private readonly Dictionary<Key, AtlasGlyph> known = [];
    private int x;
    private int y;
    private int rowHeight;

    public static GlyphAtlas Shared { get; } = new();

    /// <summary>One byte per pixel, which is the share of the pixel that a glyph covers.</summary>
    public byte[] Pixels { get; } = new byte[Side * Side];

    /// <summary>The rows that have changed since <see cref="TakeChanges"/> was called.</summary>
    public (int From, int To) Changed { get; private set; }

    /// <summary>Increases when the atlas is cleared. Positions of glyphs from before are then invalid.</summary>
    public int Generation { get; private set; }

    /// <param name="glyph">The glyph.</param>
    /// <param name="size">The size in pixels per em.</param>
    /// <param name="fraction">The distance of the pen from the next whole pixel on its left, from 0 to 1.</param>
    public AtlasGlyph Get(in Glyph glyph, float size, float fraction)
    {
        var shift = size < 40 ? (int)(fraction * Shifts) : 0;
        var key = new Key(glyph.Font, glyph.Number, size, shift);
        ref var place = ref CollectionsMarshal.GetValueRefOrAddDefault(known, key, out var exists);
        if (exists)
            return place;
        var picture = glyph.Font.Draw(glyph.Number, size, (float)shift / Shifts);
        if (Fit(picture) is { } found)
        {
            place = found;
            return found;
        }
        StartOver();
        var first = Fit(picture) ?? default;
        known[key] = first;
        return first;
    }

    public void TakeChanges() => Changed = default;

    private AtlasGlyph? Fit(in GlyphPicture picture)
    {
        if (x + picture.Width + Gap > Side)
        {
            x = 0;
            y = y + rowHeight;
            rowHeight = 0;
        }
        if (y + picture.Height + Gap > Side || picture.Width > Side)
            return null;
        for (var row = 0; row < picture.Height; row++)
            picture.Coverage.AsSpan(row * picture.Width, picture.Width).CopyTo(Pixels.AsSpan((y + row) * Side + x));
        var place = new AtlasGlyph(x, y, picture.Width, picture.Height, picture.Left, picture.Top);
        Changed = Changed.To == 0
            ? (y, y + picture.Height)
            : (Math.Min(Changed.From, y), Math.Max(Changed.To, y + picture.Height));
        x += picture.Width + Gap;
        rowHeight = Math.Max(rowHeight, picture.Height + Gap);
        return place;
    }

    private void StartOver()
    {
        known.Clear();
        Array.Clear(Pixels);
        x = 0;
        y = 0;
        rowHeight = 0;
        Changed = (0, Side);
        Generation++;
    }

    private readonly record struct Key(Typeface Font, ushort Number, float Size, int Shift);
}
