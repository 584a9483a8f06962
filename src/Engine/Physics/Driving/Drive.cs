using Jitter2.Dynamics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Moves a simulated body to where <see cref="Body.MoveTo"/> and <see cref="Body.TurnTo"/> want it. The drive is a velocity that
/// is added to the body's own for one step, so that the body pushes loose objects with its true momentum.
/// </summary>
internal sealed partial class Drive(Body body)
{
    // The most by which a drive may increase the body's own speed and spin, in metres and radians per second, each second. It is
    // a little more than the acceleration of gravity.
    private const float FastestGain = 12;

    // A driven body stands level if its up direction and the normal of the ground both have a y of at least this value.
    private const float Level = 0.9f;

    // Surfaces whose normal has a smaller y than this are too steep to drive on.
    private const float Steep = Body.Steep;

    private readonly List<Collider> parts = body.Parts;
    private readonly List<Vector3> walls = body.Walls;

    // The body in the physics library, its pose and the wanted rotation, as they are in this step.
    private RigidBody rigid = null!;
    private Vector3 position;
    private Quaternion rotation;
    private Quaternion? turnTarget;

    private Vector3 driveVelocity;
    private Vector3 driveSpin;
    private Vector3 ownVelocity;
    private Vector3 ownSpin;
    private Quaternion lastRotation;

    /// <summary>Sets the velocity that the body has in the next step.</summary>
    /// <param name="move">The wanted position; null to stay.</param>
    /// <param name="turn">The wanted rotation; null to keep it.</param>
    /// <param name="wasDriven">Whether the body was driven in the last step too.</param>
    public void Prepare(Vector3? move, Quaternion? turn, bool wasDriven)
    {
        rigid = body.Rigid!;
        position = body.Pose.Position;
        rotation = body.Pose.Rotation;
        turnTarget = turn;
        if (wasDriven)
            StayLevel();
        lastRotation = rotation;
        var goalRotation = turnTarget ?? rotation;
        var goal = (move ?? position) + Vector3.Transform(body.Centre, goalRotation);
        var way = goal - (Vector3)rigid.Position;
        var farthest = Body.FastestMove * Clock.PhysicsStep;
        if (way.Length() > farthest)
        {
            var jump = way * (1 - farthest / way.Length());
            position += jump;
            way -= jump;
            body.Place(position, rotation);
        }
        // A body that has landed level would otherwise keep its falling speed, since the drive lifts it by as much. It would drop
        // at that speed as soon as it lost contact with the ground for one step.
        ownVelocity = body.Object.Up.Y >= Level && body.IsHeldUp(Level) ? body.Clip(rigid.Velocity) : rigid.Velocity;
        ownSpin = rigid.AngularVelocity;
        var speed = MathF.Max(ownVelocity.Length(), wasDriven ? body.TotalVelocity.Length() : 0);
        pace = isHeld && wasDriven ? MathF.Max(StartSpeed, speed * Growth) : float.PositiveInfinity;
        FindNeighbours(way + ownVelocity * Clock.PhysicsStep);
        driveVelocity = KeepOut(ownVelocity + way / Clock.PhysicsStep, ref goalRotation) - ownVelocity;
        driveSpin = Turn.Between(rotation, goalRotation) / Clock.PhysicsStep;
        rigid.Velocity = ownVelocity + driveVelocity;
        rigid.AngularVelocity = ownSpin + driveSpin;
        rigid.SetActivationState(true);
    }

    /// <summary>Takes the drive away from the velocity after the step. Returns the velocity that the body had in it.</summary>
    public Vector3 Finish()
    {
        Vector3 totalVelocity = rigid.Velocity;
        var own = Limit(WithoutDrive(ownVelocity, driveVelocity, totalVelocity), ownVelocity.Length());
        var turning = Limit(WithoutDrive(ownSpin, driveSpin, rigid.AngularVelocity), ownSpin.Length());
        if (walls.Exists(static normal => Vector3.Dot(normal, Simulation.Gravity) < -1))
        {
            // A driven body has no friction with the ground, so friction is applied here to the body's own motion. For
            // the spin, it acts as at a distance of one metre.
            var up = -Vector3.Normalize(Simulation.Gravity);
            var loss = Body.Friction * Simulation.Gravity.Length() * Clock.PhysicsStep;
            own = Vectors.MoveTowards(own, Vector3.Zero, loss);
            turning -= up * Math.Clamp(Vector3.Dot(turning, up), -loss, loss);
        }
        rigid.Data.Velocity = own;
        rigid.Data.AngularVelocity = turning;
        return totalVelocity;
    }

    /// <summary>Must be called when code has put the body somewhere else, where no walls hold it.</summary>
    public void ForgetHold() => isHeld = false;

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
}
