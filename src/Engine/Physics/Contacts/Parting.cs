using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Lets hulls that stand in one another part slowly and sideways. The physics library pushes two bodies apart on the shortest
/// way, which is upwards for flat hulls. Gravity and the ground would then hold them together forever.
/// </summary>
internal sealed class Parting(World world) : INarrowPhaseFilter
{
    // Hulls that overlap by less than this many metres have hit each other, at full speed at most, or one of them stands on the
    // other.
    private const float Deep = 0.5f;

    // A direction whose y is at least this leads upwards or downwards instead of sideways.
    private const float Steep = 0.62f;

    // The physics library pushes the hulls apart as if they overlapped by this many metres, which is at 2 metres per second.
    private const float Push = 0.2f;

    private readonly TriangleEdgeCollisionFilter usual = new();

    public bool Filter(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal,
        ref float penetration)
    {
        var (a, b) = (shapeA.RigidBody, shapeB.RigidBody);
        if (penetration < Deep || !IsHull(a) || !IsHull(b))
            return usual.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
        var way = MathF.Abs(normal.Y) < Steep ? normal : b.Position - a.Position;
        way.Y = 0;
        // Hulls in exactly the same place part along the x axis.
        way = way.LengthSquared() > 1e-6f ? JVector.Normalize(way) : JVector.UnitX;
        var middle = (a.Position + b.Position) * 0.5f;
        var half = way * (Push / 2);
        world.RegisterContact(shapeA.ShapeId, shapeB.ShapeId, a, b, middle + half, middle - half, way);
        return false;
    }

    /// <summary>Whether a body moves and has cut edges.</summary>
    private static bool IsHull(RigidBody rigid) => rigid.MotionType == MotionType.Dynamic
        && rigid.Tag is Body body && body.Parts.Exists(static part => !part.IsTrigger && part.Shape.Form.Corners > 0);
}
