using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Copies of vehicles drive on as they were last seen to drive, turning included, and so stand where the real ones are by now.
/// What they were wrong about is made good on the way.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    // Seconds since the last block after which a copy drives straight on, and after which it begins to stop.
    private const double k_TurnsFor = 0.15;
    private const double k_DrivesFor = 0.25;
    private const float k_StopsIn = 0.25f;

    // The share of an error that is made good in a second, and the metres per second that are spent on it at most.
    private const float k_Correction = 7;
    private const float k_FastestCorrection = 10;

    // Nobody can tell what a vehicle does longer ahead.
    private const float k_FarthestAhead = 0.2f;

    /// <summary>How the vehicle turns in each physics step.</summary>
    private Quaternion turn = Quaternion.Identity;

    /// <summary>As the last block said.</summary>
    private Quaternion heardRotation = Quaternion.Identity;

    private bool DrivesOn => syncVelocity && transformSyncMode == TransformSyncMode.SyncRigidbody3D && interpolateMovement > 0;

    /// <summary>Takes what the new block says of the vehicle's turning, and brings the block up to now.</summary>
    private void Foresee(bool initial)
    {
        var seconds = Math.Clamp((float)(Clock.GameTime - lastSyncTime), Clock.PhysicsStep, 0.2f);
        turn = initial || lastSyncTime == 0
            ? Quaternion.Identity
            : Quaternion.Slerp(
                Quaternion.Identity, target.Rotation * Quaternion.Conjugate(heardRotation), Clock.PhysicsStep / seconds);
        heardRotation = target.Rotation;
        if (IsServer || NetClient.Connection is not { } server)
            return;
        var ahead = MathF.Min(server.RoundTripTime / 2000f, k_FarthestAhead);
        for (; ahead > 0; ahead -= Clock.PhysicsStep)
            MoveTarget(MathF.Min(ahead, Clock.PhysicsStep), turns: true, share: 1);
    }

    private void DriveOn()
    {
        var age = Clock.GameTime - lastSyncTime;
        var share = Math.Clamp(1 - (float)(age - k_DrivesFor) / k_StopsIn, 0, 1);
        var turns = age < k_TurnsFor;
        MoveTarget(Clock.PhysicsStep, turns, share);
        var correction = (target.Position - Position) * k_Correction;
        if (correction.LengthSquared() > k_FastestCorrection * k_FastestCorrection)
            correction *= k_FastestCorrection / correction.Length();
        body!.Velocity = target.Velocity * share + correction;
        if (!SyncsRotation || interpolateRotation <= 0)
            return;
        var now = turns ? turn * Rotation : Rotation;
        body.TurnTo(Quaternion.Slerp(now, target.Rotation, MathF.Min(interpolateRotation * Clock.PhysicsStep, 1)));
    }

    private void MoveTarget(float seconds, bool turns, float share)
    {
        if (turns)
        {
            target.Velocity = Vector3.Transform(target.Velocity, turn);
            target.Rotation = Quaternion.Normalize(turn * target.Rotation);
        }
        target.Position += target.Velocity * (seconds * share);
    }
}
