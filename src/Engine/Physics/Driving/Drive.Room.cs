using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps a driven body out of steep things that it can't push, by the distance to them. Contacts alone don't suffice: a body at a
/// wall loses contact now and then. In the next step it would drive into the wall at full speed, and then be pushed out slowly.
/// </summary>
internal sealed partial class Drive
{
    // Rounding errors may exceed the allowed speed towards an obstacle by this many metres per second.
    private const float Rounding = 0.002f;

    // The distance that the body keeps from what is in its way, in metres.
    private const float Gap = 0.005f;

    // The search for neighbours assumes that a turn moves each corner of the body by at most this many metres in one step.
    private const float Swing = 0.15f;

    // How far a body may be pushed in one step to get out of a wall or to get room for a turn, in metres.
    private const float LongestPush = 0.1f;

    // The way out of a corner may be so many times as long as that out of a single wall.
    private const float CornerPush = 1.5f;

    // The speed in metres per second at which a body that walls have held starts again, and the factor by which it may then grow
    // in each step.
    private const float StartSpeed = 0.8f;
    private const float Growth = 1.5f;

    // The body searches the scenery in a box that extends this many metres beyond its reach. It searches again when it leaves the
    // box, and when any scenery has changed.
    private const float SearchMargin = 1.5f;

    // The parts of the wanted turn that are tried in this order, until one leaves room.
    private static readonly float[] Turns = [1, 0.5f, 0.2f, 0];

    private static readonly List<IDynamicTreeProxy> Near = [];
    private static readonly List<Collider> NearParts = [];

    // The scenery that the last search found, without ground that isn't steep.
    private readonly List<RigidBodyShape> obstacles = [];
    private JBoundingBox searched;
    private int searchedScenery = -1;

    // Pairs of one of the body's colliders and a thing near it that it can't push.
    private readonly List<(SolidShape Part, RigidBodyShape Thing)> neighbours = [];

    // The horizontal outward normals of the neighbours, with the speed in metres per second at which the body may move against
    // each. If that is negative, the body must move away.
    private readonly List<(Vector3 Normal, float Speed)> bounds = [];

    // Whether walls took more than half of the wanted speed in the last step. The walls that are found at a body that is pressed
    // against something can differ from step to step, so it would jerk to and fro if it started at full speed.
    private bool isHeld;

    // The greatest speed that the body may have in this step, in metres per second.
    private float pace;

