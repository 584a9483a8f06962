using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>Moves the vehicle in each physics step, on the client or server that controls it.</summary>
public partial class LandVehicle
{
    /// <summary>The share of each new measurement in <see cref="currentSpeed"/>.</summary>
    private const float k_NewSpeedShare = 0.4f;

    /// <summary>The speed in metres per second above which a vehicle was put elsewhere instead of moving there.</summary>
    private const float k_Jump = 100;

    /// <summary>
    /// The engine idles while throttle and steering are below this value. A bot's vehicle with tracks turns only if its throttle
    /// is above it.
    /// </summary>
    private const float k_InputThreshold = 0.1f;

    /// <summary>
    /// The <see cref="TiltFactorFloor"/> from which on the vehicle counts as lying on its side; -1 is upright, 0 exactly on its
    /// side.
    /// </summary>
    private const float k_TippedOver = -0.1f;

    /// <summary>
    /// The cosine of the greatest angle between the hull's up direction and that of its support at which the vehicle can drive.
    /// The angle is larger than on any step that a vehicle climbs.
    /// </summary>
    private const float k_OnTracks = 0.82f;

    /// <summary>
    /// The cosine of the greatest angle between the hull's up direction and the vertical at which a vehicle without support can
    /// drive. Such a vehicle may be between two bumps on a steep slope.
    /// </summary>
    private const float k_OnTracksInAir = 0.62f;

    /// <summary>
    /// The cosine of the greatest angle between the hull's up direction and the vertical at which a vehicle can always drive. If
    /// its front touches steep rock, that may be its only support for one step, and it would jerk if it stopped driving then.
    /// </summary>
    private const float k_Level = 0.9f;

    /// <summary>
    /// Degrees per second at which a vehicle that stands on its front or back end is turned back onto its tracks.
    /// </summary>
    private const float k_Settling = 120;

    /// <summary>The squared speed below which a tipped vehicle is stuck, and a sliding one isn't braked any more.</summary>
    private const float k_StuckSpeed = 0.01f;

    /// <summary>
    /// The deceleration of a sliding vehicle in metres per second squared, and the greatest <see cref="TiltFactorFloor"/> at
    /// which it applies.
    /// </summary>
    private const float k_Grip = 15;
    private const float k_GripTilt = -0.8f;

    /// <summary>
    /// A vehicle that slides no faster than k_Rocking, in metres per second, is braked only by k_RockingGrip, in metres per
    /// second squared. This is so weak that the recoil of a heavy gun moves the vehicle by some centimetres.
    /// </summary>
    private const float k_Rocking = 1.1f;
    private const float k_RockingGrip = 2;

    /// <summary>
    /// A tipped vehicle that hasn't driven upright for this many seconds is put upright when it is steered, even if it still
    /// moves.
    /// </summary>
    private const double k_LongestTumble = 1;

    private Body? m_Rigidbody;
    private double m_UprightAt;
    private Vector3 m_LastPosition;

    /// <summary>
    /// Whether a vehicle that touches something drives against it. Only the client or server that controls the vehicle knows the
    /// throttle; the others take it for granted.
    /// </summary>
    public bool IsPushing => IsSteered || !HasAuthority;

    private bool IsSteered => !Numbers.AreClose(m_MovementInputValue, 0) || !Numbers.AreClose(m_TurnInputValue, 0);

    private void MeasureSpeed()
    {
        var measured = (Position - m_LastPosition) / Clock.PhysicsStep;
        m_LastPosition = Position;
        if (measured.Length() < k_Jump)
            currentSpeed = Vector3.Lerp(currentSpeed, measured, k_NewSpeedShare);
    }

    private void Drive()
    {
        var ground = FindGround(out var lean);
        if (Object.Up.Y >= k_Level || (TiltFactorFloor <= k_TippedOver && Vector3.Dot(ground, Object.Up) >= lean))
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
            // A vehicle can't drive on its side or roof, so it is put back on its wheels.
            Rotation = Rotations.FromTo(Object.Up, Vector3.UnitY) * Rotation;
        }
        else if (TiltFactorFloor <= k_TippedOver)
        {
            // A vehicle that stands on its front or back end would drive upwards, so it is first turned back onto its tracks.
            m_Rigidbody!.TurnTo(Rotations.FromTo(Object.Up, ground) * Rotation, k_Settling * Clock.PhysicsStep);
        }
    }

    /// <summary>
    /// Returns the up direction of what the vehicle stands on, and the cosine of the angle by which the vehicle may lean away
    /// from it.
    /// </summary>
    private Vector3 FindGround(out float lean)
    {
        var support = m_Rigidbody!.FindSupport();
        lean = support is null ? k_OnTracksInAir : k_OnTracks;
        return support ?? Vector3.UnitY;
    }

    /// <summary>Stops a vehicle that slides after a ram or a blast.</summary>
    private void Grip()
    {
        if (!m_IsGrounded || TiltFactorFloor > k_GripTilt)
            return;
        var velocity = m_Rigidbody!.Velocity;
        var sliding = velocity with { Y = 0 };
        var grip = sliding.LengthSquared() > k_Rocking * k_Rocking ? k_Grip : k_RockingGrip;
        if (sliding.LengthSquared() > k_StuckSpeed)
            m_Rigidbody.Velocity = Vectors.MoveTowards(sliding, Vector3.Zero, grip * Clock.PhysicsStep) with { Y = velocity.Y };
    }

    private void Move()
    {
        var forward = Object.Forward;
        var throttle = m_MoveRelative ? Vector3.Dot(WantedDirection(), forward) : m_MovementInputValue;
        m_Rigidbody!.MoveTo(Position + forward * (throttle * speed * (1 + addOnSpeed) * Clock.PhysicsStep));
    }

    private void Turn()
    {
        // A vehicle without a turret turns to what its player has clicked on, and drives on while it does. If the player's
        // steering turned it back in each step, it would never fire until it stopped.
        if (AimsWithHull && m_AutoFire is { seekTarget: true, isTapped: true })
            return;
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
    /// Returns the drive inputs as a direction on the ground, where up on the screen is away from the camera. Its length is at
    /// most 1.
    /// </summary>
    private Vector3 WantedDirection()
    {
        var ahead = Rotations.FromEuler(0, CameraYaw, 0);
        var wanted = Vector3.Transform(new Vector3(m_TurnInputValue, 0, m_MovementInputValue), ahead);
        return wanted.LengthSquared() > 1 ? Vector3.Normalize(wanted) : wanted;
    }

    private static float CameraYaw => Camera.Main is { } camera ? Rotations.ToEuler(camera.Rotation).Y : 0;
}
