using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// A smooth edge of snow or stone along a shore, which hides the steps of the land's grid. It has no collider: vehicles drive on
/// the land below it.
/// </summary>
public static class Ledge
{
    // How far the ledge's outer edge lies below the land, in metres.
    private const float Sunk = 0.3f;

    /// <summary>Places the ledge around the outline of a lake, on the side of the land.</summary>
    /// <param name="land">The land on which it lies.</param>
    /// <param name="outline">The corners seen from above, clockwise. The ledge rounds them.</param>
    /// <param name="height">The height of the ledge at the outline, where its wall begins.</param>
    /// <param name="foot">The height at which its wall ends.</param>
    /// <param name="width">The distance over which the ledge passes into the land, in metres.</param>
    /// <param name="top">The colour of its top, which should be that of the land.</param>
    /// <param name="wall">The colour of its wall.</param>
    public static void Place(HeightField land, Vector2[] outline, float height, float foot, float width, int top, int wall)
    {
        if (!Window.IsOpen)
            return;
        var line = Round(outline);
        var tops = new Tiles("Shore", Material.Ground);
        var walls = new Tiles("ShoreWall", Material.Plain);
        for (var i = 0; i < line.Length; i++)
        {
            var here = line[i];
            var next = line[(i + 1) % line.Length];
            var outHere = OutwardAt(line, i) * width;
            var outNext = OutwardAt(line, i + 1) * width;
            var a = new Vector3(here.X, height, here.Y);
            var b = new Vector3(next.X, height, next.Y);
            var c = land.On(next.X + outNext.X, next.Y + outNext.Y) - new Vector3(0, Sunk, 0);
            var d = land.On(here.X + outHere.X, here.Y + outHere.Y) - new Vector3(0, Sunk, 0);
            tops.At(here.X, here.Y).Plain(top).Facet(a, d, c).Facet(a, c, b);
            walls.At(here.X, here.Y).Plain(wall).Facet(b, b with { Y = foot }, a with { Y = foot }, a);
            walls.At(here.X, here.Y).Plain(wall).Facet(a, a with { Y = foot }, b with { Y = foot }, b);
        }
        tops.Place();
        walls.Place();
    }

    /// <summary>Returns a smooth closed line through the corners.</summary>
    public static Vector2[] Round(Vector2[] outline)
    {
        const int pieces = 6;
        var line = new Vector2[outline.Length * pieces];
        for (var i = 0; i < outline.Length; i++)
        {
            var before = outline[(i + outline.Length - 1) % outline.Length];
            var a = outline[i];
            var b = outline[(i + 1) % outline.Length];
            var after = outline[(i + 2) % outline.Length];
            for (var step = 0; step < pieces; step++)
            {
                var t = (float)step / pieces;
                line[i * pieces + step] = 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * (t * t)
                    + (3 * a - before - 3 * b + after) * (t * t * t));
            }
        }
        return line;
    }

    private static Vector2 OutwardAt(Vector2[] line, int i)
    {
        var along = line[(i + 1) % line.Length] - line[(i + line.Length - 1) % line.Length];
        return Vector2.Normalize(new Vector2(-along.Y, along.X));
    }
}
