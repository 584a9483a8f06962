namespace Ironvale.Engine.Maths;

/// <summary>
/// An axis-aligned box around something. To find the box around several points, start with <see cref="Empty"/> and add each point
/// with <see cref="Including(Vector3)"/>.
/// </summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public static readonly Bounds Empty = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    public static Bounds Around(Vector3 centre, Vector3 size) => new(centre - size / 2, centre + size / 2);

    public bool IsEmpty => Min.X > Max.X;

    public Vector3 Centre => (Min + Max) / 2;

    public Vector3 Size => IsEmpty ? Vector3.Zero : Max - Min;

    public Bounds Including(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point) => Vector3.Clamp(point, Min, Max) == point;

    /// <summary>Whether the boxes have a point in common; touching is enough.</summary>
    public bool Overlaps(Bounds other) =>
        Min.X <= other.Max.X && other.Min.X <= Max.X
        && Min.Y <= other.Max.Y && other.Min.Y <= Max.Y
        && Min.Z <= other.Max.Z && other.Min.Z <= Max.Z;

    /// <summary>The point of the box that is nearest to another point; that point itself if it is inside.</summary>
    public Vector3 ClosestPoint(Vector3 to) => Vector3.Clamp(to, Min, Max);

    /// <summary>The axis-aligned box around this box after a transformation.</summary>
    public Bounds Transformed(in Matrix4x4 by)
    {
        if (IsEmpty)
            return this;
        var centre = Vector3.Transform(Centre, by);
        var half = Size / 2;
        var reach = Vector3.Abs(new Vector3(by.M11, by.M12, by.M13)) * half.X
            + Vector3.Abs(new Vector3(by.M21, by.M22, by.M23)) * half.Y
            + Vector3.Abs(new Vector3(by.M31, by.M32, by.M33)) * half.Z;
        return new Bounds(centre - reach, centre + reach);
    }
}
