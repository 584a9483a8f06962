using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>The shape of a solid collider in the physics library. It is part of a rigid body.</summary>
internal sealed class SolidShape(Collider owner) : RigidBodyShape
{
    // The margin in metres for the search for triangles. A vehicle at full speed takes several steps for this distance.
    private const float SearchMargin = 0.6f;

    private Form form;
    private JVector centre;
    private JQuaternion turn = JQuaternion.Identity;
    private bool isTurned;
    private FormOnGround onGround;

    // The triangles around the shape. They are valid while the shape stays inside the searched box and no mesh changes.
    private List<MeshTriangle>? triangles;
    private JBoundingBox searched;
    private int searchedMeshes;

    public Collider Owner { get; } = owner;

    /// <summary>Where the shape rests on the ground, if it is part of a driven body.</summary>
    public Foothold? Foothold { get; set; }

    /// <summary>
    /// The form relative to the rigid body's centre of mass. After setting it, the physics library's tree of all shapes must be
    /// updated.
    /// </summary>
    public Form Form
    {
        get => form;
        set
        {
            form = value;
            centre = value.Centre;
            turn = value.Turn;
            isTurned = MathF.Abs(value.Turn.W) < 0.9999999f;
        }
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        if (isTurned)
        {
            form.SupportMap(JVector.ConjugatedTransform(direction, turn), out var turned);
            JVector.Transform(turned, turn, out result);
        }
        else
        {
            form.SupportMap(direction, out result);
        }
        result += centre;
    }

    public override void GetCenter(out JVector point) => point = centre;

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var bounds = form.At(position, orientation).Bounds;
        box = new JBoundingBox(bounds.Min, bounds.Max);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var isHit = form.RayCast(origin, direction, out lambda, out var found);
        normal = found;
        return isHit;
    }

    /// <summary>
    /// The form in the space of a piece of ground. It is kept during a step, because the hull of a vehicle touches a dozen
    /// triangles of the ground.
    /// </summary>
    public ref readonly FormOnGround SeenFrom(RigidBody ground)
    {
        if (onGround.Step != Simulation.StepNumber || onGround.Ground != ground)
        {
            ref var carrier = ref RigidBody.Data;
            ref var below = ref ground.Data;
            onGround = new FormOnGround(
                Simulation.StepNumber, ground,
                form.At(carrier.Position, carrier.Orientation).SeenFrom(below.Position, below.Orientation));
        }
        return ref onGround;
    }

    /// <summary>All triangles near the shape. Their order is the same in every process.</summary>
    public List<MeshTriangle> FindTriangles()
    {
        var box = WorldBoundingBox;
        if (triangles is not null && searchedMeshes == MeshCollider.Changes
            && searched.Contains(box) == JBoundingBox.ContainmentType.Contains)
            return triangles;
        triangles ??= [];
        searchedMeshes = MeshCollider.Changes;
        searched = new JBoundingBox(box.Min - new JVector(SearchMargin), box.Max + new JVector(SearchMargin));
        NearTriangles.Find(searched, triangles);
        return triangles;
    }
}
