using System.Globalization;
using System.Runtime.InteropServices;

namespace Ironvale.Foundation;

/// <summary>Axes, text and byte forms of vectors, and a few searches and settings on trees of objects.</summary>
public static class Vector3Util
{
    public const int SizeOfVector3 = 12;

    private static readonly Vector3[] Directions = [Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY];

    public static Vector3 FromBytes(byte[] bytes, int start) => MemoryMarshal.Read<Vector3>(bytes.AsSpan(start, SizeOfVector3));

    public static byte[] GetBytes(Vector3 v)
    {
        var bytes = new byte[SizeOfVector3];
        MemoryMarshal.Write(bytes, v);
        return bytes;
    }

    public static Vector3 AbsAxis(Vector3 v) => Vector3.Abs(v);

    /// <summary>Halves go to the even neighbour.</summary>
    public static Vector3 RoundAxis(Vector3 v) => Vector3.Round(v);

    public static float SumAxis(Vector3 v) => v.X + v.Y + v.Z;

    /// <summary>One of the six directions, but none along the axis on which the vector lies.</summary>
    public static Vector3 RandomDissimilarDirection(Vector3 v)
    {
        var along = Vector3.Abs(v);
        var start = Vectors.AreClose(along, Vector3.UnitY) ? 1 : Vectors.AreClose(along, Vector3.UnitX) ? 2 : 0;
        var direction = Directions[start + RandomSource.Shared.Whole(0, 2)];
        return RandomSource.Shared.Whole(0, 2) == 0 ? direction : -direction;
    }

    /// <summary>Such as "(up)"; the numbers for any other vector.</summary>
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

    /// <summary>The axis along which the way mostly leads; zero when none stands out.</summary>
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
            // Of axes that share the way evenly the first one holds, whatever the rounding.
            if (MathF.Abs(share) > MathF.Abs(most) + 1e-6f)
            {
                most = share;
                best = axis;
            }
        }
        return most > 0.5f ? best : most < -0.5f ? -best : Vector3.Zero;
    }

    /// <summary>The ray's direction has the length 1.</summary>
    public static float DistanceToLine(Ray ray, Vector3 point) => Vector3.Cross(ray.Direction, point - ray.Origin).Length();

    /// <summary>Such as "01:02:05"; more than a day shows as more than 24 hours.</summary>
    public static string ConvertToHour(int seconds) => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    public static string ConvertToHour(float seconds) => ConvertToHour((int)seconds);

    /// <summary>Also for the objects below, so many levels deep.</summary>
    public static void SetLayer(this SceneObject what, int layer, int depth)
    {
        what.Layer = layer;
        if (depth <= 0)
            return;
        foreach (var child in what.Children)
            child.SetLayer(layer, depth - 1);
    }

    /// <summary>The object itself or the first one below it of that name, at any depth, inactive ones too.</summary>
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
