using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>How the vehicle moves, in each physics step, where its driver sits.</summary>
public partial class LandVehicle
{
    /// <summary>The share of each new measurement in <see cref="currentSpeed"/>.</summary>
    private const float k_NewSpeedShare = 0.4f;

    /// <summary>Below this throttle tracks don't turn the vehicle.</summary>
    private const float k_InputThreshold = 0.1f;

    /// <summary>The <see cref="TiltFactorFloor"/> from which the vehicle counts as lying on its side.</summary>
    private const float k_TippedOver = -0.1f;

    /// <summary>
    /// The cosine of the angle by which a hull may lean away from what it stands on: more than any step explains that it climbs.
    /// </summary>
    private const float k_OnTracks = 0.82f;

    /// <summary>The same of one that nothing holds up, which may be a moment between two bumps on the steepest slope.</summary>
    private const float k_OnTracksInAir = 0.62f;

    /// <summary>Degrees per second at which one that leans more comes down on its tracks.</summary>
    private const float k_Settling = 120;

    /// <summary>The square of the speed below which a tipped vehicle is stuck.</summary>
    private const float k_StuckSpeed = 0.01f;

    /// <summary>
    /// Metres per second, each second, that tracks and wheels take from a slide, on ground no steeper than this.
    /// </summary>
    private const float k_Grip = 15;
    private const float k_GripTilt = -0.8f;

    /// <summary>Seconds after which nobody waits any more for a vehicle that rolls down a hill.</summary>
    private const double k_LongestTumble = 1;

    private Body? m_Rigidbody;
    private double m_UprightAt;
    private Vector3 m_LastPosition;

    private bool IsSteered => !Numbers.AreClose(m_MovementInputValue, 0) || !Numbers.AreClose(m_TurnInputValue, 0);

    private void MeasureSpeed()
    {
        var measured = (Position - m_LastPosition) / Clock.PhysicsStep;
        m_LastPosition = Position;
        var smoothed = Vector3.Lerp(currentSpeed, measured, k_NewSpeedShare);
        if (Vector3.Abs(smoothed) is { X: < float.PositiveInfinity, Y: < float.PositiveInfinity, Z: < float.PositiveInfinity })
            currentSpeed = smoothed;
    }

    private void Drive()
    {
        var ground = FindGround(out var lean);
        if (TiltFactorFloor <= k_TippedOver && Vector3.Dot(ground, Object.Up) >= lean)
        {
            m_UprightAt = Clock.GameTime;
            if (!m_IsGrounded)
                return;
            Move();
            Turn();
        }
        else if (Clock.HasPassed(m_UprightAt, k_LongestTumble)
            || (TiltFactorFloor > k_TippedOver && currentSpeed.LengthSquared() < k_StuckSpeed))
        {
            // On its side or roof it can't drive: it is put back on its wheels.
            Rotation = Rotations.FromTo(Object.Up, Vector3.UnitY) * Rotation;
        }
        else if (TiltFactorFloor <= k_TippedOver)
        {
            // Nor on its end, or it would climb where its nose points: it comes down first.
            m_Rigidbody!.TurnTo(Rotations.FromTo(Object.Up, ground) * Rotation, k_Settling * Clock.PhysicsStep);
        }
    }

    /// <summary>The upward direction of what it stands on, and the cosine of the angle by which it may lean away from that.</summary>
    private Vector3 FindGround(out float lean)
    {
        var support = m_Rigidbody!.FindSupport();
        lean = support is null ? k_OnTracksInAir : k_OnTracks;
        return support ?? Vector3.UnitY;
    }

    /// <summary>Whoever is rammed or blown aside soon stands again.</summary>
    private void Grip()
    {
        if (!m_IsGrounded || TiltFactorFloor > k_GripTilt)
            return;
        var velocity = m_Rigidbody!.Velocity;
        var sliding = velocity with { Y = 0 };
        if (sliding.LengthSquared() > k_StuckSpeed)
            m_Rigidbody.Velocity = Vectors.MoveTowards(sliding, Vector3.Zero, k_Grip * Clock.PhysicsStep) with { Y = velocity.Y };
    }

    private void Move()
    {
        var forward = Object.Forward;
        var throttle = m_MoveRelative ? Vector3.Dot(WantedDirection(), forward) : m_MovementInputValue;
        m_Rigidbody!.MoveTo(Position + forward * (throttle * speed * (1 + addOnSpeed) * Clock.PhysicsStep));
    }

    private void Turn()
    {
        if (m_MoveRelative)
        {
            var heading = MathF.Atan2(m_TurnInputValue, m_MovementInputValue) * Rotations.ToDegrees + CameraYaw;
            var target = Rotations.FromTo(Vector3.UnitY, Object.Up) * Rotations.FromEuler(0, heading, 0);
            m_Rigidbody!.TurnTo(target, turnSpeed * Clock.PhysicsStep);
        }
        else if (!treadmills || MathF.Abs(m_MovementInputValue) > k_InputThreshold)
        {
            m_Rigidbody!.TurnTo(Rotation * Rotations.FromEuler(0, m_TurnInputValue * turnSpeed * Clock.PhysicsStep, 0));
        }
    }

    /// <summary>
    /// The drive inputs as a direction on the ground, up being away from who looks at the screen; at most 1 long.
    /// </summary>
    private Vector3 WantedDirection()
    {
        var ahead = Rotations.FromEuler(0, CameraYaw, 0);
        var wanted = Vector3.Transform(new Vector3(m_TurnInputValue, 0, m_MovementInputValue), ahead);
        return wanted.LengthSquared() > 1 ? Vector3.Normalize(wanted) : wanted;
    }

    private static float CameraYaw => Camera.Main is { } camera ? Rotations.ToEuler(camera.Rotation).Y : 0;
}
