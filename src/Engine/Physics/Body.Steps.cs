using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>What happens to a body before and after each physics step.</summary>
public sealed partial class Body
{
    // The largest speed at which code moves a body, in metres per second. If a move needs more, a kinematic body jumps the whole
    // way, and any other body the part beyond this speed. Otherwise they would hit other objects at such a speed.
    internal const float FastestMove = 25;

    private Vector3? moveTarget;
    private Quaternion? turnTarget;
    private bool isSteered;
    private bool isDriven;
    private Vector3 totalVelocity;

    // Null until code moves the simulated body.
    private Drive? drive;

    /// <summary>The velocity in the last step, in metres per second, including the drive but no jumps.</summary>
    public Vector3 TotalVelocity => isDriven ? totalVelocity : Velocity;

    /// <summary>
    /// Whether code moves the body in this step: by <see cref="MoveTo"/> or <see cref="TurnTo"/>, or a kinematic one by its
    /// velocity.
    /// </summary>
    internal bool IsDriven => isDriven;

    internal void FallAsleep()
    {
        if (!isSentToSleep)
            return;
        isSentToSleep = false;
        if (IsSimulated)
            Solids.World.ForceSleepIsland(rigid!.Island);
    }

    /// <summary>
    /// Whether this step or the next one must handle the body. A kinematic body that code leaves alone has no work, such as a
    /// tree that nobody has run over.
    /// </summary>
    internal bool HasWork => isDriven || IsCalled || velocity != Vector3.Zero || spin != Vector3.Zero
        || (rigid is not null && (!isKinematic || !isWeighed || MovedAt == Simulation.StepNumber));

    private bool IsCalled => moveTarget is not null || turnTarget is not null;

    /// <summary>Leaves the body out of the steps until it or one of its solid colliders is moved or changed.</summary>
    internal void Rest()
    {
        if (rigid is null)
            return;
        call ??= () => Bodies.Call(this);
        Watch(Object);
        foreach (var part in parts)
        {
            if (!part.IsTrigger)
                Watch(part.Object);
        }
    }

    private void Watch(SceneObject o)
    {
        // Only a pose that has been read is reported when it changes.
        _ = o.Position;
        o.Disturbed = call;
    }

    internal void Prepare()
    {
        if (rigid is not null)
        {
            FollowObject();
            FollowParts();
            if (!isWeighed)
                Weigh();
            if (!IsCalled && !isKinematic && !isDriven && twist == Vector3.Zero && !rigid.IsActive)
                return;
        }
        if (!Solids.IsSound(moveTarget ?? position, turnTarget ?? rotation))
        {
            Log.Error($"{this} can't move to {moveTarget ?? position}, turned by {turnTarget ?? rotation}: it stays.");
            moveTarget = null;
            turnTarget = null;
        }
        if (isKinematic)
            PrepareKinematic();
        else
            PrepareDynamic();
        isSteered = false;
        moveTarget = null;
        turnTarget = null;
    }

    internal void Finish()
    {
        if (isKinematic)
        {
            if (isDriven)
                FinishKinematic();
            return;
        }
        if (!rigid!.IsActive)
            return;
        rotation = rigid.Orientation;
        position = rigid.Position - Vector3.Transform(centre, rotation);
        WritePose();
        if (isDriven)
            totalVelocity = drive!.Finish();
    }

    private void WritePose()
    {
        Object.SetPose(position, rotation);
        // Reads the values back, because converting them to the parent's space rounds them.
        ReadPose();
        ReportMove();
    }

    private void FollowObject()
    {
        if (Object.PoseVersion == poseSeen)
            return;
        var oldPosition = position;
        var oldRotation = rotation;
        ReadPose();
        if (position == oldPosition && rotation == oldRotation)
            return;
        walls.Clear();
        drive?.ForgetHold();
        Place();
    }

    private void FollowParts()
    {
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            var part = parts[i];
            if (part.IsTrigger)
                continue;
            var change = part.Notice();
            if (change == Change.None)
                continue;
            if (Simulation.HierarchiesChanged && part.FindBody() != this)
                part.Reenter();
            else if (change == Change.Rules)
                isWeighed = false;
            else if (part.Object != Object)
                FollowPart(part);
        }
    }

    /// <summary>Updates the shape of a part that moves on its body, such as a turret.</summary>
    private void FollowPart(Collider part)
    {
        var old = part.Shape.Form;
        var now = FormOf(part);
        if (Vector3.DistanceSquared(old.Centre, now.Centre) < 1e-8f && MathF.Abs(Quaternion.Dot(old.Turn, now.Turn)) > 0.9999999f)
            return;
        part.Shape.Form = now;
        part.MarkChanged();
        if (!rigid!.IsActive)
            Solids.World.DynamicTree.Update(part.Shape);
    }

    private void PrepareDynamic()
    {
        if (twist != Vector3.Zero)
            rigid!.AngularVelocity += JVector.Transform(twist, rigid.Data.InverseInertiaWorld);
        twist = Vector3.Zero;
        if (!Solids.IsSound(rigid!.Velocity + rigid.AngularVelocity, rotation))
        {
            Log.Error($"{this} can't move with velocity {rigid.Velocity} and spin {rigid.AngularVelocity}: it stops.");
            rigid.Velocity = rigid.AngularVelocity = JVector.Zero;
        }
        var wasDriven = isDriven;
        SetDriven(IsCalled);
        if (isDriven)
        {
            drive ??= new Drive(this);
            drive.Prepare(moveTarget, turnTarget, wasDriven);
        }
        else if (isSteered)
            rigid.Velocity = Clip(rigid.Velocity);
    }

    /// <summary>
    /// Sets whether code moves the body in this step. While code moves it, the body has no friction, because friction would
    /// shorten every move.
    /// </summary>
    private void SetDriven(bool driven)
    {
        if (isDriven == driven)
            return;
        isDriven = driven;
        rigid!.Friction = driven ? 0 : Friction;
        foreach (var contact in rigid.Contacts)
            contact.Handle.Data.Friction = rigid.Friction;
    }

    private void PrepareKinematic()
    {
        isDriven = IsCalled || velocity != Vector3.Zero || spin != Vector3.Zero;
        if (!isDriven)
            return;
        if (rigid is null)
            ReadPose();
        var from = rotation;
        var com = position + Vector3.Transform(centre, from);
        position = moveTarget ?? position + velocity * Clock.PhysicsStep;
        rotation = turnTarget ?? Quaternion.Normalize(Turn.By(spin * Clock.PhysicsStep) * from);
        totalVelocity = (position + Vector3.Transform(centre, rotation) - com) / Clock.PhysicsStep;
        var jumps = totalVelocity.Length() > FastestMove;
        if (jumps)
            totalVelocity = Vector3.Zero;
        if (rigid is null)
            return;
        if (jumps)
        {
            Place();
            return;
        }
        rigid.Velocity = totalVelocity;
        rigid.AngularVelocity = Turn.Between(from, rotation) / Clock.PhysicsStep;
    }

    private void FinishKinematic()
    {
        WritePose();
        if (rigid is null)
            return;
        rigid.Data.Orientation = rotation;
        rigid.Data.Position = position + Vector3.Transform(centre, rotation);
        rigid.Data.Velocity = rigid.Data.AngularVelocity = JVector.Zero;
    }
}
