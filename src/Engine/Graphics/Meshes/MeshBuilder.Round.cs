namespace Ironvale.Engine.Graphics;

public sealed partial class MeshBuilder
{
    /// <summary>
    /// A cylinder or cone between two points, with a radius for each end; 0 makes a tip. For barrels, wheels, poles and
    /// roofs.
    /// </summary>
    public MeshBuilder Cylinder(Vector3 from, Vector3 to, float radius, float? endRadius = null, int sides = 10, float bevel = 0)
    {
        var end = endRadius ?? radius;
        var length = Vector3.Distance(from, to);
        bevel = MathF.Min(bevel, 0.45f * MathF.Min(length, MathF.Max(radius, end)));
        return bevel <= 0
            ? Turned(from, to, sides, new(0, radius), new(length, end))
            : Turned(
                from, to, sides, new(0, MathF.Max(radius - bevel, 0)), new(bevel, radius), new(length - bevel, end),
                new(length, MathF.Max(end - bevel, 0)));
    }

    /// <summary>
    /// A solid of revolution around the line from one point towards another. Each step gives the distance along the line
    /// and the radius there. Both ends are closed.
    /// </summary>
    public MeshBuilder Turned(Vector3 from, Vector3 towards, int sides, params ReadOnlySpan<Vector2> steps)
    {
        var axis = Vector3.Normalize(towards - from);
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(axis.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX, axis));
        var up = Vector3.Cross(axis, right);
        Span<Vector3> below = stackalloc Vector3[sides];
        Span<Vector3> above = stackalloc Vector3[sides];
        for (var step = 0; step < steps.Length; step++)
        {
            for (var i = 0; i < sides; i++)
            {
                // Turned by half a side, so that upright solids, such as turrets, have a flat side in front. Wheels have one
                // below if the number of their sides is a multiple of 4.
                var (sine, cosine) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
                above[i] = from + axis * steps[step].X + (right * cosine + up * sine) * steps[step].Y;
            }
            if (step == 0)
                Lid(above, facesBack: true);
            else
                Mantle(below, above);
            above.CopyTo(below);
        }
        return Lid(below, facesBack: false);
    }

    private MeshBuilder Lid(ReadOnlySpan<Vector3> ring, bool facesBack)
    {
        if (Vector3.DistanceSquared(ring[0], ring[ring.Length / 2]) < 1e-8f)
            return this;
        if (!facesBack)
            return Facet(ring);
        Span<Vector3> turned = stackalloc Vector3[ring.Length];
        for (var i = 0; i < ring.Length; i++)
            turned[i] = ring[^(i + 1)];
        return Facet(turned);
    }

    private void Mantle(ReadOnlySpan<Vector3> below, ReadOnlySpan<Vector3> above)
    {
        for (var i = 0; i < below.Length; i++)
        {
            var next = (i + 1) % below.Length;
            Facet(below[i], below[next], above[next], above[i]);
        }
    }
}
