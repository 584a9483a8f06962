using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The shape of boxes, spheres and capsules: a rotated box that is enlarged by a radius, or has some of its edges cut off. Its
/// methods for the physics library describe it without rotation, relative to its centre.
/// </summary>
internal readonly partial record struct Form(Vector3 Centre, Quaternion Turn, Vector3 Half, float Radius) : ISupportMappable
{
    // The least radius, and the least half length of a box's sides, in metres. The library can't handle flat shapes.
    private const float Thinnest = 0.001f;

    public static Form Box(Vector3 centre, Vector3 size) =>
        new(centre, Quaternion.Identity, Vector3.Max(Vector3.Abs(size) / 2, new Vector3(Thinnest)), 0);

    /// <summary>A capsule. If it isn't longer than it is thick, it is a sphere.</summary>
    public static Form Capsule(Vector3 centre, Vector3 axis, float radius, float length)
    {
        radius = MathF.Max(MathF.Abs(radius), Thinnest);
        return new(centre, Rotations.FromTo(Vector3.UnitY, axis), new Vector3(0, MathF.Max(length / 2 - radius, 0), 0), radius);
    }

    /// <summary>Each vertical edge is bevelled: the bevel takes this many metres from both sides that meet at the edge.</summary>
    public float Corners { get; init; }

    /// <summary>The lower edges in front and behind are bevelled in the same way, by this many metres.</summary>
    public float Ramps { get; init; }

    private bool IsBall => Half == Vector3.Zero;

    private bool IsCut => Corners + Ramps > 0;

    public float SmallestReach => Radius + MathF.Min(Half.X, MathF.Min(Half.Y, Half.Z));

    public float Volume
    {
        get
        {
            var size = 2 * (Half + new Vector3(Radius));
            return size.X * size.Y * size.Z;
        }
    }

    public Bounds Bounds
    {
        get
        {
            var reach = Vector3.Abs(Vector3.Transform(new Vector3(0, Half.Y, 0), Turn)) + new Vector3(Radius);
            // For spheres and capsules, Half.X and Half.Z are 0.
            if (Half.X > 0)
            {
                reach += Vector3.Abs(Vector3.Transform(new Vector3(Half.X, 0, 0), Turn))
                    + Vector3.Abs(Vector3.Transform(new Vector3(0, 0, Half.Z), Turn));
            }
            return new Bounds(Centre - reach, Centre + reach);
        }
    }

    /// <summary>The form after its object was moved and rotated.</summary>
    public Form At(Vector3 position, Quaternion rotation) =>
        this with { Centre = position + Vector3.Transform(Centre, rotation), Turn = rotation * Turn };

    /// <summary>The inverse of <see cref="At"/>.</summary>
    public Form SeenFrom(Vector3 position, Quaternion rotation)
    {
        var back = Quaternion.Conjugate(rotation);
        return this with { Centre = Vector3.Transform(Centre - position, back), Turn = back * Turn };
    }

    /// <summary>Returns how far the form extends along an axis, from the least to the greatest value.</summary>
    public (float From, float To) Reach(Vector3 axis)
    {
        SupportMap(Vector3.Transform(axis, Quaternion.Conjugate(Turn)), out var farthest);
        var middle = Vector3.Dot(Centre, axis);
        var half = Vector3.Dot(Vector3.Transform(farthest, Turn), axis);
        return (middle - half, middle + half);
    }

    public Vector3 NearestPoint(Vector3 to)
    {
        var local = Vector3.Transform(to - Centre, Quaternion.Conjugate(Turn));
        var core = Vector3.Clamp(local, -Half, Half);
        var distance = Vector3.Distance(local, core);
        return distance <= Radius ? to : Centre + Vector3.Transform(core + (local - core) * (Radius / distance), Turn);
    }

    /// <summary>Whether two forms overlap. Spheres, which are common, have a fast test of their own.</summary>
    public bool Overlaps(in Form other)
    {
        if (IsBall && !other.IsCut)
            return Vector3.DistanceSquared(other.NearestPoint(Centre), Centre) <= Radius * Radius;
        if (other.IsBall && !IsCut)
            return Vector3.DistanceSquared(NearestPoint(other.Centre), other.Centre) <= other.Radius * other.Radius;
        return NarrowPhase.Overlap(this, other, Turn, other.Turn, Centre, other.Centre);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void SupportMap(in JVector direction, out JVector result)
    {
        result.X = MathF.CopySign(Half.X, direction.X);
        result.Y = MathF.CopySign(Half.Y, direction.Y);
        result.Z = MathF.CopySign(Half.Z, direction.Z);
        if (Radius > 0)
            result += direction * (Radius / direction.Length());
        else if (IsCut)
            CutEdges(direction, ref result);
    }

    public void GetCenter(out JVector point) => point = JVector.Zero;

    /// <summary>Where an edge was cut off, moves the corner to the new edge that is farther in the direction.</summary>
    private void CutEdges(in JVector direction, ref JVector corner)
    {
        var x = MathF.Abs(direction.X);
        var y = -direction.Y;
        var z = MathF.Abs(direction.Z);
        if (x > z)
            corner.Z -= MathF.CopySign(Corners, direction.Z);
        else
            corner.X -= MathF.CopySign(Corners, direction.X);
        if (y > z)
            corner.Z -= MathF.CopySign(Ramps, direction.Z);
        else if (y > 0)
            corner.Y += Ramps;
    }
}
