using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The body's counterpart in the library. A kinematic body without solid colliders has none: the many limbs
/// of animated soldiers cost nothing here.
/// </summary>
public sealed partial class Body
{
    private const float Friction = 0.6f;

    private readonly List<Collider> parts = [];
    private RigidBody? rigid;
    private bool isWeighed;
    private bool isSentToSleep;

    // The object's pose as last seen or written, and the centre of mass as seen from it.
    private int poseSeen;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 centre;

    /// <summary>Its rank among the running bodies; 0 while it is none.</summary>
    internal int Order { get; set; }

    /// <summary>Whether each step looks at it.</summary>
    internal bool IsListed { get; set; }

    /// <summary>The last step that began or ended with the body at another place.</summary>
    internal int MovedAt { get; private set; }

    /// <summary>A plain list, since walking it in every step must leave no garbage.</summary>
    internal List<Collider> Parts => parts;

    internal RigidBody? Rigid => rigid;

    /// <summary>Those that hold it, or hold others to it.</summary>
    internal List<Joint> Joints { get; } = [];

    /// <summary>Whether the library moves it.</summary>
    internal bool IsSimulated => rigid is not null && !isKinematic;

    private bool NeedsCounterpart => !isKinematic || parts.Exists(static part => !part.IsTrigger);

    internal void Add(Collider part)
    {
        parts.Add(part);
        isWeighed = false;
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
        isWeighed = false;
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
        // Colliders that stay without their body become scenery or part of a body further up.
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
        isSentToSleep = isDriven = false;
        walls.Clear();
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

    /// <summary>Finds the centre of mass and the inertia, as if every collider were a box of the same stuff.</summary>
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
        // The parts lie where they are seen from the old centre.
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
