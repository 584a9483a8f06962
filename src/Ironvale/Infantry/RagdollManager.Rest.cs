using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Infantry;

/// <summary>
/// The fallen lie in heaps, each with eleven jointed bodies. As soon as one has come to rest he leaves the simulation as he lies,
/// until a blast or a vehicle may move him. Shots and looks find him all the same.
/// </summary>
public sealed partial class RagdollManager
{
    /// <summary>Seconds that a fall takes at least.</summary>
    private const float k_ShortestFall = 1;

    /// <summary>Square of the metres per second below which he lies still, all in all.</summary>
    private const float k_SqrSlow = 0.35f * 0.35f;

    /// <summary>Metres from his hips within which a vehicle could soon touch him.</summary>
    private const float k_VehicleNear = 7;

    private double m_FallingSince;
    private bool m_IsAtRest;

    /// <summary>Nobody sees a finger twitch, but it costs as much as a fall.</summary>
    private void ComeToRest()
    {
        if (!Clock.HasPassed(m_FallingSince, k_ShortestFall))
            return;
        if (m_Rigidbodys.TrueForAll(static body => body.IsAsleep))
        {
            if (IsVehicleNear())
                return;
            SetLoose(false);
            m_IsAtRest = true;
            return;
        }
        var mass = 0f;
        var energy = 0f;
        foreach (var body in m_Rigidbodys)
        {
            mass += body.Mass;
            energy += body.Mass * body.Velocity.LengthSquared();
        }
        if (energy > mass * k_SqrSlow)
            return;
        foreach (var body in m_Rigidbodys)
            body.Sleep();
    }

    private void Rouse()
    {
        if (!m_IsAtRest)
            return;
        SetLoose(true);
        m_FallingSince = Clock.GameTime;
    }

    private bool IsVehicleNear()
    {
        if (m_RagdolledHip is not { } hip)
            return false;
        foreach (var vehicle in GameManager.s_Vehicles)
        {
            if (vehicle.ActiveInTree && Vector3.DistanceSquared(vehicle.Position, hip.Position) < k_VehicleNear * k_VehicleNear)
                return true;
        }
        return false;
    }
}
