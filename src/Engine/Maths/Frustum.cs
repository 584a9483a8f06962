namespace Ironvale.Engine.Maths;

/// <summary>
/// What a camera sees, as six planes that look inwards: left, right, bottom, top, near, far.
/// The planes stand in an array of the caller's, so that each frame can reuse it.
/// </summary>
public static class Frustum
{
    public const int PlaneCount = 6;

    /// <summary>
    /// Works out the planes of a matrix that takes the world to the picture's space, where depth goes from -1 to 1.
    /// With depths from 0 on, the near plane lies behind the camera, which lets too much through but nothing is missing.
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

    /// <summary>Whether part of the box may be seen. A box just outside a corner counts too.</summary>
    public static bool Touches(ReadOnlySpan<Plane> planes, in Bounds box)
    {
        foreach (var plane in planes)
        {
            if (Plane.DotCoordinate(plane, CornerAlong(box, plane.Normal)) < 0)
                return false;
        }
        return true;
    }

    /// <summary>Whether the whole box lies within the planes.</summary>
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
