using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>The joint in the physics library. It exists only while at least one of the bodies is simulated.</summary>
public sealed partial class Joint
{
    // Connected bodies on the ground never come completely to rest, because they lean on each other. Below these speeds, in
    // radians and metres per second, they may sleep.
    private static readonly (float Spin, float Speed) Trembling = (2.5f, 0.45f);

    private static readonly List<Joint> Loose = [];

    private readonly List<Constraint> holds = [];
    private Body? own;
    private Body? other;
    private bool isLoose;

    static Joint() => GameLoop.Resetting += Loose.Clear;

    /// <summary>
    /// Creates the constraints of joints that have changed since the last step. The centres of mass of all bodies must be
    /// known.
    /// </summary>
    internal static void HoldAll()
    {
        foreach (var joint in Loose)
        {
            joint.isLoose = false;
            if (joint.IsRunning)
                joint.Hold();
        }
        Loose.Clear();
    }

    /// <summary>
    /// Removes the constraints, because one of the bodies has been added, removed or changed. The next step creates new
    /// ones.
    /// </summary>
    internal void Loosen()
    {
        foreach (var hold in holds)
            Solids.World.Remove(hold);
        holds.Clear();
        if (isLoose || !IsRunning)
            return;
        isLoose = true;
        Loose.Add(this);
    }

    protected internal override void OnEnabled()
    {
        own = Object.Require<Body>();
        other = Object.Parent?.GetInAncestors<Body>()
            ?? throw new InvalidOperationException($"{this} has no body above it to which it could hold its own.");
        own.Joints.Add(this);
        other.Joints.Add(this);
        Loosen();
    }

    protected internal override void OnDisabled()
    {
        own?.Joints.Remove(this);
        other?.Joints.Remove(this);
        Loosen();
    }

    private void Hold()
    {
        if (own?.Rigid is not { } limb || other?.Rigid is not { } trunk || !(own.IsSimulated || other.IsSimulated))
            return;
        limb.DeactivationThreshold = Trembling;
        trunk.DeactivationThreshold = Trembling;
        // The library takes the present rotation for the resting one, so this joint's own body, the limb, is turned to its
        // resting rotation while the constraints on its rotation are created.
        JQuaternion found = limb.Orientation;
        limb.Data.Orientation = (Quaternion)trunk.Orientation * Rest;
        var axis = Vector3.Transform(Hinge ?? Axis, limb.Orientation);
        if (Hinge is null)
        {
            var cone = Solids.World.CreateConstraint<ConeLimit>(trunk, limb);
            cone.Initialize(axis, AngularLimit.FromDegree(0, Swing));
            holds.Add(cone);
            var twist = Solids.World.CreateConstraint<TwistAngle>(trunk, limb);
            twist.Initialize(axis, axis, AngularLimit.FromDegree(-Twist, Twist));
            holds.Add(twist);
        }
        else
        {
            var hinge = Solids.World.CreateConstraint<HingeAngle>(trunk, limb);
            hinge.Initialize(axis, AngularLimit.FromDegree(HingeFrom, HingeTo));
            holds.Add(hinge);
        }
        limb.Data.Orientation = found;
        var socket = Solids.World.CreateConstraint<BallSocket>(trunk, limb);
        socket.Initialize(Object.Position);
        holds.Add(socket);
    }
}
