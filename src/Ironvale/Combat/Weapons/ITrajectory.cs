namespace Ironvale.Combat.Weapons;

/// <summary>Carries a projectile along its path.</summary>
public interface ITrajectory
{
    SceneObject Object { get; }

    /// <summary>Metres per second, by its last step.</summary>
    Vector3 Velocity { get; }

    /// <summary>On the server: launches it from where it is.</summary>
    /// <param name="pVelocity">Metres per second.</param>
    /// <param name="pTrail">Whether it leaves smoke.</param>
    /// <param name="pMaxLifeTime">Seconds until it is removed; 0 for never.</param>
    /// <param name="pSpeedFactor">How fast it runs through its path: 2 takes half the time.</param>
    /// <param name="pRotationInTrajectory">Whether its nose follows the path.</param>
    /// <param name="pLookRotation">Whether its nose points along the path at the start.</param>
    /// <param name="pTargetPos">Whether there is a place to seek.</param>
    /// <param name="pTargetPosition">That place.</param>
    /// <param name="pTargetNetId">Whom to seek instead, or the invalid net id.</param>
    /// <param name="pNetworkID">Who fires, or the invalid net id.</param>
    void Laucher(
        Vector3 pVelocity, bool pTrail, float pMaxLifeTime, float pSpeedFactor, bool pRotationInTrajectory, bool pLookRotation,
        bool pTargetPos, Vector3 pTargetPosition, uint pTargetNetId, uint pNetworkID);

    void Stop();
}
