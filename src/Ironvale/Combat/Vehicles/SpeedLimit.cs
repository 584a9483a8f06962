using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// On the server: how far a client's vehicle can have driven. One that says more is shown on its way there, as fast as it can go,
/// so an honest one that was thrown by a blast or cut off for a while is soon where it belongs.
/// </summary>
/// <param name="vehicle">Whose it is.</param>
/// <param name="sync">What hears its owner.</param>
internal sealed class SpeedLimit(LandVehicle vehicle, KvoNetworkTransform sync)
{
    /// <summary>Slopes and bumps make a vehicle a little faster than its engine does.</summary>
    private const float k_Slack = 1.2f;

    /// <summary>Seconds of driving that a bad line may deliver at once, and metres that a blast may throw.</summary>
    private const float k_Late = 1;
    private const float k_Thrown = 5;

    /// <summary>Seconds in which poses from before still arrive after the server has moved a vehicle.</summary>
    private const float k_OldNews = 1;

    private float m_Metres = float.PositiveInfinity;
    private double m_Since;
    private double m_FarSince = double.PositiveInfinity;

    /// <summary>Brings a pose to what is possible. False for one that is of no use.</summary>
    public bool Check(ref Vector3 position, ref Vector3 velocity, ref Quaternion rotation)
    {
        if (!FairPlay.IsOfStranger(vehicle))
            return true;
        var fastest = vehicle.speed * (1 + BestUpgrades.OfVehicles.addOnSpeed) * k_Slack;
        var most = fastest * k_Late + k_Thrown;
        m_Metres = MathF.Min(most, m_Metres + (float)(Clock.GameTime - m_Since) * fastest);
        m_Since = Clock.GameTime;
        var from = sync.lastSyncTime > 0 ? sync.targetSyncPosition : vehicle.Position;
        var way = (position - from) with { Y = 0 };
        var length = way.Length();
        if (sync.lastSyncTime == 0 && length > most)
        {
            m_FarSince = Math.Min(m_FarSince, Clock.GameTime);
            if (!Clock.HasPassed(m_FarSince, k_OldNews))
                return false;
        }
        m_FarSince = double.PositiveInfinity;
        if (length > m_Metres)
        {
            position = Vector3.Lerp(from, position, m_Metres / length);
            velocity = Vector3.Normalize(way) * MathF.Min(velocity.Length(), fastest);
            length = m_Metres;
        }
        m_Metres -= length;
        return true;
    }
}
