using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>A solid collider's form in the library's world, as a part of the rigid body that carries it.</summary>
internal sealed class SolidShape(Collider owner) : RigidBodyShape
{
    private Form form;
    private JVector centre;
    private JQuaternion turn = JQuaternion.Identity;
    private bool isTurned;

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
}
