using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Frees a vehicle that is held by an obstacle: it drives a little in the opposite direction and then tries again.
/// </summary>
public sealed partial class BotMove
{
    /// <summary>A vehicle that moves less than k_Headway metres in k_Patience seconds counts as held.</summary>
    private const float k_Headway = 0.5f;
    private const float k_Patience = 1.5f;

    /// <summary>Seconds for which the vehicle drives in the opposite direction.</summary>
    private const float k_FreeingTime = 0.7f;

    private Vector3 m_LastPlace;

    // Seconds for which the vehicle has driven without headway. Pauses don't reset them at once, because a bot stops for a frame
    // each time it chooses a new way.
    private float m_HeldFor;
    private double m_FreeUntil;
    private float m_FreeingThrottle;

    private Vector2 GetFree(Vector2 wish, LandVehicle vehicle)
    {
        if (Clock.GameTime < m_FreeUntil)
            return new Vector2(0, m_FreeingThrottle);
        // Lorries that wait for their escort have a speed of 0, and are not stuck.
        var isDriving = MathF.Abs(wish.Y) > k_TrackThrottle && vehicle.speed > 0;
        if (Vector3.DistanceSquared(Position, m_LastPlace) > k_Headway * k_Headway)
        {
            m_LastPlace = Position;
            m_HeldFor = 0;
        }
        m_HeldFor = MathF.Max(0, m_HeldFor + (isDriving ? Clock.FrameTime : -Clock.FrameTime));
        if (isDriving && m_HeldFor > k_Patience)
        {
            m_HeldFor = 0;
            m_FreeUntil = Clock.GameTime + k_FreeingTime;
            m_FreeingThrottle = -MathF.Sign(wish.Y);
        }
        return wish;
    }
}
