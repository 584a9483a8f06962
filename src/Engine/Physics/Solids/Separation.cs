using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds the plane that separates a moving form from a solid shape, by the separating axis theorem. Unlike the physics library's
/// search for the nearest points, it is exact for very large shapes and for those that touch.
/// </summary>
internal ref struct Separation
{
    // An overlap of up to this many metres is a rounding error.
    private const float Touch = 0.001f;

    // The cosine of the angle from the form's front or back from which on the form meets things with its side, which has no cut
    // edge.
    private const float Flank = 0.5f;

    // The tangent of the greatest angle between the plane and a face of the thing that faces the form.
    private const float Facing = 0.2f;

    // A distance in metres that is longer than anything moves in one step.
    private const float Never = 1000;

    private readonly Form form;
    private readonly Quaternion back;
    private readonly RigidBodyShape thing;
    private readonly Vector3 move;

    // If one plane leaves more room than this, the form can't reach the thing, and no other plane matters.
    private readonly float farthest;
    private float best = float.NegativeInfinity;

    /// <param name="form">The moving form, in world space.</param>
    /// <param name="thing">The shape that it could run into.</param>
    /// <param name="move">How the form is about to move. The plane that leaves it the most room afterwards is chosen.</param>
    public Separation(in Form form, RigidBodyShape thing, Vector3 move)
    {
        this.form = form;
        this.thing = thing;
        this.move = move;
        farthest = move.Length() + Touch;
        back = Quaternion.Conjugate(form.Turn);
        Span<Vector3> own = [Own(1, 0, 0), Own(0, 1, 0), Own(0, 0, 1)];
        foreach (var axis in own)
            Try(axis);
        if (form.Corners > 0)
        {
            Try(Own(1, 0, 1));
            Try(Own(1, 0, -1));
        }
        if (form.Ramps > 0)
        {
            Try(Own(0, 1, 1));
            Try(Own(0, 1, -1));
        }
        ref var stand = ref thing.RigidBody.Data;
        if (thing is MeshTriangle triangle)
        {
            Quaternion turn = stand.Orientation;
            Try(Vector3.Transform(triangle.Normal, turn));
            foreach (var axis in own)
            {
                Try(Vector3.Cross(axis, Vector3.Transform(triangle.B - triangle.A, turn)));
                Try(Vector3.Cross(axis, Vector3.Transform(triangle.C - triangle.B, turn)));
                Try(Vector3.Cross(axis, Vector3.Transform(triangle.A - triangle.C, turn)));
            }
            return;
        }
        var its = ((SolidShape)thing).Form.At(stand.Position, stand.Orientation);
        if (its.Radius > 0)
        {
            var beside = its.Centre with { Y = form.Centre.Y };
            Try(form.NearestPoint(beside) - beside);
        }
        Span<Vector3> others =
        [
            Vector3.Transform(Vector3.UnitX, its.Turn), Vector3.Transform(Vector3.UnitY, its.Turn),
            Vector3.Transform(Vector3.UnitZ, its.Turn),
        ];
        foreach (var other in others)
        {
            Try(other);
            foreach (var axis in own)
                Try(Vector3.Cross(axis, other));
        }
    }

    /// <summary>The plane's normal, towards the form.</summary>
    public Vector3 Normal { get; private set; }

    /// <summary>The distance in metres between the form and the shape before the move; negative if they overlap.</summary>
    public float Room { get; private set; }

    /// <summary>The point of the thing that is nearest to the plane.</summary>
    public readonly Vector3 Nearest => HighestOfThing(Normal);

    /// <summary>
    /// Whether the thing ends below the form's cut lower edge, as a kerb below the bow of a tank. The form climbs it.
    /// </summary>
    public readonly bool IsStep
    {
        get
        {
            if (form.Ramps == 0)
                return false;
            form.SupportMap(Vector3.Transform(-Normal - Vector3.UnitY * Flank, back), out var edge);
            return thing.WorldBoundingBox.Max.Y < form.Centre.Y + Vector3.Transform(edge, form.Turn).Y;
        }
    }

    /// <summary>
    /// Returns how far the part of the thing that faces the form extends along an axis, from the least to the greatest value.
    /// </summary>
    public readonly (float From, float To) Front(Vector3 axis) =>
        (Vector3.Dot(HighestOfThing(Normal - axis * Facing), axis), Vector3.Dot(HighestOfThing(Normal + axis * Facing), axis));

    private readonly Vector3 Own(float x, float y, float z) => Vector3.Transform(new Vector3(x, y, z), form.Turn);

    private void Try(Vector3 axis)
    {
        var length = axis.Length();
        // Two parallel edges have no common normal.
        if (length < 0.01f || Room > farthest)
            return;
        axis /= length;
        TrySide(axis);
        TrySide(-axis);
    }

    private void TrySide(Vector3 normal)
    {
        form.SupportMap(Vector3.Transform(-normal, back), out var lowest);
        var room = Vector3.Dot(form.Centre + Vector3.Transform(lowest, form.Turn) - HighestOfThing(normal), normal);
        // A plane that the form has already passed is only chosen if there is no other one.
        var rank = room > -Touch ? room + Vector3.Dot(move, normal) : room - Never;
        if (rank <= best)
            return;
        best = rank;
        Normal = normal;
        Room = room;
    }

    private readonly Vector3 HighestOfThing(Vector3 normal)
    {
        ref var stand = ref thing.RigidBody.Data;
        thing.SupportMap(JVector.ConjugatedTransform(normal, stand.Orientation), out var highest);
        return stand.Position + JVector.Transform(highest, stand.Orientation);
    }
}
