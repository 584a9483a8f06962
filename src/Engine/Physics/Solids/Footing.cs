using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The points at which one face of a box is below the ground. Only four of them are passed on to the physics library: for each
/// corner of the face, the point that lies farthest towards it, where deeper points have priority.
/// </summary>
internal sealed class Footing
{
    // How much depth counts compared with distance: a point that is a centimetre deeper counts like one that is half a
    // metre farther out.
    private const float Weight = 50;

    // Triangles get contact points of their own if the cosine of the angle between their normal and the first one's is below
    // this.
    private const float MostTurn = 0.9f;

    private readonly GroundPoint[] corners = new GroundPoint[4];
    private MeshTriangle? first;
    private MeshTriangle triangle = null!;
    private Vector3 middle;
    private Vector3 u;
    private Vector3 v;

    public bool Fits(Vector3 normal) => first is null || Vector3.Dot(first.Normal, normal) > MostTurn;

    /// <summary>Sets the triangle to which the following points belong.</summary>
    public void Begin(MeshTriangle below, Vector3 face, Vector3 right, Vector3 ahead)
    {
        triangle = below;
        if (first is not null)
            return;
        first = below;
        middle = face;
        u = Vector3.Normalize(right);
        v = Vector3.Normalize(ahead);
        Array.Fill(corners, new GroundPoint { Rank = float.NegativeInfinity });
    }

    /// <param name="point">A point on the face, in the ground's space.</param>
    /// <param name="depth">The point's depth below the triangle, in metres.</param>
    public void Add(Vector3 point, float depth)
    {
        if (depth <= 0)
            return;
        var way = point - middle;
        var right = Vector3.Dot(way, u);
        var ahead = Vector3.Dot(way, v);
        Offer(0, right + ahead, point, depth);
        Offer(1, right - ahead, point, depth);
        Offer(2, -right + ahead, point, depth);
        Offer(3, -right - ahead, point, depth);
    }

    /// <summary>
    /// Adds the contact points of the last search again, at their present depths. Returns false if the ground must be searched.
    /// </summary>
    public bool Repeat(SolidShape box)
    {
        if (box.Foothold?.Follow(box, corners) != true)
            return false;
        first = corners[0].Below;
        Register(box);
        return true;
    }

    /// <summary>
    /// Adds the contact points to the library, and resets this object. Returns false if there are none.
    /// </summary>
    public bool Register(SolidShape box)
    {
        if (first is null)
            return false;
        // The id of the mesh's first triangle is used for the contact with any of its triangles, so that the contact persists
        // when the box reaches other triangles.
        var id = ((MeshCollider)first.Owner).FirstId;
        var ground = first.RigidBody;
        first = null;
        if (float.IsNegativeInfinity(corners[0].Rank))
            return false;
        var isFirst = id < box.ShapeId;
        var (a, b) = isFirst ? (id, box.ShapeId) : (box.ShapeId, id);
        var (bodyA, bodyB) = isFirst ? (ground, box.RigidBody) : (box.RigidBody, ground);
        Solids.World.GetOrCreateArbiter(a, b, bodyA, bodyB, out var arbiter);
        // The library's own method for adding a point takes two locks, which aren't needed with one thread.
        ref var contacts = ref arbiter.Handle.Data;
        contacts.ResetMode();
        ref var pose = ref ground.Data;
        for (var i = 0; i < corners.Length; i++)
        {
            ref var corner = ref corners[i];
            if (IsKnown(i))
                continue;
            JVector up = Vector3.Transform(corner.Below.Normal, pose.Orientation);
            JVector below = pose.Position + Vector3.Transform(corner.Place, pose.Orientation);
            var above = below + up * corner.Depth;
            if (isFirst)
                contacts.AddContact(above, below, up);
            else
                contacts.AddContact(below, above, -up);
        }
        return true;
    }

    /// <summary>Keeps the points that were registered last for the next steps.</summary>
    public void Remember(SolidShape box) => (box.Foothold ??= new Foothold()).Remember(box, corners);

    private void Offer(int corner, float reach, Vector3 point, float depth)
    {
        var rank = reach + depth * Weight;
        if (rank > corners[corner].Rank)
            corners[corner] = new GroundPoint(point, triangle, depth, rank);
    }

    private bool IsKnown(int corner)
    {
        for (var i = 0; i < corner; i++)
        {
            if (corners[i].Place == corners[corner].Place)
                return true;
        }
        return false;
    }
}
