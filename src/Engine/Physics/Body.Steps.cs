using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>What happens to a body before and after each simulation step.</summary>
public sealed partial class Body
{
    // Faster than this a move is a jump: whoever gets in its way is not hit at such a speed.
    private const float FastestMove = 25;

    private readonly List<Vector3> walls = [];
    private Vector3? moveTarget;
    private Quaternion? turnTarget;
    private bool isSteered;
    private bool isDriven;
    private Vector3 driveVelocity;
    private Vector3 driveSpin;
    private Vector3 ownVelocity;
    private Vector3 ownSpin;

    /// <summary>Whether <see cref="MoveTo"/> or <see cref="TurnTo"/> moves it in this step.</summary>
    internal bool IsDriven => isDriven;

    /// <summary>The outward normals of everything firm that the body touched in the last step.</summary>
    internal List<Vector3> Walls => walls;

    internal void FallAsleep()
    {
        if (!isSentToSleep)
            return;
        isSentToSleep = false;
        if (IsSimulated)
            Solids.World.ForceSleepIsland(rigid!.Island);
    }

    internal void Prepare()
    {
        if (rigid is not null)
        {
            FollowObject();
            FollowParts();
            if (!isWeighed)
                Weigh();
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
        {
            rigid.Data.Velocity = Rub(WithoutDrive(ownVelocity, driveVelocity, rigid.Velocity));
            rigid.Data.AngularVelocity = RubSpin(WithoutDrive(ownSpin, driveSpin, rigid.AngularVelocity));
        }
    }

    private void WritePose()
    {
        Object.SetPose(position, rotation);
        // Read back, since a parent's own pose rounds them.
        ReadPose();
        MovedAt = Simulation.StepNumber;
    }

    private void FollowObject()
    {
        if (Object.PoseVersion == poseSeen)
            return;
        var (oldPosition, oldRotation) = (position, rotation);
        ReadPose();
        if (position == oldPosition && rotation == oldRotation)
            return;
        walls.Clear();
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

    /// <summary>For parts that move on their body, such as turrets.</summary>
    private void FollowPart(Collider part)
    {
        var (old, now) = (part.Shape.Form, FormOf(part));
        if (Vector3.DistanceSquared(old.Centre, now.Centre) < 1e-8f && MathF.Abs(Quaternion.Dot(old.Turn, now.Turn)) > 0.9999999f)
            return;
        part.Shape.Form = now;
        part.MarkChanged();
        if (!rigid!.IsActive)
            Solids.World.DynamicTree.Update(part.Shape);
    }

    private void PrepareKinematic()
    {
        isDriven = moveTarget is not null || turnTarget is not null || velocity != Vector3.Zero || spin != Vector3.Zero;
        if (!isDriven)
            return;
        if (rigid is null)
            ReadPose();
        var from = rotation;
        var com = position + Vector3.Transform(centre, from);
        position = moveTarget ?? position + velocity * Clock.PhysicsStep;
        rotation = turnTarget ?? Quaternion.Normalize(Turned(spin * Clock.PhysicsStep) * from);
        if (rigid is null)
            return;
        var way = position + Vector3.Transform(centre, rotation) - com;
        if (way.Length() > FastestMove * Clock.PhysicsStep)
        {
            Place();
            return;
        }
        rigid.Velocity = way / Clock.PhysicsStep;
        rigid.AngularVelocity = TurnBetween(from, rotation) / Clock.PhysicsStep;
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

    private void PrepareDynamic()
    {
        if (twist != Vector3.Zero)
            rigid!.AngularVelocity += JVector.Transform(twist, rigid.Data.InverseInertiaWorld);
        twist = Vector3.Zero;
        if (moveTarget is null && turnTarget is null)
        {
            SetDriven(false);
            if (isSteered)
                rigid!.Velocity = Clip(rigid.Velocity);
            return;
        }
        SetDriven(true);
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
        ownVelocity = rigid.Velocity;
        ownSpin = rigid.AngularVelocity;
        driveVelocity = Clip(ownVelocity + way / Clock.PhysicsStep) - ownVelocity;
        driveSpin = TurnBetween(rotation, goalRotation) / Clock.PhysicsStep;
        rigid.Velocity = ownVelocity + driveVelocity;
        rigid.AngularVelocity = ownSpin + driveSpin;
        rigid.SetActivationState(true);
    }

    /// <summary>A driven body glides, as on tracks; otherwise friction would eat a part of every move.</summary>
    private void SetDriven(bool driven)
    {
        if (isDriven == driven)
            return;
        isDriven = driven;
        rigid!.Friction = driven ? 0 : Friction;
        foreach (var contact in rigid.Contacts)
            contact.Handle.Data.Friction = rigid.Friction;
    }

    /// <summary>
    /// Takes away what leads into firm things that the body touches already. The library can't hold back a body
    /// whose velocity is set anew in every step: it would press itself through the wall.
    /// </summary>
    private Vector3 Clip(Vector3 wanted)
    {
        for (var round = 0; round < 4; round++)
        {
            var (deepest, wall) = (-1e-4f, Vector3.Zero);
            foreach (var normal in walls)
            {
                var into = Vector3.Dot(wanted, normal);
                if (into < deepest)
                    (deepest, wall) = (into, normal);
            }
            if (wall == Vector3.Zero)
                break;
            wanted -= wall * deepest;
        }
        return wanted;
    }

    /// <summary>What is left of a body's own motion after a step to which a drive was added.</summary>
    private static Vector3 WithoutDrive(Vector3 own, Vector3 drive, Vector3 after)
    {
        var speed = drive.Length();
        if (speed < 1e-6f)
            return after;
        var way = drive / speed;
        var (before, now) = (Vector3.Dot(own, way), Vector3.Dot(after, way));
        // Held up by something, the body has not gained speed backwards.
        var left = now > before + speed ? now - speed : MathF.Min(now, before);
        return after + way * (left - now);
    }

    /// <summary>The friction that a driven body is spared, for its own motion alone.</summary>
    private Vector3 Rub(Vector3 own)
    {
        if (walls.Count == 0)
            return own;
        var speed = own.Length();
        var loss = Friction * Simulation.Gravity.Length() * Clock.PhysicsStep;
        return speed <= loss ? Vector3.Zero : own * (1 - loss / speed);
    }

    private Vector3 RubSpin(Vector3 own)
    {
        if (walls.Count == 0 || Simulation.Gravity == Vector3.Zero)
            return own;
        var up = -Vector3.Normalize(Simulation.Gravity);
        var spinning = Vector3.Dot(own, up);
        // As on a ring of contacts one metre wide.
        var loss = Friction * Simulation.Gravity.Length() * Clock.PhysicsStep;
        return own - up * Math.Clamp(spinning, -loss, loss);
    }

    private static Quaternion Turned(Vector3 radians)
    {
        var angle = radians.Length();
        return angle < 1e-7f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(radians / angle, angle);
    }

    /// <summary>The axis of the shortest turn, as long as its angle in radians.</summary>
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
