namespace Ironvale.Engine.UI;

/// <summary>
/// The picture of a glyph: the covered share of each pixel, from the top row down. Left and Top are the picture's place, with y
/// upwards, relative to the pen, the point on the baseline at which the glyph begins, rounded down to a whole pixel.
/// </summary>
internal readonly record struct GlyphPicture(byte[] Coverage, int Width, int Height, int Left, int Top);

/// <summary>
/// Converts outlines to pictures. The covered area of each pixel is computed exactly: edges that run down add the area on
/// their right, edges that run up subtract it, and the inside of the glyph remains.
/// </summary>
internal sealed class GlyphPainter
{
    private readonly List<(Vector2 From, Vector2 To)> edges = [];
    private float scale;
    private float shift;
    private float[] sums = [];
    private int width;
    private int height;

    /// <param name="file">The font file.</param>
    /// <param name="glyph">The number of the glyph.</param>
    /// <param name="size">The size in pixels per em.</param>
    /// <param name="shift">The distance of the pen from the next whole pixel on its left, from 0 to 1.</param>
    public GlyphPicture Draw(FontFile file, int glyph, float size, float shift)
    {
        scale = size / file.UnitsPerEm;
        this.shift = shift;
        edges.Clear();
        new GlyphOutline(file, AddCurve).Read(glyph);
        if (edges.Count == 0)
            return new GlyphPicture([], 0, 0, 0, 0);
        var low = edges[0].From;
        var high = edges[0].From;
        foreach (var (from, to) in edges)
        {
            low = Vector2.Min(low, Vector2.Min(from, to));
            high = Vector2.Max(high, Vector2.Max(from, to));
        }
        var left = (int)MathF.Floor(low.X);
        var top = (int)MathF.Ceiling(high.Y);
        width = (int)MathF.Ceiling(high.X) - left;
        height = top - (int)MathF.Floor(low.Y);
        // An edge on the right side of the last pixel also writes to the one after it.
        Array.Resize(ref sums, Math.Max(sums.Length, (width + 2) * height));
        Array.Clear(sums);
        foreach (var (from, to) in edges)
            AddEdge(new Vector2(from.X - left, top - from.Y), new Vector2(to.X - left, top - to.Y));
        return new GlyphPicture(Sum(), width, height, left, top);
    }

    private void AddCurve(Vector2 from, Vector2 control, Vector2 to)
    {
        from = Place(from);
        control = Place(control);
        to = Place(to);
        var bend = (from - 2 * control + to).Length();
        var steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(bend * 4)), 1, 16);
        var pen = from;
        for (var i = 1; i <= steps; i++)
        {
            var t = i / (float)steps;
            var next = (1 - t) * (1 - t) * from + 2 * t * (1 - t) * control + t * t * to;
            edges.Add((pen, next));
            pen = next;
        }
    }

    private Vector2 Place(Vector2 point) => new(point.X * scale + shift, point.Y * scale);

    private void AddEdge(Vector2 from, Vector2 to)
    {
        if (from.Y == to.Y)
            return;
        var sign = 1;
        if (from.Y > to.Y)
        {
            (from, to) = (to, from);
            sign = -1;
        }
        var slope = (to.X - from.X) / (to.Y - from.Y);
        var x = from.X;
        for (var row = (int)from.Y; row < height && row < to.Y; row++)
        {
            var tall = MathF.Min(row + 1, to.Y) - MathF.Max(row, from.Y);
            var next = x + slope * tall;
            AddToRow(sums.AsSpan(row * (width + 2), width + 2), MathF.Min(x, next), MathF.Max(x, next), tall * sign);
            x = next;
        }
    }

    // Adds the area on the right of an edge to one row of pixels. If "tall" is negative, the area is subtracted.
    private static void AddToRow(Span<float> row, float left, float right, float tall)
    {
        var last = (int)MathF.Ceiling(right);
        var before = 0f;
        for (var pixel = (int)left; pixel < last; pixel++)
        {
            var covered = AreaUpTo(pixel + 1, left, right) - AreaUpTo(pixel, left, right);
            row[pixel] += tall * (covered - before);
            before = covered;
        }
        row[last] += tall * (1 - before);
    }

    // An edge crosses a row of height 1 and moves from "left" to "right" on its way. Returns the area of the row between the edge
    // and x, as far as that is on the right of the edge.
    private static float AreaUpTo(float x, float left, float right) =>
        x <= left ? 0
        : x >= right ? x - (left + right) / 2
        : (x - left) * (x - left) / (2 * (right - left));

    private byte[] Sum()
    {
        var coverage = new byte[width * height];
        for (var y = 0; y < height; y++)
        {
            var sum = 0f;
            for (var x = 0; x < width; x++)
            {
                sum += sums[y * (width + 2) + x];
                coverage[y * width + x] = (byte)(MathF.Min(MathF.Abs(sum), 1) * 255 + 0.5f);
            }
        }
        return coverage;
    }
}
