using System.Globalization;
using System.Runtime.InteropServices;

namespace Ironvale.Foundation;

/// <summary>Helpers for vectors, for durations as text, and for objects with their children.</summary>
public static class Vector3Util
{
    public const int SizeOfVector3 = 12;

    // Two neighbours in this list are the axes at right angles to the third axis: entries 0 and 1 to z, 1 and 2 to y, 2 and 3 to
    // x.
    private static readonly Vector3[] Directions = [Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY];

    public static Vector3 FromBytes(byte[] bytes, int start) => MemoryMarshal.Read<Vector3>(bytes.AsSpan(start, SizeOfVector3));

    public static byte[] GetBytes(Vector3 v)
    {
        var bytes = new byte[SizeOfVector3];
        MemoryMarshal.Write(bytes, v);
        return bytes;
    }

    public static Vector3 AbsAxis(Vector3 v) => Vector3.Abs(v);

    /// <summary>Rounds each component to a whole number; halves go to the even one.</summary>
    public static Vector3 RoundAxis(Vector3 v) => Vector3.Round(v);

    public static float SumAxis(Vector3 v) => v.X + v.Y + v.Z;

    /// <summary>
    /// A random direction along an axis, at right angles to a vector of length 1 that lies along an axis itself. For any other
    /// vector, a random direction along x or y.
    /// </summary>
    public static Vector3 RandomDissimilarDirection(Vector3 v)
    {
        var along = Vector3.Abs(v);
        var start = Vectors.AreClose(along, Vector3.UnitY) ? 1 : Vectors.AreClose(along, Vector3.UnitX) ? 2 : 0;
        var direction = Directions[start + RandomSource.Shared.Whole(0, 2)];
        return RandomSource.Shared.Whole(0, 2) == 0 ? direction : -direction;
    }

    /// <summary>The direction's name, such as "(up)", or the vector's numbers when it isn't one of the named six.</summary>
    public static string NameVetor(Vector3 v) => v switch
    {
        _ when Vectors.AreClose(v, Vector3.UnitY) => "(up)",
        _ when Vectors.AreClose(v, -Vector3.UnitY) => "(down)",
        _ when Vectors.AreClose(v, -Vector3.UnitX) => "(left)",
        _ when Vectors.AreClose(v, Vector3.UnitX) => "(right)",
        _ when Vectors.AreClose(v, Vector3.UnitZ) => "(forward)",
        _ when Vectors.AreClose(v, -Vector3.UnitZ) => "(back)",
        _ => v.ToString("G", CultureInfo.InvariantCulture),
    };

    public static Vector3 RotatePointAroundPivot(Vector3 point, Vector3 pivot, Quaternion rotation) =>
        pivot + Vector3.Transform(point - pivot, rotation);

    /// <summary>
    /// The direction along an axis in which the way from one point to the other mostly leads. Zero if the points are the same.
    /// </summary>
    public static Vector3 DirectionAbsolute(Vector3 from, Vector3 to)
    {
        if (from == to)
            return Vector3.Zero;
        var way = Vector3.Normalize(to - from);
        var best = Vector3.Zero;
        var most = 0f;
        foreach (var axis in (ReadOnlySpan<Vector3>)[Vector3.UnitY, -Vector3.UnitX, Vector3.UnitZ])
        {
            var share = Vector3.Dot(way, axis);
            // The tolerance makes the first axis win when two have equal shares but for rounding.
            if (MathF.Abs(share) > MathF.Abs(most) + 1e-6f)
            {
                most = share;
                best = axis;
            }
        }
        return most > 0 ? best : -best;
    }

    /// <summary>The distance of a point from a line. The ray's direction must have the length 1.</summary>
    public static float DistanceToLine(Ray ray, Vector3 point) => Vector3.Cross(ray.Direction, point - ray.Origin).Length();

    /// <summary>Hours, minutes and seconds, such as "01:02:05". Days count as hours.</summary>
    public static string ConvertToHour(int seconds) => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    public static string ConvertToHour(float seconds) => ConvertToHour((int)seconds);

    /// <summary>Sets the layer of an object and of the objects below it, down to the given depth.</summary>
    public static void SetLayer(this SceneObject what, int layer, int depth)
    {
        what.Layer = layer;
        if (depth <= 0)
            return;
        foreach (var child in what.Children)
            child.SetLayer(layer, depth - 1);
    }

    /// <summary>
    /// The first object of that name, in the object itself or below it at any depth. Inactive objects are found too.
    /// </summary>
    public static SceneObject? FindObject(this SceneObject parent, string name)
    {
        if (parent.Name == name)
            return parent;
        foreach (var child in parent.Children)
        {
            if (child.FindObject(name) is { } found)
                return found;
        }
        return null;
    }
}
