using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Weapons;

/// <summary>Turns the gun towards the target in each physics step, and then charges and fires.</summary>
public sealed partial class AutoFire
{
    /// <summary>The turning speed in degrees per second of units that aren't land vehicles.</summary>
    private const float k_TurnSpeed = 180;

    /// <summary>
    /// Seconds without movement after which <see cref="IsStuck"/> is true, and the degrees and metres by which the gun must turn
    /// or drive to count as moving.
    /// </summary>
    private const float k_Stuck = 0.8f;
    private const float k_Turning = 1;
    private const float k_Driving = 1;

    private static readonly Wait k_ChargePause = Wait.Seconds(0.01);

    protected override void OnPhysicsStep()
    {
        if (!seekTarget)
            return;
        if (shooting is not { } gun || m_TurnTransform is null || (!m_PrepareToFire && gun.IsBeyondReach(m_Target))
            || Clock.HasPassed(m_TimeTargetSet, m_maxSeekTimeTarget) || IsTargetDead)
        {
            CancelAutoFire();
            return;
        }
        var up = m_BaseTransform.Up;
        var way = Vectors.ProjectOnPlane(m_Target - m_TurnTransform.Position, up);
        if (m_maxRotation < 180 && Rotations.Angle(way, m_BaseTransform.Forward) > m_maxRotation)
            return;
        var aim = Rotations.Look(way, up) * m_AngleAdjust;
        var isThere = PointsAlong(aim);
        // A turret that holds its direction while the tank drives around a bend isn't stuck, so driving counts like turning.
        if (isThere || Rotations.Angle(m_TurnTransform.Rotation, m_Turned) > k_Turning
            || Vector3.Distance(m_TurnTransform.Position, m_TurnedIn) > k_Driving)
        {
            m_TurnedAt = Clock.GameTime;
            m_Turned = m_TurnTransform.Rotation;
            m_TurnedIn = m_TurnTransform.Position;
        }
        if (!isThere)
        {
            Turn(aim);
            if (!isTapped || !PointsAlong(aim))
                return;
        }
        gun.UpdateCanFire();
        if (m_PrepareToFire || (isTapped && !gun.canFire))
            return;
        m_PrepareToFire = true;
        m_Firing = StartRoutine(ChargeAndFire(gun));
    }

    private bool PointsAlong(Quaternion pAim)
    {
        var angle = Rotations.Angle(m_TurnTransform!.Rotation, pAim);
        var aside = MathF.Sin(MathF.Min(angle, 90) * Rotations.ToRadians) * Vector3.Distance(m_Target, m_TurnTransform.Position);
        return angle < m_minDifAngleToFire || aside < Slack;
    }

    private void Turn(Quaternion pAim)
    {
        if (m_LandVehicle is not null)
            m_LandVehicle.RotateForFire(pAim);
        else
            m_TurnTransform!.Rotation = Rotations.RotateTowards(m_TurnTransform.Rotation, pAim, k_TurnSpeed * Clock.PhysicsStep);
    }

    private IEnumerator<Wait?> ChargeAndFire(Shooting pGun)
    {
        pGun.PrepareHoldFire();
        while (m_PrepareToFire && pGun.canFire && pGun.ForceFor(m_Target) > pGun.currentLaunchForce)
        {
            yield return k_ChargePause;
            if (!pGun.IsAlive())
                yield break;
            if (pGun.Charge() || !pGun.TargetInRange(m_Target))
                break;
        }
        // The enemy may have taken cover while the gun turned and charged.
        if (m_PrepareToFire && !isTapped && m_NetworkIdentityTarget.Alive() is { } unit && !pGun.lineOfFire.IsFree(unit.Object))
            CancelAutoFire();
        if (m_PrepareToFire)
            pGun.Fire(true, m_Target, m_NetworkIdentityTarget.Alive()?.NetId ?? NetObject.Invalid);
        while (m_PrepareToFire && pGun.IsAlive() && !pGun.fired)
            yield return null;
        if (!pGun.IsAlive())
            yield break;
        pGun.currentLaunchForce = pGun.minLaunchForce;
        // Machine guns continue to fire while the target is in range.
        if (!m_PrepareToFire || !weaponsConst.MachineGuns.Contains(pGun.weapon))
            seekTarget = false;
        m_PrepareToFire = false;
    }
}
