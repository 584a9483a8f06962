using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// The flight of a projectile. The server launches it; every peer then finds its own way along the same path.
/// </summary>
public sealed partial class Trajectory : KvoNetworkBehaviour, ITrajectory
{
    public trajectoryType m_trajectoryType { get; set; }

    /// <summary>Degrees per second that it can turn towards its target.</summary>
    public float m_maxTurn { get; set; } = 40;

    /// <summary>The smoke behind it.</summary>
    public Template? m_TrailRendererPrefab { get; set; }

    /// <summary>Seconds since it was launched, as seen on this peer.</summary>
    public float laucherDeltaTime => throw new NotImplementedException();

    public void Laucher(
        Vector3 pVelocity, bool pTrail, float pMaxLifeTime, float pSpeedFactor, bool pRotationInTrajectory, bool pLookRotation,
        bool pTargetPos, Vector3 pTargetPosition, uint pTargetNetId, uint pNetworkID) => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();
}
