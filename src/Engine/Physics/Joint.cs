namespace Ironvale.Engine.Physics;

/// <summary>
/// Holds the body of its object to the nearest one above it, as a shoulder holds an arm: at the object's own place, and only
/// turned so far. It acts while physics moves either of them, and counts its limits from how the object is turned when
/// both stand as they were built.
/// </summary>
/// <remarks>Jointed bodies bump into each other like any others. Let their layer pass through itself.</remarks>
public sealed partial class Joint : Component
{
    /// <summary>The direction in which the limb is long, in the object's space.</summary>
    public Vector3 Axis { get; set; } = -Vector3.UnitY;

    /// <summary>How many degrees the limb may swing away to any side.</summary>
    public float Swing { get; set; } = 60;

    /// <summary>How many degrees it may turn about itself, to either side.</summary>
    public float Twist { get; set; } = 20;

    /// <summary>
    /// Makes it a hinge, such as a knee, that turns about this axis of the object's space alone: from <see cref="HingeFrom"/> to
    /// <see cref="HingeTo"/>. Swing and twist don't count then.
    /// </summary>
    public Vector3? Hinge { get; set; }

    public float HingeFrom { get; set; }

    public float HingeTo { get; set; } = 120;

    /// <summary>How the object is turned against the body above it when both stand as they were built.</summary>
    public Quaternion Rest { get; set; } = Quaternion.Identity;
}
