using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>Shapes a line into an arc on the ground around its object.</summary>
internal static class GroundArc
{
    private const float k_degreesPerPoint = 6;

    /// <param name="line">The line whose points are replaced.</param>
    /// <param name="radius">The radius in metres.</param>
    /// <param name="from">The first angle in degrees: 0 is the object's forward direction, 90 is its right.</param>
    /// <param name="to">The last angle in degrees.</param>
    public static void Bend(this Line line, float radius, float from, float to)
    {
        line.Points.Clear();
        var pieces = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(to - from) / k_degreesPerPoint));
        for (var i = 0; i <= pieces; i++)
        {
            var (sine, cosine) = MathF.SinCos((from + (to - from) * i / pieces) * Rotations.ToRadians);
            line.Points.Add(new Vector3(sine * radius, 0, cosine * radius));
        }
    }
}
