using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Moves a simulated body to where <see cref="MoveTo"/> and <see cref="TurnTo"/> want it. The drive is a velocity that is
/// added to the body's own for one step, so that the body pushes loose objects with its true momentum.
/// </summary>
public sealed partial class Body
{
    // The largest speed of a drive, in metres per second. If a move needs more, a kinematic body jumps the whole way, and any
    // other body the part beyond this speed. Otherwise they would hit other objects at such a speed.
    private const float FastestMove = 25;

    // The most by which a drive may increase the body's own speed and spin, in metres and radians per second, each second. It is
    // a little more than the acceleration of gravity.
    private const float FastestGain = 12;

    // A driven body stands level if its up direction and the normal of the ground both have a y of at least this value.
    private const float Level = 0.9f;

    private Vector3? moveTarget;
    private Quaternion? turnTarget;
    private bool isSteered;
    private bool isDriven;
    private Vector3 driveVelocity;
    private Vector3 driveSpin;
    private Vector3 ownVelocity;
    private Vector3 ownSpin;
    private Vector3 totalVelocity;
    private Quaternion lastRotation;

    /// <summary>The velocity in the last step, in metres per second, including the drive but no jumps.</summary>
    public Vector3 TotalVelocity => isDriven ? totalVelocity : Velocity;

    /// <summary>
    /// Whether code moves the body in this step: by <see cref="MoveTo"/> or <see cref="TurnTo"/>, or a kinematic one by its
    /// velocity.
    /// </summary>
    internal bool IsDriven => isDriven;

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
            PrepareDrive(wasDriven);
        else if (isSteered)
            rigid.Velocity = Clip(rigid.Velocity);
    }

    private void PrepareDrive(bool wasDriven)
    {
        if (wasDriven)
            StayLevel();
        lastRotation = rotation;
        var goalRotation = turnTarget ?? rotation;
        var goal = (moveTarget ?? position) + Vector3.Transform(centre, goalRotation);
        var way = goal - (Vector3)rigid!.Position;
        var farthest = FastestMove * Clock.PhysicsStep;
        if (way.Length() > farthest)
        {
            var jump = way * (1 - farthest / way.Length());
            position += jump;
            way -= jump;
            Place();
        }
        // A body that has landed level would otherwise keep its falling speed, since the drive lifts it by as much. It would drop
        // at that speed as soon as it lost contact with the ground for one step.
        ownVelocity = Object.Up.Y >= Level && IsHeldUp(Level) ? Clip(rigid.Velocity) : rigid.Velocity;
        ownSpin = rigid.AngularVelocity;
        var speed = MathF.Max(ownVelocity.Length(), wasDriven ? totalVelocity.Length() : 0);
        pace = isHeld && wasDriven ? MathF.Max(StartSpeed, speed * Growth) : float.PositiveInfinity;
        FindNeighbours(way + ownVelocity * Clock.PhysicsStep);
        driveVelocity = KeepOut(ownVelocity + way / Clock.PhysicsStep, ref goalRotation) - ownVelocity;
        driveSpin = TurnBetween(rotation, goalRotation) / Clock.PhysicsStep;
        rigid.Velocity = ownVelocity + driveVelocity;
        rigid.AngularVelocity = ownSpin + driveSpin;
        rigid.SetActivationState(true);
    }

    private void FinishDrive()
    {
        totalVelocity = rigid!.Velocity;
        var own = Limit(WithoutDrive(ownVelocity, driveVelocity, totalVelocity), ownVelocity.Length());
        var turning = Limit(WithoutDrive(ownSpin, driveSpin, rigid.AngularVelocity), ownSpin.Length());
        if (walls.Exists(static normal => Vector3.Dot(normal, Simulation.Gravity) < -1))
        {
            // A driven body has no friction with the ground, so friction is applied here to the body's own motion. For
            // the spin, it acts as at a distance of one metre.
            var up = -Vector3.Normalize(Simulation.Gravity);
            var loss = Friction * Simulation.Gravity.Length() * Clock.PhysicsStep;
            own = Vectors.MoveTowards(own, Vector3.Zero, loss);
            turning -= up * Math.Clamp(Vector3.Dot(turning, up), -loss, loss);
        }
        rigid.Data.Velocity = own;
        rigid.Data.AngularVelocity = turning;
    }

    /// <summary>
    /// When a driven body hits something, part of the drive turns into motion to the side, upwards or into a spin. This
    /// limits how much of it the body keeps, or a tank would soon be thrown on its back. Gravity and other bodies can
    /// still tip it over.
    /// </summary>
    private static Vector3 Limit(Vector3 after, float before)
    {
        var most = before + FastestGain * Clock.PhysicsStep;
        return after.Length() > most ? after * (most / after.Length()) : after;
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

    /// <summary>The body's own velocity after a step, without the drive.</summary>
    private static Vector3 WithoutDrive(Vector3 own, Vector3 drive, Vector3 after)
    {
        var speed = drive.Length();
        if (speed < 1e-6f)
            return after;
        var way = drive / speed;
        var before = Vector3.Dot(own, way);
        var now = Vector3.Dot(after, way);
        // If something has stopped the body, subtracting the whole drive would make it move backwards.
        var left = now > before + speed ? now - speed : MathF.Min(now, before);
        return after + way * (left - now);
    }

    private static Quaternion Turned(Vector3 radians)
    {
        var angle = radians.Length();
        return angle < 1e-7f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(radians / angle, angle);
    }

    /// <summary>The shortest rotation between two others, as an axis whose length is the angle in radians.</summary>
    private static Vector3 TurnBetween(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var sine = axis.Length();
        return sine < 1e-7f ? Vector3.Zero : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }
}