    /// <summary>Finds the things that the body can't push and could reach in this step.</summary>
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
        if (searchedScenery != Scenery.Changes || searched.Contains(all) != JBoundingBox.ContainmentType.Contains)
            FindObstacles(all);
        foreach (var thing in obstacles)
        {
            if (!JBoundingBox.Disjoint(all, thing.WorldBoundingBox))
                AddNeighbour(thing, way);
        }
        NearParts.Clear();
        Bodies.Parts.Find(new Bounds(all.Min, all.Max), NearParts);
        foreach (var part in NearParts)
        {
            if (part.Attached is { IsKinematic: true })
                AddNeighbour(part.Shape, way);
        }
    }

    private void AddNeighbour(RigidBodyShape thing, Vector3 way)
    {
        foreach (var part in parts)
        {
            if (!part.IsTrigger && !JBoundingBox.Disjoint(ReachOf(part, way), thing.WorldBoundingBox)
                && Collider.Meet(part, Solids.OwnerOf(thing)))
                neighbours.Add((part.Shape, thing));
        }
    }

    /// <summary>Finds the scenery around a box. Ground that isn't steep is left out.</summary>
    private void FindObstacles(in JBoundingBox box)
    {
        searchedScenery = Scenery.Changes;
        searched = new JBoundingBox(box.Min - new JVector(SearchMargin), box.Max + new JVector(SearchMargin));
        obstacles.Clear();
        Solids.Find(new Bounds(searched.Min, searched.Max), Near);
        foreach (var proxy in Near)
        {
            var thing = (RigidBodyShape)proxy;
            if (thing.RigidBody.MotionType == MotionType.Static
                && !(thing is MeshTriangle triangle && MathF.Abs(triangle.Normal.Y) >= Steep))
                obstacles.Add(thing);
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
    /// a wall moves away from it; where that would take a jump, the turn becomes smaller. A body deep in a wall comes out over
    /// several steps. Where something takes away speed ahead, the upward speed shrinks by the same share, so that the body can't
    /// climb a wall.
    /// </summary>
    private Vector3 KeepOut(Vector3 wanted, ref Quaternion goal)
    {
        var ahead = wanted with { Y = 0 };
        var wholeTurn = goal;
        var along = ahead;
        var hasRoom = false;
        var tried = 0;
        for (; tried < Turns.Length && !hasRoom; tried++)
        {
            goal = Quaternion.Slerp(rotation, wholeTurn, Turns[tried]);
            FindBounds(goal, ahead * Clock.PhysicsStep, mayPush: turnTarget is not null);
            hasRoom = TryMove(ahead, turns: Turns[tried] > 0, out along);
        }
        if (!hasRoom)
        {
            FindBounds(goal, ahead * Clock.PhysicsStep, mayPush: false);
            TrySlide(ahead, out along);
            along = Vectors.MoveTowards(Vector3.Zero, along, pace);
        }
        // Room for any part of the turn is enough, except for a body that already slips out of a tight place: it goes on until it
        // has room for the whole turn.
        var hasTurned = tried <= (slip == Vector3.Zero ? Turns.Length - 1 : 1);
        var isCaught = !hasTurned && Turn.Between(rotation, wholeTurn).Length() > LeastTurn;
        along = SlipOut(isCaught, along, ahead);
        if (!isCaught)
            along = PassEnd(along, ahead);
        if (along != ahead && wanted.Y > 0)
            wanted.Y *= Math.Clamp(Vector3.Dot(along, ahead) / MathF.Max(ahead.LengthSquared(), Rounding), 0, 1);
        var allowed = Vectors.MoveTowards(Vector3.Zero, body.Clip(along with { Y = wanted.Y }), pace);
        isHeld = ahead.Length() > StartSpeed && (allowed with { Y = 0 }).Length() < ahead.Length() / 2;
        return allowed;
    }

    /// <summary>Finds how fast the body may move towards each neighbour, once it is turned.</summary>
    /// <param name="turned">The body's rotation after this step.</param>
    /// <param name="way">The wanted way in this step.</param>
    /// <param name="mayPush">
    /// Whether a neighbour that overlaps the turned body pushes it away, as far as one step allows. Otherwise the body just gets
    /// no nearer.
    /// </param>
    private void FindBounds(Quaternion turned, Vector3 way, bool mayPush)
    {
        bounds.Clear();
        foreach (var (part, thing) in neighbours)
        {
            var between = new Separation(part.Form.At(rigid.Position, turned), thing, way);
            if (MathF.Abs(between.Normal.Y) >= Steep || between.IsStep)
                continue;
            var room = between.Room - Gap;
            var speed = MathF.Max(room, mayPush ? -LongestPush : 0) / Clock.PhysicsStep;
            var flat = between.Normal with { Y = 0 };
            bounds.Add((Vector3.Normalize(flat), speed / flat.Length()));
        }
    }

    /// <summary>
    /// Finds the velocity with which the body moves beside what is in the way, and out of what overlaps it. Between two walls
    /// that are almost parallel, the nearest place with room can be far away. A body that turns doesn't go there, and a body that
    /// doesn't turn goes there slowly. Returns false if there is no such velocity, or if the turn would need a faster movement
    /// than the body may make.
    /// </summary>
    private bool TryMove(Vector3 ahead, bool turns, out Vector3 along)
    {
        if (!TrySlide(ahead, out along))
            return false;
        var push = Rounding;
        foreach (var (_, speed) in bounds)
            push = MathF.Max(push, -speed * CornerPush);
        // A body that only slides along walls gets a velocity within the sphere whose diameter is the wanted velocity. If the
        // result is farther away than the necessary push, the place with room isn't near.
        var isNear = Vector3.Distance(along, ahead / 2) <= ahead.Length() / 2 + push;
        if (along != ahead)
            along = Vectors.MoveTowards(Vector3.Zero, along, isNear ? pace : MathF.Min(push, pace));
        return !turns || (isNear && KeepsBounds(along));
    }

    /// <summary>
    /// Finds the horizontal velocity nearest to the wanted one that respects all bounds. That is the wanted one, its projection
    /// on one bound, or the corner of two. False if there is none; the result is then zero.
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
                    // The only velocity that is at the limit of both.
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
