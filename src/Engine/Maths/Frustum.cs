namespace Ironvale.Engine.Maths;

/// <summary>
/// The space that a camera sees, as six planes that face inwards: left, right, bottom, top, near, far. The caller
/// provides the array of planes, so that it can be reused in each frame.
/// </summary>
public static class Frustum
{
    public const int PlaneCount = 6;

    /// <summary>
    /// Computes the planes from a matrix that transforms the world to the picture's space, in which depths go from -1 to 1. A
    /// matrix with depths from 0 to 1 also works: its near plane is then farther back than it should be, so some hidden things
    /// count as visible.
    /// </summary>
    public static void FillPlanes(in Matrix4x4 worldToPicture, Span<Plane> planes)
    {
        var m = worldToPicture;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        planes[0] = Plane.Normalize(new Plane(w + x));
        planes[1] = Plane.Normalize(new Plane(w - x));
        planes[2] = Plane.Normalize(new Plane(w + y));
        planes[3] = Plane.Normalize(new Plane(w - y));
        planes[4] = Plane.Normalize(new Plane(w + z));
        planes[5] = Plane.Normalize(new Plane(w - z));
    }

    /// <summary>
    /// Whether the camera may see a part of the box. A box just outside a corner of the frustum may count too.
    /// </summary>
    public static bool Touches(ReadOnlySpan<Plane> planes, in Bounds box)
    {
        foreach (var plane in planes)
        {
            if (Plane.DotCoordinate(plane, CornerAlong(box, plane.Normal)) < 0)
                return false;
        }
        return true;
    }

    /// <summary>Whether the whole box is inside the frustum.</summary>
    public static bool Contains(ReadOnlySpan<Plane> planes, in Bounds box)
    {
        foreach (var plane in planes)
        {
            if (Plane.DotCoordinate(plane, CornerAlong(box, -plane.Normal)) < 0)
                return false;
        }
        return true;
    }

    private static Vector3 CornerAlong(in Bounds box, Vector3 direction) => new(
        direction.X >= 0 ? box.Max.X : box.Min.X,
        direction.Y >= 0 ? box.Max.Y : box.Min.Y,
        direction.Z >= 0 ? box.Max.Z : box.Min.Z);
}
