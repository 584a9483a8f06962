namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Turns the front wheels into the curve that the vehicle drives. The server and each client find the curve from the vehicle's
/// movement.
/// </summary>
public partial class LandVehicle
{
    private const double k_TireInterval = 1.0 / 12;
    private const float k_TireMinWay = 0.2f;
    private const float k_TireMaxSteer = 60;
    private const float k_TireSteerStep = 15;

    private double m_TireLookedAt;
    private Vector3 m_TirePosition;
    private Vector3 m_TireForward;

    /// <summary>Begins to measure the curve from the vehicle's present place and direction.</summary>
    public void CheckTireUpdatePosition()
    {
        m_TireLookedAt = Clock.GameTime;
        m_TirePosition = Position;
        m_TireForward = Object.Forward;
    }

    private void SteerTires()
    {
        if (render?.frontLeftTire is not { } left || !Clock.HasPassed(m_TireLookedAt, k_TireInterval))
            return;
        m_TireLookedAt = Clock.GameTime;
        if (Vector3.DistanceSquared(m_TirePosition, Position) <= k_TireMinWay * k_TireMinWay)
            return;
        var forward = Object.Forward;
        // The direction after another turn as large as the last one.
        var predicted = m_TireForward + (forward - m_TireForward) * 2;
        var steer = Math.Clamp(PhysicsUtil.AngleSigned(m_TireForward, predicted, Object.Up), -k_TireMaxSteer, k_TireMaxSteer);
        if (Vector3.Dot(currentSpeed, forward) < 0)
            steer = -steer;
        var now = Rotations.ToEuler(left.LocalRotation);
        left.LocalRotation = Rotations.RotateTowards(
            left.LocalRotation, Rotations.FromEuler(now.X, steer, now.Z), k_TireSteerStep);
        render.frontRightTire?.Rotation = left.Rotation;
        m_TirePosition = Position;
        m_TireForward = forward;
    }
}
