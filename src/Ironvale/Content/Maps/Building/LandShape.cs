using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The shape of a map's land, from the large to the small: each step changes what the ones before it made.
/// <code>
/// new LandShape().Hills(0.6f, 30).Plateau(4, 2, new(10, 10), new(40, 10), new(40, 40)).Road(road, 4).Build(144)
/// </code>
/// </summary>
public sealed class LandShape
{
    // The side of a cell. Smaller ones cost time, since tanks stand on more triangles then.
    private const float Cell = 2.4f;

    private readonly List<Func<Vector2, float, float>> steps = [];

    /// <summary>Any other change: gets the place and the height so far.</summary>
    public LandShape Then(Func<Vector2, float, float> step)
    {
        steps.Add(step);
        return this;
    }

    /// <summary>Soft waves.</summary>
    /// <param name="height">From the middle to the top.</param>
    /// <param name="length">From one top to the next, roughly.</param>
    public LandShape Hills(float height, float length)
    {
        var turn = MathF.Tau / length;
        return Then((at, below) => below + height * 0.6f * (
            MathF.Sin(at.X * turn + 1.3f) * MathF.Cos(at.Y * turn * 0.9f - 0.4f) + 0.6f * MathF.Sin(
                (at.X * 1.7f - at.Y * 1.3f) * turn + 2)));
    }

    /// <summary>Level ground within an outline, above or below what surrounds it.</summary>
    /// <param name="height">Of the level ground.</param>
    /// <param name="slope">Metres around it in which the land passes over; one cell makes a cliff.</param>
    /// <param name="outline">Seen from above, in order.</param>
    public LandShape Plateau(float height, float slope, params Vector2[] outline) =>
        Then((at, below) => Blend(below, height, OutsideOf(outline, at) / slope));

    /// <summary>Level ground around a point.</summary>
    public LandShape Mound(Vector2 centre, float radius, float height, float slope) =>
        Then((at, below) => Blend(below, height, (Vector2.Distance(at, centre) - radius) / slope));

    /// <summary>Lays a way through the land at its own height: this makes ramps and river beds.</summary>
    /// <param name="way">Its width is level.</param>
    /// <param name="shoulder">Metres on each side in which the land passes over.</param>
    public LandShape Road(Way way, float shoulder) => Then((at, below) =>
    {
        var (away, height) = way.Nearest(at.X, at.Y, shoulder);
        return Blend(below, height, away / shoulder);
    });

    /// <summary>The same for several ways.</summary>
    public LandShape Roads(float shoulder, params ReadOnlySpan<Way> ways)
    {
        foreach (var way in ways)
            Road(way, shoulder);
        return this;
    }

    public HeightField Build(float size) =>
        new(size, size, Cell, (x, z) => steps.Aggregate(0f, (height, step) => step(new Vector2(x, z), height)));

    /// <summary>Metres to an outline, below 0 within it.</summary>
    public static float OutsideOf(ReadOnlySpan<Vector2> outline, Vector2 at)
    {
        var nearest = float.PositiveInfinity;
        var isInside = false;
        for (var i = 0; i < outline.Length; i++)
        {
            var a = outline[i];
            var b = outline[(i + 1) % outline.Length];
            var share = Math.Clamp(Vector2.Dot(at - a, b - a) / (b - a).LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(at, a + (b - a) * share));
            if (a.Y > at.Y != b.Y > at.Y && at.X < a.X + (b.X - a.X) * (at.Y - a.Y) / (b.Y - a.Y))
                isInside = !isInside;
        }
        return isInside ? -nearest : nearest;
    }

    private static float Blend(float below, float height, float outside)
    {
        var share = 1 - Math.Clamp(outside, 0, 1);
        return float.Lerp(below, height, share * share * (3 - 2 * share));
    }
}
