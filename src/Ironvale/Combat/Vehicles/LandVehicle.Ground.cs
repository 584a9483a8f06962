using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>Finds out whether the vehicle stands on something.</summary>
public partial class LandVehicle
{
    private const float k_GroundedDistance = 0.8f;
    private const float k_GroundedLift = 0.15f;

    /// <summary>The greatest vertical part of a wall's normal.</summary>
    private const float k_Wall = 0.25f;

    /// <summary>
    /// Seconds for which the ground is searched farther away after the vehicle has rested in an unusual position, so that it can
    /// drive away.
    /// </summary>
    private const float k_LongReachTime = 1.5f;

    /// <summary>The vehicle rests if the square of its speed in metres per second is at most this.</summary>
    private const float k_RestingSpeed = 0.0004f;

    private static readonly Wait k_BetweenLooks = Wait.Seconds(0.1);

    private float m_LongReach;
    private double m_LongReachSince;

    /// <summary>The layers on which the vehicle can stand.</summary>
    public int m_GroundLayers { get; set; } = Layers.Everything;

    /// <summary>Checks now whether something carries the vehicle.</summary>
    public bool IsGrounded()
    {
        if (m_LongReach > 0 && Clock.HasPassed(m_LongReachSince, k_LongReachTime))
            m_LongReach = 0;
        // What the vehicle touches usually answers the question without a search. While it drives over an edge, the edge carries
        // it, and there is nothing below its middle.
        if (m_Rigidbody!.IsHeldUp(k_Wall) || IsGrounded(m_LongReach > 0 ? m_LongReach : k_GroundedDistance))
            return true;
        if (currentSpeed.LengthSquared() > k_RestingSpeed)
            return false;
        // A vehicle that rests is carried by something, such as a rock or a wall, even if its wheels hang in the air.
        var half = bounds.Size / 2;
        m_LongReach = MathF.Max(half.X, MathF.Max(half.Y, half.Z));
        m_LongReachSince = Clock.GameTime;
        return true;
    }

    /// <summary>
    /// Whether there is ground below the vehicle within a distance in metres. Walls don't count, since vehicles can't drive on
    /// them. A vehicle at the height of -k_GroundedLift, give or take 2 cm, always counts as on the ground.
    /// </summary>
    public bool IsGrounded(float distance)
    {
        var origin = Position + new Vector3(0, k_GroundedLift, 0);
        return MathF.Abs(origin.Y) < 0.02f
            || (Probe.Ray(origin, -Object.Up, distance, m_GroundLayers, out var below, triggers: false)
                && below.Normal.Y > k_Wall);
    }

    private IEnumerator<Wait?> WatchGround()
    {
        while (true)
        {
            var was = m_IsGrounded;
            m_IsGrounded = IsGrounded();
            if (m_IsGrounded != was)
                DustTrail(m_IsGrounded);
            yield return k_BetweenLooks;
        }
    }
}
