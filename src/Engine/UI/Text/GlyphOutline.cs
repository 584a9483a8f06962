/*
 * Turns the outline data of a glyph into closed contours of quadratic curves. Read follows
 * composite glyphs down to simple ones and combines the placements on the way. For each simple
 * glyph, ReadPoints fills the shared list of points, already transformed, and Trace then passes
 * each contour to the delegate. The list is refilled for each simple glyph, so its contours must
 * be traced before another is read.
 */
namespace Ironvale.Engine.UI;

/// <summary>Reads the outline of a glyph and passes its curves to a method, in font units with y upwards.</summary>
internal sealed class GlyphOutline(FontFile file, GlyphOutline.Curve draw)
{
    /// <summary>Receives a quadratic curve. For a straight line the control point is in the middle.</summary>
    public delegate void Curve(Vector2 from, Vector2 control, Vector2 to);

    private const int PartsAreWords = 1, PartsAreOffsets = 2, OneScale = 8, MoreParts = 32, TwoScales = 64, FullMatrix = 128;

    private readonly List<(Vector2 At, bool OnCurve)> points = [];

    public void Read(int glyph) => Read(glyph, Matrix3x2.Identity);

    private void Read(int glyph, Matrix3x2 placed)
    {
        var (at, length) = file.OutlineOf(glyph);
        if (length == 0)
            return;
        // A negative count marks a glyph made of parts. Both kinds of data start after a header of
        // 10 bytes.
        var contours = file.Int16(at);
        if (contours >= 0)
            ReadContours(at + 10, contours, placed);
        else
            ReadParts(at + 10, placed);
    }

    // Reads a glyph that consists of others, such as a letter with an accent.
    private void ReadParts(int at, Matrix3x2 placed)
    {
        int flags;
        do
        {
            flags = file.UInt16(at);
            var part = file.UInt16(at + 2);
            at += 4;
            var words = (flags & PartsAreWords) != 0;
            var offset = words
                ? new Vector2(file.Int16(at), file.Int16(at + 2))
                : new Vector2((sbyte)file.Byte(at), (sbyte)file.Byte(at + 1));
            at += words ? 4 : 2;
            var matrix = Matrix3x2.Identity;
            if ((flags & OneScale) != 0)
            {
                matrix.M11 = matrix.M22 = Fraction(at);
                at += 2;
            }
            else if ((flags & TwoScales) != 0)
            {
                matrix.M11 = Fraction(at);
                matrix.M22 = Fraction(at + 2);
                at += 4;
            }
            else if ((flags & FullMatrix) != 0)
            {
                matrix = new Matrix3x2(Fraction(at), Fraction(at + 2), Fraction(at + 4), Fraction(at + 6), 0, 0);
                at += 8;
            }
            // Set after the scales, because the full matrix would overwrite it. The offset is
            // therefore not scaled by the part's own matrix, but it is by the placement of the
            // enclosing glyph, which is applied second in the product below.
            if ((flags & PartsAreOffsets) != 0)
                matrix.Translation = offset;
            Read(part, matrix * placed);
        }
        while ((flags & MoreParts) != 0);
    }

    /// <summary>
    /// Signed fixed-point number with 14 fractional bits: 16384 gives 1, 8192 gives 0.5 and -16384
    /// gives -1.
    /// </summary>
    private float Fraction(int at) => file.Int16(at) / 16384f;

    private void ReadContours(int at, int contours, Matrix3x2 placed)
    {
        var ends = at;
        // The list holds the index of each contour's last point. Ends of 3 and 7 mean 8 points,
        // traced as 0 to 3 and 4 to 7. Without contours there is no last entry to read.
        var count = contours == 0 ? 0 : file.UInt16(ends + contours * 2 - 2) + 1;
        at += contours * 2;
        // Skips the glyph's instructions, a length followed by that many bytes, to reach the
        // flags.
        at += 2 + file.UInt16(at);
        ReadPoints(at, count, placed);
        for (int contour = 0, from = 0; contour < contours; contour++)
        {
            var to = file.UInt16(ends + contour * 2) + 1;
            Trace(from, to - from);
            from = to;
        }
    }

    private void ReadPoints(int at, int count, Matrix3x2 placed)
    {
        const int onCurve = 1, shortX = 2, shortY = 4, repeated = 8, sameX = 16, sameY = 32;
        Span<byte> flags = count <= 512 ? stackalloc byte[count] : new byte[count];
        // A repeated flag is followed by the number of further copies, so a count of 3 fills four
        // entries in total.
        for (var i = 0; i < count; i++)
        {
            flags[i] = file.Byte(at++);
            if ((flags[i] & repeated) == 0)
                continue;
            for (int times = file.Byte(at++), flag = flags[i]; times > 0; times--)
                flags[++i] = (byte)flag;
        }
        points.Clear();
        var x = 0;
        // The file stores all x differences before the first y difference, so this loop must
        // finish first. The placement waits for the second loop, because a rotation needs both
        // coordinates.
        foreach (var flag in flags)
        {
            x += Step(ref at, flag, shortX, sameX);
            points.Add((new Vector2(x, 0), (flag & onCurve) != 0));
        }
        var y = 0;
        for (var i = 0; i < count; i++)
        {
            y += Step(ref at, flags[i], shortY, sameY);
            points[i] = (Vector2.Transform(points[i].At with { Y = y }, placed), points[i].OnCurve);
        }
    }

    // A coordinate is stored as the difference from the last one: as nothing if it is 0, as one byte with its sign in the flags,
    // or as two bytes.
    private int Step(ref int at, byte flag, int isShort, int same)
    {
        // The second flag has two meanings. For a short step it is the sign: a byte of 5 gives 5
        // if it is set, otherwise -5. For a long step it means no change, and no bytes are used.
        if ((flag & isShort) != 0)
            return (flag & same) != 0 ? file.Byte(at++) : -file.Byte(at++);
        if ((flag & same) != 0)
            return 0;
        at += 2;
        return file.Int16(at - 2);
    }

    // Between two successive control points there is an implied point on the curve, in the middle.
    private void Trace(int from, int count)
    {
        if (count < 2)
            return;
        var first = points[from];
        var last = points[from + count - 1];
        // A contour may begin with a control point. It then starts at the last point if that is on
        // the curve, or else halfway between the two: (0, 0) and (0, 10) give (0, 5).
        var start = first.OnCurve ? first.At : last.OnCurve ? last.At : (first.At + last.At) / 2;
        var pen = start;
        Vector2? control = null;
        for (var i = 0; i < count; i++)
        {
            var (at, onCurve) = points[from + i];
            if (onCurve)
            {
                draw(pen, control ?? (pen + at) / 2, at);
                pen = at;
                control = null;
                continue;
            }
            if (control is { } previous)
            {
                var between = (previous + at) / 2;
                draw(pen, previous, between);
                pen = between;
            }
            control = at;
        }
        // Closes the contour, using a control point that is still pending. If the pen is already
        // back at the start, this curve has no length, so the receiver must accept such curves.
        draw(pen, control ?? (pen + start) / 2, start);
    }
}
