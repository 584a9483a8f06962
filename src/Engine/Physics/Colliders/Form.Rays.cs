using Jitter2.Collision;

namespace Ironvale.Engine.Physics;

/// <summary>Casts rays at the shape, in most cases much faster than the general method of the physics library does.</summary>
internal readonly partial record struct Form
{
    private bool IsRound => Half.X == 0 && Half.Z == 0;

    /// <summary>
    /// Casts a ray. The distance is a multiple of the direction's length. It is 0 or negative if the ray starts inside.
    /// </summary>
    public bool RayCast(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        var back = Quaternion.Conjugate(Turn);
        var start = Vector3.Transform(origin - Centre, back);
        var way = Vector3.Transform(direction, back);
        bool isHit;
        if (Radius > 0 && IsRound)
        {
            isHit = CastAtCapsule(start, way, out distance, out normal);
        }
        else
        {
            isHit = CastAtBox(start, way, out distance, out normal);
            // A ray that misses the box around a rounded box also misses the rounded box.
            if (isHit && Radius > 0)
            {
                isHit = NarrowPhase.RayCast(this, Turn, Centre, origin, direction, out distance, out var found);
                normal = found;
                return isHit;
            }
        }
        normal = Vector3.Transform(normal, Turn);
        return isHit;
    }

    /// <summary>
    /// Casts a ray at a capsule: first at the infinite cylinder around its axis, then at the sphere at the end that the
    /// ray reaches.
    /// </summary>
    private bool CastAtCapsule(Vector3 start, Vector3 way, out float distance, out Vector3 normal)
    {
        normal = default;
        distance = 0;
        var core = new Vector3(0, Math.Clamp(start.Y, -Half.Y, Half.Y), 0);
        if (Vector3.DistanceSquared(start, core) <= Radius * Radius)
            return true;
        float height;
        if (way.X * way.X + way.Z * way.Z < way.Y * way.Y * 1e-12f)
            height = way.Y < 0 ? float.PositiveInfinity : float.NegativeInfinity;
        else if (TryMeet(start with { Y = 0 }, way with { Y = 0 }, out distance))
            height = start.Y + way.Y * distance;
        else
            return false;
        core.Y = Math.Clamp(height, -Half.Y, Half.Y);
        if (core.Y != height && !TryMeet(start - core, way, out distance))
            return false;
        normal = (start + way * distance - core) / Radius;
        return distance >= 0;
    }

    /// <summary>Casts a ray at a sphere of the form's radius around the origin.</summary>
    private bool TryMeet(Vector3 start, Vector3 way, out float distance)
    {
        var square = way.LengthSquared();
        var towards = Vector3.Dot(start, way);
        var root = towards * towards - square * (start.LengthSquared() - Radius * Radius);
        distance = (-towards - MathF.Sqrt(MathF.Max(root, 0))) / square;
        return root >= 0;
    }

    private bool CastAtBox(Vector3 start, Vector3 way, out float distance, out Vector3 normal)
    {
        var half = Half + new Vector3(Radius);
        var left = new Stretch(float.NegativeInfinity, float.PositiveInfinity);
        left.Cut(Vector3.UnitX, half.X, start.X, way.X);
        left.Cut(Vector3.UnitY, half.Y, start.Y, way.Y);
        left.Cut(Vector3.UnitZ, half.Z, start.Z, way.Z);
        if (left.IsLeft && Corners > 0)
        {
            left.Cut(new Vector3(1, 0, 1), half.X + half.Z - Corners, start.X + start.Z, way.X + way.Z);
            left.Cut(new Vector3(1, 0, -1), half.X + half.Z - Corners, start.X - start.Z, way.X - way.Z);
        }
        if (left.IsLeft && Ramps > 0)
        {
            var reach = half.Y + half.Z - Ramps;
            left.CutOff(new Vector3(0, -1, 1), reach, start, way);
            left.CutOff(new Vector3(0, -1, -1), reach, start, way);
            // The planes between a cut lower edge (a ramp) and a cut vertical edge (a corner).
            reach += half.X - Corners;
            for (var side = -1; side <= 1 && Corners > 0; side += 2)
            {
                left.CutOff(new Vector3(side, -1, 1), reach, start, way);
                left.CutOff(new Vector3(side, -1, -1), reach, start, way);
            }
        }
        distance = left.Start;
        normal = left.IsLeft ? Vector3.Normalize(left.Face) : default;
        return left.IsLeft;
    }

    /// <summary>The part of a ray that is inside all planes so far.</summary>
    private struct Stretch(float start, float end)
    {
        private float end = end;

        public float Start { get; private set; } = start;

        /// <summary>The normal of the plane through which the ray enters.</summary>
        public Vector3 Face { get; private set; }

        public readonly bool IsLeft => Start <= end && end >= 0;

        /// <summary>
        /// Cuts the ray with two parallel planes on opposite sides of the centre, each at the distance
        /// <paramref name="reach"/>.
        /// </summary>
        public void Cut(Vector3 face, float reach, float start, float way)
        {
            if (MathF.Abs(way) < 1e-12f)
            {
                if (MathF.Abs(start) > reach)
                    end = float.NegativeInfinity;
                return;
            }
            var side = way < 0 ? 1 : -1;
            end = MathF.Min(end, (-side * reach - start) / way);
            Enter((side * reach - start) / way, face * side);
        }

        public void CutOff(Vector3 face, float reach, Vector3 start, Vector3 way)
        {
            var left = reach - Vector3.Dot(face, start);
            var speed = Vector3.Dot(face, way);
            if (speed > 0)
                end = MathF.Min(end, left / speed);
            else if (speed < 0)
                Enter(left / speed, face);
            else if (left < 0)
                end = float.NegativeInfinity;
        }

        private void Enter(float at, Vector3 face)
        {
            if (at <= Start)
                return;
            Start = at;
            Face = face;
        }
    }
}
