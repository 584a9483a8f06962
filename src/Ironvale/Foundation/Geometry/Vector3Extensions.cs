namespace Ironvale.Foundation;

public static class Vector3Extensions
{
    /// <summary>
    /// The angle from one direction to another in degrees, from -180 to 180. It is positive for a turn to the right, seen from
    /// the side to which the normal points.
    /// </summary>
    public static float GetAngleBetween(this Vector3 a, Vector3 b, Vector3 normal) =>
        Rotations.Angle(a, b) * (Vector3.Dot(normal, Vector3.Cross(a, b)) < 0 ? -1 : 1);

    /// <summary><see cref="GetAngleBetween"/> plus 180: from 0 to just below 360, and 180 for equal directions.</summary>
    public static float GetAngleBetween360(this Vector3 a, Vector3 b, Vector3 normal) =>
        (a.GetAngleBetween(b, normal) + 180) % 360;

    public static Vector3 InverseScale(this Vector3 value, Vector3 scale) =>
        new(value.X * (1 / scale.X), value.Y * (1 / scale.Y), value.Z * (1 / scale.Z));
}
