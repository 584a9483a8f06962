namespace Ironvale.Foundation;

/// <summary>
/// Tells whether a triangle overlaps a box whose edges lie along the axes. Two convex shapes are apart exactly when an axis
/// separates them, and for a triangle and a box only thirteen axes can.
/// </summary>
public static class AABBIntersectionTest
{
    public static bool IntersectsBox(Vector3 a, Vector3 b, Vector3 c, Vector3 boxCenter, Vector3 boxExtents)
    {
        var q0 = a - boxCenter;
        var q1 = b - boxCenter;
        var q2 = c - boxCenter;
        var e0 = q1 - q0;
        var e1 = q2 - q1;
        var e2 = q0 - q2;
        foreach (var edge in (ReadOnlySpan<Vector3>)[e0, e1, e2])
        {
            if (IsApart(Vector3.Cross(Vector3.UnitX, edge)) || IsApart(Vector3.Cross(Vector3.UnitY, edge))
                || IsApart(Vector3.Cross(Vector3.UnitZ, edge)))
                return false;
        }
        return !IsApart(Vector3.UnitX) && !IsApart(Vector3.UnitY) && !IsApart(Vector3.UnitZ) && !IsApart(Vector3.Cross(e0, e1));

        bool IsApart(Vector3 axis)
        {
            var p0 = Vector3.Dot(q0, axis);
            var p1 = Vector3.Dot(q1, axis);
            var p2 = Vector3.Dot(q2, axis);
            var reach = Vector3.Dot(boxExtents, Vector3.Abs(axis));
            return fmin(p0, p1, p2) > reach || fmax(p0, p1, p2) < -reach;
        }
    }

    public static float fmin(float a, float b, float c) => MathF.Min(a, MathF.Min(b, c));

    public static float fmax(float a, float b, float c) => MathF.Max(a, MathF.Max(b, c));
}
