using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>The colours of a map's roads: a light middle between darker edges, as wheels leave them.</summary>
public sealed class PaintedRoads(int middle, int edge, params Way[] ways)
{
    private const float EdgeWidth = 0.75f;

    // Within this distance from each other, in metres, the edges of two roads flow together, so that crossings have round corners.
    private const float Joint = 4;

    // Both borders are asked about the same place, one after the other.
    private (Vector3 At, float Away) last = (new Vector3(float.NaN), 0);

    /// <summary>The lines along which the ground is cut, so that the roads get smooth edges.</summary>
    public Func<Vector3, float>[] Borders => [Away, at => Away(at) + EdgeWidth];

    /// <summary>Returns the road's colour at a place, or null beside the roads.</summary>
    public Color? ColourAt(Vector3 at) => Away(at) switch
    {
        >= 0 => null,
        > -EdgeWidth => Color.FromRgb(edge),
        _ => Color.FromRgb(middle),
    };

    private float Away(Vector3 at)
    {
        if (last.At == at)
            return last.Away;
        var nearest = float.PositiveInfinity;
        foreach (var way in ways)
            nearest = Join(nearest, way.Nearest(at.X, at.Z, reach: Joint).Away);
        last = (at, nearest);
        return nearest;
    }

    private static float Join(float one, float other)
    {
        var nearest = MathF.Min(one, other);
        var apart = MathF.Max(one, other) - nearest;
        return apart < Joint ? nearest - (Joint - apart) * (Joint - apart) / (4 * Joint) : nearest;
    }
}
