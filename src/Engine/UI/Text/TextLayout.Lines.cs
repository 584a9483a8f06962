namespace Ironvale.Engine.UI;

// Breaks a text into lines.
internal sealed partial class TextLayout
{
    // The largest length of a line.
    private float lineEnd;

    /// <summary>
    /// The line length for centred text: the shortest that needs no additional line. All lines then have similar lengths.
    /// </summary>
    private float FindEvenEnd()
    {
        var lines = CountLines();
        // A wrapped line and the next one are together longer than the available width, so half of it is too short.
        var tooNarrow = room.X / 2;
        var wideEnough = room.X;
        // Each step halves the interval. After the last one it is smaller than a letter.
        for (var turn = 0; turn < 7 && lines > 1; turn++)
        {
            lineEnd = (tooNarrow + wideEnough) / 2;
            if (CountLines() == lines)
                wideEnough = lineEnd;
            else
                tooNarrow = lineEnd;
        }
        return wideEnough;
    }

    /// <summary>The number of lines, or 0 if a word would have to be split.</summary>
    private int CountLines()
    {
        var count = 0;
        for (var start = 0; start >= 0; count++)
        {
            var line = ReadLine(start);
            if (line.IsTorn)
                return 0;
            start = line.Next;
        }
        return count;
    }

    /// <summary>Reads a line. It ends at a line break, or at the last possible position before the largest length.</summary>
    private Line ReadLine(int from)
    {
        var to = glyphs.Count;
        var next = -1;
        var breakTo = -1;
        var breakNext = -1;
        var isTorn = false;
        var x = 0f;
        for (var i = from; i < glyphs.Count; i++)
        {
            var character = glyphs[i].Character;
            if (character == '\n')
            {
                to = i;
                next = i + 1;
                break;
            }
            if (character == ' ')
            {
                breakTo = i;
                breakNext = i + 1;
            }
            x += glyphs[i].Advance;
            if (style.Wrap && x > lineEnd + Tolerance && character != ' ' && i > from)
            {
                // A word that is longer than a line is split anywhere.
                to = breakTo >= 0 ? breakTo : i;
                next = breakTo >= 0 ? breakNext : i;
                isTorn = breakTo < 0;
                break;
            }
            if (character is '-' or '–')
            {
                breakTo = i + 1;
                breakNext = i + 1;
            }
        }
        var size = from == to ? style.Size : 0;
        for (var i = from; i < to; i++)
            size = MathF.Max(size, glyphs[i].Size);
        return new Line(
            from, to, next, Size.Y, size * (style.Face.Ascent + style.Face.Descent), size * style.Face.Ascent, isTorn);
    }

    /// <summary>
    /// A line: its first glyph and the one after its last, the start of the next line or -1, its position, height and
    /// baseline, and whether a word was split at its end.
    /// </summary>
    private readonly record struct Line(int From, int To, int Next, float Top, float Height, float Baseline, bool IsTorn);
}
