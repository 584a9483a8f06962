namespace Ironvale.Engine.Physics;

/// <summary>
/// Connects the body of its object with the nearest body above it in the hierarchy, as a shoulder connects an arm. The joint is
/// at the object's origin and limits the rotation, relative to <see cref="Rest"/>. It acts while at least one of the bodies is
/// simulated.
/// </summary>
/// <remarks>
/// Connected bodies collide with each other like any others. Put them on a layer that doesn't collide with itself.
/// </remarks>
public sealed partial class Joint : Component
{
    /// <summary>The object's longitudinal direction, in its own space.</summary>
    public Vector3 Axis { get; set; } = -Vector3.UnitY;

    /// <summary>The largest angle in degrees by which the object can swing to any side.</summary>
    public float Swing { get; set; } = 60;

    /// <summary>The largest angle in degrees by which the object can turn about <see cref="Axis"/> in either direction.</summary>
    public float Twist { get; set; } = 20;

    /// <summary>
    /// If set, the joint is a hinge, such as a knee. It turns only about this axis of the object's space, from
    /// <see cref="HingeFrom"/> to <see cref="HingeTo"/> degrees, and <see cref="Swing"/> and <see cref="Twist"/> don't apply.
    /// </summary>
    public Vector3? Hinge { get; set; }

    public float HingeFrom { get; set; }

    public float HingeTo { get; set; } = 120;

    /// <summary>The object's rotation relative to the body above it, in the model's initial pose.</summary>
    public Quaternion Rest { get; set; } = Quaternion.Identity;
}
