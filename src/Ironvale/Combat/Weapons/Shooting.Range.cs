namespace Ironvale.Combat.Weapons;

/// <summary>How far it shoots.</summary>
public sealed partial class Shooting
{
    private bool m_HasComplained;
    [Authored] private SceneObject? m_Turret;

    /// <summary>The part that turns to aim. The display of the charge turns with it.</summary>
    public SceneObject? turret
    {
        get => m_Turret;
        set
        {
            m_Turret = value;
            if (value is null || m_AimSlider?.Object.Parent is not { } holder)
                return;
            holder.Active = true;
            holder.SetParent(value);
        }
    }

    /// <summary>Whether its best shot, once aimed, would carry as far as that.</summary>
    public bool TargetInRange(Vector3 pTarget) => TargetInRange(pTarget, out _);

    public bool TargetInRange(Vector3 pTarget, out float maxDistance)
    {
        maxDistance = 0;
        if (GetFireTransform() is not { } muzzle)
            return shellPosicion.Length == 0 && Complain("muzzle");
        if (m_Turret.Alive() is not { } pivot)
            return Complain("turret");
        var elevation = laying.MostElevation(muzzle) * Rotations.ToRadians;
        maxDistance = PhysicsUtil.LaunchOblique_DistanceX(FullForce, elevation, muzzle.Position.Y, pTarget.Y);
        return Vector3.Distance(pTarget, pivot.Position) - Vector3.Distance(pivot.Position, muzzle.Position) <= maxDistance;
    }

    /// <summary>
    /// How hard to fire at a place: with the barrel at rest, or else as hard as can be. Guns that don't charge know one force
    /// only.
    /// </summary>
    public float ForceFor(Vector3 pTarget)
    {
        if (!charges || GetFireTransform() is not { } muzzle)
            return FullForce;
        var distance = new Vector2(pTarget.X - muzzle.Position.X, pTarget.Z - muzzle.Position.Z).Length();
        var force = PhysicsUtil.LaunchOblique_StartForce(distance, laying.RestForward(muzzle), muzzle.Position.Y, pTarget.Y);
        return force <= FullForce ? MathF.Max(force, minLaunchForce) : FullForce;
    }

    /// <summary>Seconds from now until a shot could arrive there: it must be charged, and then it flies.</summary>
    public float TimeToHit(Vector3 pTarget)
    {
        var force = ForceFor(pTarget);
        var charging = charges ? (force - minLaunchForce) / (FullForce - minLaunchForce) * maxChargeTime : 0;
        return charging + Vector3.Distance(pTarget, Position) / (force * MathF.Max(m_currentWeaponDefItem.m_SpeedFactor, 0.1f));
    }

    // Whoever aims asks in every step.
    private bool Complain(string pMissing)
    {
        if (!m_HasComplained)
            Log.Error($"{Name} can't aim its {weapon}: it has no {pMissing}.");
        m_HasComplained = true;
        return false;
    }
}
