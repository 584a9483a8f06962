namespace Ironvale.Combat.Vehicles;

/// <summary>Turns the turret, or the whole vehicle, to aim.</summary>
public partial class LandVehicle
{
    /// <summary>
    /// The <see cref="TiltFactorFloor"/> below which a player's controls turn the turret; -1 is upright, 0 is a vehicle on its
    /// side.
    /// </summary>
    private const float k_TurretUpright = -0.4f;

    /// <summary>Degrees from straight ahead at which a returning turret has arrived.</summary>
    private const float k_Centred = 0.01f;

    /// <summary>Metres per second at which a vehicle on wheels moves forward while it turns to aim.</summary>
    private const float k_CreepSpeed = 6;

    private float AimStep => Clock.PhysicsStep * (1 + addOnSpeed);

    /// <summary>Whether the whole vehicle has to turn to aim.</summary>
    public bool AimsWithHull => Turret is null;

    private SceneObject? Turret => m_EnableMoveTurrent ? render?.m_Turrent : null;

    /// <summary>Turns the turret by one physics step towards a rotation, or the whole vehicle if the turret can't turn.</summary>
    public void RotateForFire(Quaternion target)
    {
        m_TurnToZero = false;
        if (Turret is { } turret)
        {
            turret.Rotation = Rotations.RotateTowards(turret.Rotation, target, turretSpeed * AimStep);
            return;
        }
        m_Rigidbody!.TurnTo(target, turnSpeed * AimStep);
        if (!treadmills)
            m_Rigidbody.MoveTo(Position + Object.Forward * (k_CreepSpeed * Clock.PhysicsStep));
    }

    /// <summary>
    /// On the server: a client may turn its turret, but not move it away from the hull, because the muzzle would move too.
    /// </summary>
    private bool KeepTurretOnHull(ref Vector3 position, ref Vector3 velocity, ref Quaternion rotation)
    {
        position = render?.m_Turrent?.LocalPosition ?? position;
        return true;
    }

    private void TurnTurret()
    {
        if (TiltFactorFloor >= k_TurretUpright || Turret is not { } turret)
            return;
        var away = 0f;
        if (!Numbers.AreClose(m_TurretHInputValue, 0) || !Numbers.AreClose(m_TurretVInputValue, 0))
        {
            var heading = MathF.Atan2(m_TurretHInputValue, m_TurretVInputValue) * Rotations.ToDegrees + CameraYaw;
            away = Numbers.AngleBetween(YawOf(turret), heading);
        }
        else if (m_TurnToZero)
        {
            away = Numbers.AngleBetween(Rotations.ToEuler(turret.LocalRotation).Y, 0);
            m_TurnToZero = MathF.Abs(away) > k_Centred;
        }
        if (Numbers.AreClose(away, 0))
            return;
        var most = turretSpeed * AimStep;
        turret.LocalRotation *= Rotations.FromEuler(0, Math.Clamp(away, -most, most), 0);
    }

    private static float YawOf(SceneObject what) => Rotations.ToEuler(what.Rotation).Y;
}
