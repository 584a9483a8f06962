using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The body in the physics library. Kinematic bodies without solid colliders aren't created there, so the many limbs of
/// animated soldiers cost nothing.
/// </summary>
public sealed partial class Body
{
    internal const float Friction = 0.6f;

    private readonly List<Collider> parts = [];
    private RigidBody? rigid;
    private bool isWeighed;
    private bool isSentToSleep;
    private Action? call;

    // The object's pose when it was last read or written: the number of its version, the position and the rotation. The last
    // field is the centre of mass in the object's space.
    private int poseSeen;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 centre;

    /// <summary>The body's place in the order in which steps handle the bodies; 0 while it is disabled.</summary>
    internal int Order { get; set; }

    /// <summary>Whether <see cref="Bodies.All"/> contains the body.</summary>
    internal bool IsListed { get; set; }

    /// <summary>The number of the last step in which the body was moved.</summary>
    internal int MovedAt { get; private set; }

    /// <summary>
    /// The body's colliders. They are given as a list, because a loop over an interface would allocate in every step.
    /// </summary>
    internal List<Collider> Parts => parts;

    internal RigidBody? Rigid => rigid;

    /// <summary>The position and rotation as this step began.</summary>
    internal (Vector3 Position, Quaternion Rotation) Pose => (position, rotation);

    /// <summary>The centre of mass in the object's space.</summary>
    internal Vector3 Centre => centre;

    /// <summary>The joints that connect this body with others.</summary>
    internal List<Joint> Joints { get; } = [];

    /// <summary>Whether the library moves the body.</summary>
    internal bool IsSimulated => rigid is not null && !isKinematic;

    private bool NeedsCounterpart => !isKinematic || parts.Exists(static part => !part.IsTrigger);

    internal void Add(Collider part)
    {
        parts.Add(part);
        WeighAgain();
        if (!IsRunning || part.IsTrigger)
            return;
        if (rigid is null)
            Build();
        else
            AddShape(part);
    }

    internal void Remove(Collider part)
    {
        parts.Remove(part);
        WeighAgain();
        if (rigid is null || part.IsTrigger)
            return;
        rigid.RemoveShape(part.Shape, MassInertiaUpdateMode.Preserve);
        if (!NeedsCounterpart)
            TakeApart();
    }

    protected internal override void OnEnabled()
    {
        Build();
        Bodies.Add(this);
    }

    protected internal override void OnDisabled()
    {
        Bodies.Remove(this);
        TakeApart();
        velocity = Vector3.Zero;
        spin = Vector3.Zero;
        twist = Vector3.Zero;
        moveTarget = null;
        turnTarget = null;
        // Without this body, its colliders belong to the body of a parent object, or to the scenery.
        for (var i = parts.Count - 1; i >= 0 && Object.ActiveInTree; i--)
            parts[i].Reenter();
    }

    private void Build()
    {
        if (!NeedsCounterpart)
            return;
        Bodies.Call(this);
        rigid = Solids.Take(isKinematic ? MotionType.Kinematic : MotionType.Dynamic, this);
        rigid.Friction = Friction;
        ApplySettings();
        centre = Vector3.Zero;
        isWeighed = false;
        ReadPose();
        Place();
        rigid.Velocity = velocity;
        rigid.AngularVelocity = spin;
        foreach (var part in parts)
        {
            if (!part.IsTrigger)
                AddShape(part);
        }
    }

    private void TakeApart()
    {
        isSentToSleep = isDriven = false;
        if (rigid is null)
            return;
        LoosenJoints();
        foreach (var part in parts)
        {
            if (!part.IsTrigger)
                rigid.RemoveShape(part.Shape, MassInertiaUpdateMode.Preserve);
        }
        Solids.Park(rigid);
        rigid = null;
        walls.Clear();
        drive = null;
    }

    private void LoosenJoints()
    {
        foreach (var joint in Joints)
            joint.Loosen();
    }

    private void AddShape(Collider part)
    {
        part.Shape.Form = FormOf(part);
        rigid!.AddShape(part.Shape, MassInertiaUpdateMode.Preserve);
    }

    private Form FormOf(Collider part)
    {
        var form = part.FormInWorld().SeenFrom(position, rotation);
        return form with { Centre = form.Centre - centre };
    }

    private void ApplySettings()
    {
        rigid!.AffectedByGravity = usesGravity;
        rigid.AllowedMotion = (MotionAxes)(Freeze.All & ~frozen);
        rigid.EnableCcd = isProjectile && !isKinematic;
        rigid.Damping = (Math.Clamp(damping * Clock.PhysicsStep, 0, 1), Math.Clamp(spinDamping * Clock.PhysicsStep, 0, 1));
        rigid.SetActivationState(true);
    }

    private void ReadPose()
    {
        if (!Solids.IsSound(Object.Position, Object.Rotation))
        {
            Log.Error($"{this} can't stand at {Object.Position}, turned by {Object.Rotation}: it is put back.");
            Object.SetPose(position, rotation);
        }
        position = Object.Position;
        rotation = Object.Rotation;
        poseSeen = Object.PoseVersion;
    }

    /// <summary>Puts the body somewhere else without moving it there. Its object follows at the end of the step.</summary>
    internal void Place(Vector3 at, Quaternion turned)
    {
        position = at;
        rotation = turned;
        Place();
    }

    private void Place()
    {
        rigid!.Data.Orientation = rotation;
        rigid.Position = position + Vector3.Transform(centre, rotation);
        ReportMove();
    }

    private void ReportMove()
    {
        MovedAt = Simulation.StepNumber;
        foreach (var part in parts)
            Stirs.Report(part.StirPlace);
    }

    private void WeighAgain()
    {
        isWeighed = false;
        Bodies.Call(this);
    }

    /// <summary>Computes the centre of mass and the inertia, as if all colliders were boxes of the same density.</summary>
    private void Weigh()
    {
        isWeighed = true;
        LoosenJoints();
        var volume = 0f;
        var middle = Vector3.Zero;
        foreach (var part in parts)
        {
            if (part.IsTrigger)
                continue;
            var form = part.Shape.Form;
            volume += form.Volume;
            middle += form.Centre * form.Volume;
        }
        if (volume == 0)
        {
            rigid!.SetMassInertia(JSymmetricMatrix.CreateScale(mass * 0.1f, mass * 0.1f, mass * 0.1f), mass);
            return;
        }
        // The forms' positions are still relative to the old centre of mass.
        centre = CentreOfMass ?? centre + middle / volume;
        var inertia = JSymmetricMatrix.Zero;
        foreach (var part in parts)
        {
            if (part.IsTrigger)
                continue;
            var form = FormOf(part);
            part.Shape.Form = form;
            inertia += InertiaOf(form, mass * form.Volume / volume);
        }
        rigid!.SetMassInertia(inertia, mass);
        Place();
    }

    private static JSymmetricMatrix InertiaOf(in Form form, float mass)
    {
        var size = 2 * (form.Half + new Vector3(form.Radius));
        var square = size * size * (mass / 12);
        var own = JSymmetricMatrix.CreateScale(square.Y + square.Z, square.X + square.Z, square.X + square.Y);
        JVector away = form.Centre;
        return JSymmetricMatrix.Transform(own, JMatrix.CreateFromQuaternion(form.Turn))
            + mass * (JSymmetricMatrix.Identity * away.LengthSquared() + -1 * JSymmetricMatrix.Outer(away));
    }
}
