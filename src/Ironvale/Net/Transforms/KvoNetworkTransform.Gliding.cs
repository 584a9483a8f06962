namespace Ironvale.Net;

/// <summary>
/// Moves this device's copy of an object smoothly to the pose in the last block, which is the last message about the object's
/// pose.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    /// <summary>
    /// Between two blocks, the position that a copy glides to moves on with this share of the object's velocity. Vehicles use
    /// <see cref="DriveOn"/> instead.
    /// </summary>
    private const float k_MoveAheadRatio = 0.1f;

    /// <summary>Metres per second below which an owner's object counts as parked.</summary>
    private const float k_ParkedSpeed = 0.1f;

    /// <summary>Metres that a character walks in each physics step until the next block comes.</summary>
    private Vector3 m_stride;

    /// <summary>
    /// Whether the owner's object stands still and the owner sends nothing more. A server without a client of its own then brings
    /// its copy back if something has pushed it away.
    /// </summary>
    private bool IsParked =>
        m_target.Velocity.LengthSquared() < k_ParkedSpeed * k_ParkedSpeed && Clock.HasPassed(lastSyncTime, sendInterval);

    private bool IsSnapping => Vector3.DistanceSquared(Position, m_target.Position) > snapThreshold * snapThreshold;

    /// <summary>Applies the part of a new block that takes effect immediately; <see cref="Glide"/> does the rest.</summary>
    private void Apply(bool initial)
    {
        if (transformSyncMode == TransformSyncMode.SyncTransform)
            ApplyToObject(initial);
        else if (!m_body.IsAlive())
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
            Position = m_target.Position;
        if (SyncsRotation && (jumps || interpolateRotation == 0 || initial))
            Rotation = m_target.Rotation;
    }

    private void ApplyToCharacter(bool initial)
    {
        var jumps = !IsClient || sendInterval == 0;
        if (jumps || interpolateMovement == 0 || IsSnapping)
            Position = m_target.Position;
        if (SyncsRotation && (jumps || interpolateRotation == 0 || initial))
            Rotation = m_target.Rotation;
        m_stride = jumps ? Vector3.Zero : (m_target.Position - Position) / sendInterval * Clock.PhysicsStep;
    }

    private void ApplyToBody(bool initial)
    {
        // A server without a client of its own shows nothing, and with an interval of 0 a block may come in every frame. In both
        // cases the body is put directly where its owner has it.
        if (!IsClient || sendInterval == 0)
        {
            m_body!.MoveTo(m_target.Position);
            if (SyncsRotation)
                m_body.TurnTo(m_target.Rotation);
            if (syncVelocity)
                m_body.Velocity = m_target.Velocity;
            if (syncSpin)
                m_body.Spin = m_target.Spin;
            return;
        }
        var jumps = IsSnapping;
        if (jumps || interpolateMovement == 0)
            Position = m_target.Position;
        if (jumps && syncVelocity)
            m_body!.Velocity = m_target.Velocity;
        if (SyncsRotation && (interpolateRotation == 0 || initial))
            Rotation = m_target.Rotation;
        if (syncSpin && interpolateRotation == 0)
            m_body!.Spin = m_target.Spin;
    }

    /// <summary>Moves the copy on by one physics step.</summary>
    private void Glide()
    {
        if (transformSyncMode == TransformSyncMode.SyncTransform)
            GlideObject();
        else if (!m_body.IsAlive())
            return;
        else if (IsBody)
            GlideBody();
        else if (transformSyncMode == TransformSyncMode.SyncCharacterController)
            Walk();
    }

    private void GlideObject()
    {
        if (interpolateMovement > 0)
            Position = Vector3.Lerp(Position, m_target.Position, MathF.Min(interpolateMovement, 1));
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
            Steer((m_target.Position - Position) * (interpolateMovement / sendInterval));
        else if (interpolateMovement > 0)
            m_body!.MoveTo(Vector3.Lerp(Position, m_target.Position, MathF.Min(interpolateMovement, 1)));
        if (SyncsRotation && interpolateRotation > 0)
            m_body!.TurnTo(Turned(interpolateRotation * Clock.PhysicsStep / (IsInPlane ? sendInterval : 1)));
        m_target.Position += m_target.Velocity * (Clock.PhysicsStep * k_MoveAheadRatio);
        if (IsInPlane)
            m_target.Rotation *= Rotations.FromEuler(0, 0, m_target.Spin.Z * Clock.PhysicsStep * k_MoveAheadRatio);
    }

    private void Steer(Vector3 velocity)
    {
        if (IsInPlane && !grounded && velocity.Y < 0)
            velocity.Y = m_body!.Velocity.Y;
        m_body!.Velocity = velocity;
    }

    private void Walk()
    {
        if (Clock.HasPassed(lastSyncTime, sendInterval))
        {
            m_stride = Vector3.Zero;
            m_body!.MoveTo(m_target.Position);
        }
        else if (interpolateMovement > 0)
        {
            m_body!.MoveTo(Position + m_stride * interpolateMovement);
        }
        if (SyncsRotation && interpolateRotation > 0)
            m_body!.TurnTo(Turned(interpolateRotation * Clock.PhysicsStep * 10));
    }

    private Quaternion Turned(float share) => Quaternion.Slerp(Rotation, m_target.Rotation, MathF.Min(share, 1));
}
