using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>Where the vehicle stands.</summary>
public partial class LandVehicle
{
    private const float k_GroundedDistance = 0.8f;
    private const float k_GroundedLift = 0.15f;

    /// <summary>The height of a wall's normal at most.</summary>
    private const float k_Wall = 0.25f;

    /// <summary>A vehicle that rests oddly counts as grounded for so many seconds, to get away.</summary>
    private const float k_LongReachTime = 1.5f;

    /// <summary>The square of the speed below which it rests.</summary>
    private const float k_RestingSpeed = 0.0004f;

    private static readonly Wait k_BetweenLooks = Wait.Seconds(0.1);
    private static readonly int s_LayerMaskGround = 1 << GameLayers.Ground | 1 << GameLayers.Environment;

    private float m_LongReach;
    private double m_LongReachSince;

    /// <summary>What the vehicle can stand on.</summary>
    public int m_GroundLayers { get; set; } = Layers.Everything;

    /// <summary>Whether something carries it now, looked up anew.</summary>
    public bool IsGrounded()
    {
        if (m_LongReach > 0 && Clock.HasPassed(m_LongReachSince, k_LongReachTime))
            m_LongReach = 0;
        if (IsGrounded(m_LongReach > 0 ? m_LongReach : k_GroundedDistance))
            return true;
        // Below the middle of one that drives over an edge there is nothing, but it still stands on the edge.
        if (m_Rigidbody!.IsHeldUp(k_Wall))
            return true;
        if (currentSpeed.LengthSquared() > k_RestingSpeed)
            return false;
        // What rests is carried by something, though its wheels may hang in the air: on a rock or against a wall.
        var half = bounds.Size / 2;
        m_LongReach = MathF.Max(half.X, MathF.Max(half.Y, half.Z));
        m_LongReachSince = Clock.GameTime;
        return true;
    }

    /// <summary>
    /// Whether there is something below the vehicle within so many metres. A wall is nothing: nobody drives up there.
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
