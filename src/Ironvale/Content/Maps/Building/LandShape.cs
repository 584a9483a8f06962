using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The shape of a map's land. Each step changes the result of the steps before it, so large shapes come first:
/// <code>
/// new LandShape().Hills(0.6f, 30).Plateau(4, 2, new(10, 10), new(40, 10), new(40, 40)).Road(road, 4).Build(144)
/// </code>
/// </summary>
public sealed class LandShape
{
    // The side of a grid cell in metres. Smaller cells cost time in physics, because a tank then stands on more triangles.
    private const float Cell = 2.4f;

    private readonly List<Func<Vector2, float, float>> steps = [];

    /// <summary>
    /// Adds a change that the methods below don't offer. The step gets a place and the height so far, and returns the new height.
    /// </summary>
    public LandShape Then(Func<Vector2, float, float> step)
    {
        steps.Add(step);
        return this;
    }

    /// <summary>Adds soft hills.</summary>
    /// <param name="height">The height from the average to the top, in metres.</param>
    /// <param name="length">The approximate distance between two tops, in metres.</param>
    public LandShape Hills(float height, float length)
    {
        var turn = MathF.Tau / length;
        return Then((at, below) => below + height * 0.6f * (
            MathF.Sin(at.X * turn + 1.3f) * MathF.Cos(at.Y * turn * 0.9f - 0.4f) + 0.6f * MathF.Sin(
                (at.X * 1.7f - at.Y * 1.3f) * turn + 2)));
    }

    /// <summary>Levels the ground within an outline, above or below its surroundings.</summary>
    /// <param name="height">The height of the level ground.</param>
    /// <param name="slope">The width in metres of the slope around it. With the width of one cell, the slope is a cliff.</param>
    /// <param name="outline">The corners seen from above, in order.</param>
    public LandShape Plateau(float height, float slope, params Vector2[] outline) =>
        Then((at, below) => Blend(below, height, OutsideOf(outline, at) / slope));

    /// <summary>Levels the ground around a point.</summary>
    public LandShape Mound(Vector2 centre, float radius, float height, float slope) =>
        Then((at, below) => Blend(below, height, (Vector2.Distance(at, centre) - radius) / slope));

    /// <summary>Lays a way through the land at the way's own height. This makes roads, ramps and river beds.</summary>
    /// <param name="way">The way. The land is level over its whole width.</param>
    /// <param name="shoulder">The width in metres of the slope on each side.</param>
    public LandShape Road(Way way, float shoulder) => Then((at, below) =>
    {
        var (away, height) = way.Nearest(at.X, at.Y, shoulder);
        return Blend(below, height, away / shoulder);
    });

    /// <summary>Lays several ways through the land.</summary>
    public LandShape Roads(float shoulder, params ReadOnlySpan<Way> ways)
    {
        foreach (var way in ways)
            Road(way, shoulder);
        return this;
    }

    public HeightField Build(float size) =>
        new(size, size, Cell, (x, z) => steps.Aggregate(0f, (height, step) => step(new Vector2(x, z), height)));

    /// <summary>Returns the distance to an outline in metres. Inside the outline it is negative.</summary>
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
