namespace Ironvale.Combat.Weapons;

/// <summary>Moves a projectile along its path.</summary>
public interface ITrajectory
{
    SceneObject Object { get; }

    /// <summary>The velocity in the latest physics step, in metres per second.</summary>
    Vector3 Velocity { get; }

    /// <summary>On the server: launches the projectile from its present position.</summary>
    /// <param name="pVelocity">The velocity in metres per second.</param>
    /// <param name="pTrail">Whether the projectile leaves smoke.</param>
    /// <param name="pMaxLifeTime">Seconds until the projectile is removed; 0 for never.</param>
    /// <param name="pSpeedFactor">How fast the projectile moves along its path; 2 takes half the time.</param>
    /// <param name="pRotationInTrajectory">Whether the projectile points along its path during the whole flight.</param>
    /// <param name="pLookRotation">Whether the projectile points along its path at the start.</param>
    /// <param name="pTargetPos">Whether pTargetPosition is set.</param>
    /// <param name="pTargetPosition">The place that the projectile seeks.</param>
    /// <param name="pTargetNetId">The network id of the unit that the projectile seeks instead, or the invalid id.</param>
    /// <param name="pNetworkID">The network id of the gun that fires, or the invalid id.</param>
    void Laucher(
        Vector3 pVelocity, bool pTrail, float pMaxLifeTime, float pSpeedFactor, bool pRotationInTrajectory, bool pLookRotation,
        bool pTargetPos, Vector3 pTargetPosition, uint pTargetNetId, uint pNetworkID);

    void Stop();
}
