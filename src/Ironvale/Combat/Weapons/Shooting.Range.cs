using Ironvale.Combat.Vehicles;

namespace Ironvale.Combat.Weapons;

/// <summary>Calculates the gun's range, and the force with which a shot reaches a target.</summary>
public sealed partial class Shooting
{
    private bool m_HasComplained;
    private SceneObject? m_Turret;

    /// <summary>The part that turns to aim.</summary>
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

    /// <summary>How fast the gun's projectiles move along their path; 2 takes half the time.</summary>
    public float SpeedFactor => m_currentWeaponDefItem.m_SpeedFactor;

    /// <summary>Whether a fully charged and well aimed shot would reach the place.</summary>
    public bool TargetInRange(Vector3 pTarget) => TargetInRange(pTarget, out _);

    public bool TargetInRange(Vector3 pTarget, out float maxDistance)
    {
        maxDistance = 0;
        if (GetFireTransform() is not { } muzzle)
            return shellPosicion.Length == 0 && Complain("muzzle");
        if (m_Turret.Alive() is not { } pivot)
            return Complain("turret");
        var way = pTarget - muzzle.Position;
        var elevation = laying.MostElevation(muzzle, new Vector2(way.X, way.Z).Length(), way.Y) * Rotations.ToRadians;
        maxDistance = PhysicsUtil.LaunchOblique_DistanceX(FullForce, elevation, muzzle.Position.Y, pTarget.Y);
        return Vector3.Distance(pTarget, pivot.Position) - Vector3.Distance(pivot.Position, muzzle.Position) <= maxDistance;
    }

    /// <summary>Whether no shot would reach the place. An empty launcher knows that only when it is loaded.</summary>
    public bool IsBeyondReach(Vector3 pTarget) => !IsEmptyLauncher && !TargetInRange(pTarget);

    /// <summary>
    /// Returns the speed that a shot needs to reach a place with the barrel in its resting position, or the nearest speed that
    /// the gun can give it. Guns that don't charge always have the full speed.
    /// </summary>
    public float ForceFor(Vector3 pTarget)
    {
        if (!charges || GetFireTransform() is not { } muzzle)
            return FullForce;
        var distance = new Vector2(pTarget.X - muzzle.Position.X, pTarget.Z - muzzle.Position.Z).Length();
        var force = PhysicsUtil.LaunchOblique_StartForce(distance, laying.RestForward(muzzle), muzzle.Position.Y, pTarget.Y);
        return force <= FullForce ? MathF.Max(force, minLaunchForce) : FullForce;
    }

    /// <summary>Returns the seconds from now until a shot can reach the place, including the rest of the charging time.</summary>
    public float TimeToHit(Vector3 pTarget)
    {
        var force = ForceFor(pTarget);
        var missing = MathF.Max(force - MathF.Max(currentLaunchForce, minLaunchForce), 0);
        var charging = charges ? missing / (FullForce - minLaunchForce) * maxChargeTime : 0;
        return charging + Vector3.Distance(pTarget, Position) / (force * MathF.Max(SpeedFactor, 0.1f));
    }

    /// <summary>Returns the place at which to aim at a unit that moves.</summary>
    /// <param name="enemy">The unit.</param>
    /// <param name="lead">
    /// How far ahead of the unit the place is: 0 for its present place, 1 for where it will be when the shot arrives.
    /// </param>
    public Vector3 PlaceToHit(SceneObject enemy, float lead = 1)
    {
        var place = GunLaying.AimPointOf(enemy);
        return lead > 0 && enemy.Get<ISpeed>() is { } mover
            ? place + mover.currentSpeed * (lead * TimeToHit(place))
            : place;
    }

    // Logs a missing part only once, since the range is asked for in every step.
    private bool Complain(string pMissing)
    {
        if (!m_HasComplained)
            Log.Error($"{Name} can't aim its {weapon}: it has no {pMissing}.");
        m_HasComplained = true;
        return false;
    }
}
