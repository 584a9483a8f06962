namespace Ironvale.Engine.Graphics;

/// <summary>
/// Paints shapes with smooth edges into a picture, or into a part of it. Coordinates go from 0 to 1, from the top left,
/// so that the same code works for every resolution.
/// </summary>
public sealed class Painter(Picture picture, int left, int top, int width, int height)
{
    public Painter(Picture picture) : this(picture, 0, 0, picture.Width, picture.Height) { }

    /// <summary>Sets every pixel to the colour that the function returns for its centre.</summary>
    public Painter Fill(Func<Vector2, Color> colourAt)
    {
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
                picture[left + x, top + y] = colourAt(PointAt(x, y));
        }
        return this;
    }

    public Painter Fill(Color colour) => Fill(_ => colour);

    /// <summary>
    /// If <paramref name="softness"/> is above 0, the colour fades out towards the edge, over a strip of this width.
    /// </summary>
    public Painter Disc(Vector2 centre, float radius, Color colour, float softness = 0) =>
        Shape(colour, softness, point => Vector2.Distance(point, centre) - radius);

    public Painter Ring(Vector2 centre, float radius, float thickness, Color colour, float softness = 0) =>
        Shape(colour, softness, point => MathF.Abs(Vector2.Distance(point, centre) - radius) - thickness / 2);

    public Painter Line(Vector2 from, Vector2 to, float thickness, Color colour, float softness = 0) =>
        Shape(colour, softness, point => DistanceToLine(point, from, to) - thickness / 2);

    public Painter Box(Rect box, Color colour, float corner = 0, float softness = 0)
    {
        var half = box.Size / 2 - new Vector2(corner);
        return Shape(colour, softness, point =>
        {
            var beyond = Vector2.Abs(point - box.Centre) - half;
            return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0) - corner;
        });
    }

    /// <summary>A polygon whose edges don't cross.</summary>
    public Painter Polygon(Color colour, params Vector2[] corners) => Shape(colour, 0, point =>
    {
        var distance = float.MaxValue;
        var inside = false;
        for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i++)
        {
            var a = corners[i];
            var b = corners[j];
            distance = MathF.Min(distance, DistanceToLine(point, a, b));
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside ? -distance : distance;
    });

    public Painter Star(Vector2 centre, float radius, int points, Color colour, float inner = 0.4f)
    {
        var corners = new Vector2[points * 2];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.PI / points);
            corners[i] = centre + new Vector2(sine, -cosine) * (i % 2 == 0 ? radius : radius * inner);
        }
        return Polygon(colour, corners);
    }

    /// <summary>
    /// Paints many triangles that join without a seam, such as the projection of a mesh. Their edges aren't smoothed.
    /// </summary>
    /// <param name="colour">The colour, which replaces what was painted before.</param>
    /// <param name="corners">The corners, three for each triangle.</param>
    public Painter Triangles(Color colour, params ReadOnlySpan<Vector2> corners)
    {
        var size = new Vector2(width, height);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            var (a, b, c) = (corners[i], corners[i + 1], corners[i + 2]);
            var from = Vector2.Clamp(Vector2.Min(a, Vector2.Min(b, c)) * size, Vector2.Zero, size);
            var to = Vector2.Clamp(Vector2.Max(a, Vector2.Max(b, c)) * size, Vector2.Zero, size);
            for (var y = (int)from.Y; y < to.Y; y++)
            {
                for (var x = (int)from.X; x < to.X; x++)
                {
                    if (IsWithin(PointAt(x, y), a, b, c))
                        picture[left + x, top + y] = colour;
                }
            }
        }
        return this;
    }

    /// <summary>Paints where the function returns a negative distance to the edge.</summary>
    public Painter Shape(Color colour, float softness, Func<Vector2, float> distance)
    {
        var edge = MathF.Max(softness, 1f / Math.Min(width, height));
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var cover = Math.Clamp(-distance(PointAt(x, y)) / edge + (softness > 0 ? 0 : 0.5f), 0, 1) * colour.A;
                if (cover > 0)
                    Cover(ref picture[left + x, top + y], colour, cover);
            }
        }
        return this;
    }

    private static void Cover(ref Rgba pixel, Color colour, float cover)
    {
        Color below = pixel;
        var opacity = cover + below.A * (1 - cover);
        pixel = Color.Lerp(below, colour, cover / opacity).WithAlpha(opacity);
    }

    private static bool IsWithin(Vector2 point, Vector2 a, Vector2 b, Vector2 c)
    {
        var (ab, bc, ca) = (Side(a, b), Side(b, c), Side(c, a));
        return (ab >= 0 && bc >= 0 && ca >= 0) || (ab <= 0 && bc <= 0 && ca <= 0);

        float Side(Vector2 from, Vector2 to) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
    }

    private static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        var along = to - from;
        var t = Math.Clamp(Vector2.Dot(point - from, along) / MathF.Max(along.LengthSquared(), 1e-12f), 0, 1);
        return Vector2.Distance(point, from + along * t);
    }

    private Vector2 PointAt(int x, int y) => new((x + 0.5f) / width, (y + 0.5f) / height);
}
