using System.Runtime.InteropServices;
using System.Text;

namespace Ironvale.Engine.UI;

/// <summary>
/// A character in a layout. X is measured from the left, and Y, which is that of the baseline, from the top. Line breaks
/// and omitted characters have no glyph.
/// </summary>
internal struct PlacedGlyph
{
    public Glyph Glyph;
    public int Character;
    public int Index;
    public float Size;
    public Color? Colour;
    public float Advance;
    public float X;
    public float Y;
}

/// <summary>Breaks a text into lines and places its glyphs. It can be reused without allocations.</summary>
internal sealed partial class TextLayout
{
    // A tolerance for rounding errors in sums of widths or heights.
    private const float Tolerance = 0.01f;

    private readonly List<PlacedGlyph> glyphs = [];
    private readonly TextTags tags = new();
    private TextStyle style;
    private Vector2 room;

    public ReadOnlySpan<PlacedGlyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);

    /// <summary>The width of the longest line, and the height of all lines.</summary>
    public Vector2 Size { get; private set; }

    public void Build(string text, in TextStyle textStyle, Vector2 available)
    {
        style = textStyle;
        room = available;
        glyphs.Clear();
        tags.Clear();
        Shape(text);
        BreakLines();
    }

    /// <summary>The horizontal position of the caret before a character, given by its index in the source text.</summary>
    public float CaretAt(int index)
    {
        foreach (ref readonly var glyph in Glyphs)
        {
            if (glyph.Index >= index)
                return glyph.X;
        }
        return glyphs.Count == 0 ? 0 : glyphs[^1].X + glyphs[^1].Advance;
    }

    /// <summary>The index in the source text whose caret is nearest to a position; the text's length for the end.</summary>
    public int IndexAt(float x, int length)
    {
        foreach (ref readonly var glyph in Glyphs)
        {
            if (x < glyph.X + glyph.Advance / 2)
                return glyph.Index;
        }
        return length;
    }

    private void Shape(string text)
    {
        for (var i = 0; i < text.Length;)
        {
            if (style.Tags && text[i] == '<' && tags.Read(text.AsSpan(i)) is > 0 and var tag)
            {
                i += tag;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            if (rune.Value != '\r')
                Add(rune.Value, i);
            i += length;
        }
    }

    private void Add(int character, int index)
    {
        var glyph = character == '\n' ? default : style.Face.GlyphOf(character);
        var size = tags.Size ?? style.Size;
        if (glyphs.Count > 0 && character != '\n')
        {
            ref var left = ref CollectionsMarshal.AsSpan(glyphs)[^1];
            if (left.Glyph.Font is not null)
                left.Advance += style.Face.Kerning(left.Glyph, glyph) * left.Size;
        }
        glyphs.Add(new PlacedGlyph
        {
            Glyph = glyph,
            Character = character,
            Index = index,
            Size = size,
            Colour = tags.Colour,
            Advance = glyph.Advance * size,
        });
    }

    private void BreakLines()
    {
        Size = Vector2.Zero;
        lineEnd = room.X;
        if (style.Wrap && !style.Truncate && style.Align.Share(0) == 0.5f && float.IsFinite(room.X))
            lineEnd = FindEvenEnd();
        var above = default(Line);
        for (var start = 0; start >= 0;)
        {
            var line = ReadLine(start);
            if (style.Truncate && start > 0 && Size.Y + line.Height > room.Y + Tolerance)
            {
                var end = EndEarly(above) + 1;
                glyphs.RemoveRange(end, glyphs.Count - end);
                Place(above with { To = end });
                return;
            }
            if (style.Truncate && WidthOf(line) > room.X + Tolerance)
                EndEarly(line);
            Place(line);
            Size = new Vector2(MathF.Max(Size.X, WidthOf(line)), Size.Y + line.Height);
            above = line;
            start = line.Next;
        }
    }

    private float WidthOf(in Line line)
    {
        var width = 0f;
        for (var i = line.From; i < line.To; i++)
            width += glyphs[i].Advance;
        return width;
    }

    // Cuts the line if necessary and adds "…" at its end. Returns the index of that character.
    private int EndEarly(in Line line)
    {
        var dots = style.Face.GlyphOf('…');
        var width = dots.Advance * style.Size;
        var at = line.To;
        var x = WidthOf(line);
        while (at > line.From && (x + width > room.X + Tolerance || glyphs[at - 1].Character == ' '))
            x -= glyphs[--at].Advance;
        var all = CollectionsMarshal.AsSpan(glyphs);
        all[at].Glyph = dots;
        all[at].Character = '…';
        all[at].Size = style.Size;
        all[at].Advance = width;
        for (var i = at + 1; i < line.To; i++)
        {
            all[i].Glyph = default;
            all[i].Advance = 0;
        }
        return at;
    }

    private void Place(in Line line)
    {
        var free = float.IsFinite(room.X) ? room.X - WidthOf(line) : 0;
        var x = free * style.Align.Share(0);
        for (var i = line.From; i < line.To; i++)
        {
            ref var glyph = ref CollectionsMarshal.AsSpan(glyphs)[i];
            glyph.X = x;
            glyph.Y = line.Top + line.Baseline;
            x += glyph.Advance;
        }
    }
}
