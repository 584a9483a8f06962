namespace Ironvale.Net;

/// <summary>How a copy gets to where it should be.</summary>
public sealed partial class KvoNetworkTransform
{
    /// <summary>Copies run ahead of old news by this share of its velocity.</summary>
    private const float k_MoveAheadRatio = 0.1f;

    /// <summary>Metres per second below which an owner only settles.</summary>
    private const float k_ParkedSpeed = 0.1f;

    /// <summary>What a character walks in each physics step until the next block comes.</summary>
    private Vector3 stride;

    /// <summary>
    /// Its owner has stopped and says nothing more. A server without a client of its own lets copies drive on by their velocity,
    /// but brings back one that was pushed away while it stood.
    /// </summary>
    private bool IsParked =>
        target.Velocity.LengthSquared() < k_ParkedSpeed * k_ParkedSpeed && Clock.HasPassed(lastSyncTime, sendInterval);

    private bool IsSnapping => Vector3.DistanceSquared(Position, target.Position) > snapThreshold * snapThreshold;

    /// <summary>What a new block changes at once; <see cref="Glide"/> does the rest.</summary>
    private void Apply(bool initial)
    {
        if (transformSyncMode == TransformSyncMode.SyncTransform)
            ApplyToObject(initial);
        else if (!body.IsAlive())
            return;
        else if (IsBody)
            ApplyToBody(initial);
        else
            ApplyToCharacter(initial);
    }

    private void ApplyToObject(bool initial)
    {
        var jumps = !IsClient || sendInterval == 0 || IsSnapping;
        if (jumps || interpolateMovement == 0)
            Position = target.Position;
        if (SyncsRotation && (jumps || interpolateRotation == 0 || initial))
            Rotation = target.Rotation;
    }

    private void ApplyToCharacter(bool initial)
    {
        var jumps = !IsClient || sendInterval == 0;
        if (jumps || interpolateMovement == 0 || IsSnapping)
            Position = target.Position;
        if (SyncsRotation && (jumps || interpolateRotation == 0 || initial))
            Rotation = target.Rotation;
        stride = jumps ? Vector3.Zero : (target.Position - Position) / sendInterval * Clock.PhysicsStep;
    }

    private void ApplyToBody(bool initial)
    {
        // A server without a client of its own, which shows nothing, has each body where its owner has it.
        if (!IsClient || sendInterval == 0)
        {
            body!.MoveTo(target.Position);
            if (SyncsRotation)
                body.TurnTo(target.Rotation);
            if (syncVelocity)
                body.Velocity = target.Velocity;
            if (syncSpin)
                body.Spin = target.Spin;
            return;
        }
        var jumps = IsSnapping;
        if (jumps || interpolateMovement == 0)
            Position = target.Position;
        if (jumps && syncVelocity)
            body!.Velocity = target.Velocity;
        if (SyncsRotation && (interpolateRotation == 0 || initial))
            Rotation = target.Rotation;
        if (syncSpin && interpolateRotation == 0)
            body!.Spin = target.Spin;
    }

    /// <summary>One physics step on the way.</summary>
    private void Glide()
    {
        if (transformSyncMode == TransformSyncMode.SyncTransform)
            GlideObject();
        else if (!body.IsAlive())
            return;
        else if (IsBody)
            GlideBody();
        else if (transformSyncMode == TransformSyncMode.SyncCharacterController)
            Walk();
    }

    private void GlideObject()
    {
        if (interpolateMovement > 0)
            Position = Vector3.Lerp(Position, target.Position, MathF.Min(interpolateMovement, 1));
        if (SyncsRotation && interpolateRotation > 0)
            Rotation = Turned(interpolateRotation);
    }

    private void GlideBody()
    {
        if (DrivesOn)
        {
            DriveOn();
            return;
        }
        if (interpolateMovement > 0 && syncVelocity)
            Steer((target.Position - Position) * (interpolateMovement / sendInterval));
        else if (interpolateMovement > 0)
            body!.MoveTo(Vector3.Lerp(Position, target.Position, MathF.Min(interpolateMovement, 1)));
        if (SyncsRotation && interpolateRotation > 0)
            body!.TurnTo(Turned(interpolateRotation * Clock.PhysicsStep / (IsInPlane ? sendInterval : 1)));
        target.Position += target.Velocity * (Clock.PhysicsStep * k_MoveAheadRatio);
        if (IsInPlane)
            target.Rotation *= Rotations.FromEuler(0, 0, target.Spin.Z * Clock.PhysicsStep * k_MoveAheadRatio);
    }

    private void Steer(Vector3 velocity)
    {
        if (IsInPlane && !grounded && velocity.Y < 0)
            velocity.Y = body!.Velocity.Y;
        body!.Velocity = velocity;
    }

    private void Walk()
    {
        if (Clock.HasPassed(lastSyncTime, sendInterval))
        {
            stride = Vector3.Zero;
            body!.MoveTo(target.Position);
        }
        else if (interpolateMovement > 0)
        {
            body!.MoveTo(Position + stride * interpolateMovement);
        }
        if (SyncsRotation && interpolateRotation > 0)
            body!.TurnTo(Turned(interpolateRotation * Clock.PhysicsStep * 10));
    }

    private Quaternion Turned(float share) => Quaternion.Slerp(Rotation, target.Rotation, MathF.Min(share, 1));
}
