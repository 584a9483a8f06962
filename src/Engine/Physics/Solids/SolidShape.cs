using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>A solid collider's form in the library's world, as a part of the rigid body that carries it.</summary>
internal sealed class SolidShape(Collider owner) : RigidBodyShape
{
    // A vehicle at full speed takes some steps for so many metres.
    private const float SearchMargin = 0.6f;

    private Form form;
    private JVector centre;
    private JQuaternion turn = JQuaternion.Identity;
    private bool isTurned;
    private FormOnGround onGround;

    // The triangles around the shape, as long as it stays in the box where they were looked for.
    private List<MeshTriangle>? triangles;
    private JBoundingBox searched;
    private int searchedMeshes;

    public Collider Owner { get; } = owner;

    /// <summary>Relative to the rigid body's centre of mass. The tree must be told afterwards.</summary>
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
    /// Its form in the space of the ground on which its body moves. A hull meets a dozen triangles in each step, so it is found
    /// out once.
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

    /// <summary>All triangles near by, in an order that doesn't differ from process to process.</summary>
    public List<MeshTriangle> FindTriangles()
    {
        var box = WorldBoundingBox;
        if (triangles is not null && searchedMeshes == MeshCollider.Changes
            && searched.Contains(box) == JBoundingBox.ContainmentType.Contains)
            return triangles;
        triangles ??= [];
        triangles.Clear();
        searchedMeshes = MeshCollider.Changes;
        searched = new JBoundingBox(box.Min - new JVector(SearchMargin), box.Max + new JVector(SearchMargin));
        NearTriangles.Find(searched, triangles);
        return triangles;
    }
}
