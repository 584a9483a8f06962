namespace Ironvale.Engine.UI;

// How a text is broken into lines.
internal sealed partial class TextLayout
{
    // Where lines end at the latest.
    private float lineEnd;

    /// <summary>Lines in the middle are about as long as each other, so that none is a single short word.</summary>
    private float FindEvenEnd()
    {
        var lines = CountLines();
        // Each two lines together are longer than the room.
        var tooNarrow = room.X / 2;
        var wideEnough = room.X;
        // Each turn halves the doubt; the last one leaves less than a letter of it.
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

    /// <summary>0 when a word has to be torn.</summary>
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

    /// <summary>Up to a line break, or to the last place to break before the line must end.</summary>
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
                // A word wider than the room breaks anywhere.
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
        return new Line(from, to, next, Size.Y, size * (style.Face.Ascent + style.Face.Descent), size * style.Face.Ascent, isTorn);
    }

    /// <summary>
    /// A stretch of glyphs, where the next line starts or -1, its height with the baseline within it, and whether a word goes on in
    /// the next one.
    /// </summary>
    private readonly record struct Line(int From, int To, int Next, float Top, float Height, float Baseline, bool IsTorn);
}
