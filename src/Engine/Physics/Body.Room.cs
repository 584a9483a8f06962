using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps a driven body out of steep static objects, by the distance to them. Contacts alone would not do: a body at a wall loses
/// contact now and then, so it would drive into the wall at full speed for one step and be pushed out slowly.
/// </summary>
public sealed partial class Body
{
    // Speeds against a bound below this are rounding errors. In metres per second.
    private const float Rounding = 0.002f;

    // The distance that the body keeps, in metres.
    private const float Gap = 0.005f;

    // How far a corner of a vehicle may move in one step because it turns, in metres.
    private const float Swing = 0.15f;

    // The parts of the wanted turn that are tried in this order, until one leaves room.
    private static readonly float[] Turns = [1, 0.5f, 0.2f, 0];

    private static readonly List<IDynamicTreeProxy> Near = [];

    // Pairs of one of the body's colliders and a steep static object near it.
    private readonly List<(SolidShape Part, RigidBodyShape Thing)> neighbours = [];

    // Horizontal outward normals, with the speed at which the body may move against them. A negative one means that it must move
    // away. In metres per second.
    private readonly List<(Vector3 Normal, float Speed)> bounds = [];

    /// <summary>Finds the steep static objects that the body could reach in this step.</summary>
    private void FindNeighbours(Vector3 way)
    {
        neighbours.Clear();
        if (parts.Find(static part => !part.IsTrigger) is not { } first)
            return;
        var all = ReachOf(first, way);
        foreach (var part in parts)
        {
            if (!part.IsTrigger)
                all = JBoundingBox.CreateMerged(all, ReachOf(part, way));
        }
        Solids.Find(new Bounds(all.Min, all.Max), Near);
        foreach (var proxy in Near)
        {
            var thing = (RigidBodyShape)proxy;
            if ((thing is MeshTriangle triangle && MathF.Abs(triangle.Normal.Y) >= Steep)
                || thing.RigidBody.MotionType == MotionType.Dynamic || thing.RigidBody == rigid)
                continue;
            foreach (var part in parts)
            {
                if (!part.IsTrigger && !JBoundingBox.Disjoint(ReachOf(part, way), thing.WorldBoundingBox)
                    && Collider.Meet(part, Solids.OwnerOf(proxy)))
                    neighbours.Add((part.Shape, thing));
            }
        }
    }

    /// <summary>The box that contains a part of the body before, during and after this step.</summary>
    private JBoundingBox ReachOf(Collider part, Vector3 way)
    {
        var margin = new Vector3(turnTarget is null ? Gap : Swing);
        Vector3 min = part.Shape.WorldBoundingBox.Min;
        Vector3 max = part.Shape.WorldBoundingBox.Max;
        return new JBoundingBox(Vector3.Min(min, min + way) - margin, Vector3.Max(max, max + way) + margin);
    }

    /// <summary>
    /// Changes the wanted velocity so that the body slides along what is in the way, or stops beside it. A body that turns beside
    /// a wall moves away from it; where there is no room for that, the turn becomes smaller. The body rises only as far as it gets
    /// ahead, so that it can't climb a wall.
    /// </summary>
    private Vector3 KeepOut(Vector3 wanted, ref Quaternion goal)
    {
        var ahead = wanted with { Y = 0 };
        var most = goal;
        var along = ahead;
        foreach (var share in Turns)
        {
            goal = Quaternion.Slerp(rotation, most, share);
            FindBounds(goal, ahead * Clock.PhysicsStep, mayGoBack: share > 0 && turnTarget is not null);
            if (TrySlide(ahead, out along))
                break;
        }
        if (along != ahead && wanted.Y > 0)
            wanted.Y *= Math.Clamp(Vector3.Dot(along, ahead) / MathF.Max(ahead.LengthSquared(), Rounding), 0, 1);
        var climbing = Clip(along with { Y = wanted.Y });
        TrySlide(climbing with { Y = 0 }, out along);
        return along with { Y = climbing.Y };
    }

    private void FindBounds(Quaternion turned, Vector3 way, bool mayGoBack)
    {
        bounds.Clear();
        foreach (var normal in walls)
            AddBound(normal, 0);
        foreach (var (part, thing) in neighbours)
        {
            var between = new Separation(part.Form.At(rigid!.Position, turned), thing, way);
            var room = between.Room - Gap;
            AddBound(between.Normal, (mayGoBack ? room : MathF.Max(room, 0)) / Clock.PhysicsStep);
        }
    }

    private void AddBound(Vector3 normal, float speed)
    {
        if (MathF.Abs(normal.Y) >= Steep)
            return;
        var flat = normal with { Y = 0 };
        bounds.Add((Vector3.Normalize(flat), speed / flat.Length()));
    }

    /// <summary>
    /// Finds the horizontal velocity nearest to the wanted one that respects all bounds. That is the wanted one, its projection on
    /// one bound, or the corner of two. False if there is none; the result is then zero.
    /// </summary>
    private bool TrySlide(Vector3 ahead, out Vector3 along)
    {
        along = ahead;
        if (KeepsBounds(ahead))
            return true;
        along = Vector3.Zero;
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < bounds.Count; i++)
        {
            var (normal, speed) = bounds[i];
            Offer(ahead - normal * (Vector3.Dot(ahead, normal) + speed), ref along);
            for (var j = 0; j < i; j++)
            {
                var (other, otherSpeed) = bounds[j];
                var sine = normal.X * other.Z - normal.Z * other.X;
                if (MathF.Abs(sine) > 0.01f)
                {
                    Offer(
                        new Vector3(otherSpeed * normal.Z - speed * other.Z, 0, speed * other.X - otherSpeed * normal.X) / sine,
                        ref along);
                }
            }
        }
        return nearest < float.PositiveInfinity;

        void Offer(Vector3 way, ref Vector3 best)
        {
            var away = Vector3.DistanceSquared(way, ahead);
            if (away >= nearest || !KeepsBounds(way))
                return;
            nearest = away;
            best = way;
        }
    }

    private bool KeepsBounds(Vector3 way)
    {
        foreach (var (normal, speed) in bounds)
        {
            if (Vector3.Dot(way, normal) < -speed - Rounding)
                return false;
        }
        return true;
    }
}
