using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Moves this device's copy of a vehicle between two blocks, which are the messages about the vehicle's pose. The copy continues
/// to drive and turn as the last block says, and moves towards the position that the vehicle should have by now.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    // Seconds since the last block after which a copy stops turning (k_TurnsFor) and begins to slow down (k_DrivesFor). It has
    // stopped k_StopsIn seconds later.
    private const double k_TurnsFor = 0.15;
    private const double k_DrivesFor = 0.25;
    private const float k_StopsIn = 0.25f;

    // The speed of the correction for each metre of position error, and its highest speed, both in metres per second.
    private const float k_Correction = 7;
    private const float k_FastestCorrection = 10;

    // Seconds that a copy is moved ahead at most to make up for the message's travel time. Predictions beyond that are too
    // unreliable.
    private const float k_FarthestAhead = 0.2f;

    /// <summary>The vehicle's rotation per physics step.</summary>
    private Quaternion m_turn = Quaternion.Identity;

    /// <summary>The rotation in the last block.</summary>
    private Quaternion m_heardRotation = Quaternion.Identity;

    private bool DrivesOn => syncVelocity && transformSyncMode == TransformSyncMode.SyncRigidbody3D && interpolateMovement > 0;

    /// <summary>
    /// Calculates the vehicle's rotation per step from the last two blocks. On a client, also moves the new pose ahead to make up
    /// for the message's travel time.
    /// </summary>
    private void Foresee(bool initial)
    {
        var seconds = Math.Clamp((float)(Clock.GameTime - lastSyncTime), Clock.PhysicsStep, 0.2f);
        m_turn = initial || lastSyncTime == 0
            ? Quaternion.Identity
            : Quaternion.Slerp(
                Quaternion.Identity, m_target.Rotation * Quaternion.Conjugate(m_heardRotation), Clock.PhysicsStep / seconds);
        m_heardRotation = m_target.Rotation;
        if (IsServer || NetClient.Connection is not { } server)
            return;
        var ahead = MathF.Min(server.SecondsAway, k_FarthestAhead);
        for (; ahead > 0; ahead -= Clock.PhysicsStep)
            MoveTarget(MathF.Min(ahead, Clock.PhysicsStep), turns: true, share: 1);
    }

    private void DriveOn()
    {
        var age = Clock.GameTime - lastSyncTime;
        var share = Math.Clamp(1 - (float)(age - k_DrivesFor) / k_StopsIn, 0, 1);
        var turns = age < k_TurnsFor;
        MoveTarget(Clock.PhysicsStep, turns, share);
        var correction = (m_target.Position - Position) * k_Correction;
        if (correction.LengthSquared() > k_FastestCorrection * k_FastestCorrection)
            correction *= k_FastestCorrection / correction.Length();
        m_body!.Velocity = m_target.Velocity * share + correction;
        if (!SyncsRotation || interpolateRotation <= 0)
            return;
        var now = turns ? m_turn * Rotation : Rotation;
        m_body.TurnTo(Quaternion.Slerp(now, m_target.Rotation, MathF.Min(interpolateRotation * Clock.PhysicsStep, 1)));
    }

    private void MoveTarget(float seconds, bool turns, float share)
    {
        if (turns)
        {
            m_target.Velocity = Vector3.Transform(m_target.Velocity, m_turn);
            m_target.Rotation = Quaternion.Normalize(m_turn * m_target.Rotation);
        }
        m_target.Position += m_target.Velocity * (seconds * share);
    }
}
