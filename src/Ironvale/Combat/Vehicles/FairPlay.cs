using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// What a match's server believes of what clients say about their own vehicles. Honest ones never notice it: there is room for
/// the delay between two poses, and for numbers that are rounded on their way.
/// </summary>
public static class FairPlay
{
    /// <summary>Metres between a vehicle and whatever it does: its own size, and half a second of driving.</summary>
    private const float Reach = 18;

    private const float Rounding = 0.02f;

    /// <summary>Metres between the middle of the longest vehicle and somebody whom it touches.</summary>
    private const float Touch = 5;

    /// <summary>Seconds, besides those of the line, by which the victim is seen elsewhere than he is.</summary>
    private const float Lag = 0.2f;

    /// <summary>Whether the object is another machine's, so that the catalogue says what it can have.</summary>
    public static bool IsOfStranger(NetComponent one) =>
        NetServer.IsActive && one.Net.Owner is { IsLocal: false } && TankLibrary.InstanceExists;

    /// <summary>Whether a vehicle can have anything to do with a place.</summary>
    /// <param name="vehicle">The sender's.</param>
    /// <param name="place">By its own word, or where this peer sees something else.</param>
    /// <param name="more">Metres that the other thing may have flown meanwhile.</param>
    public static bool IsWithinReach(SceneObject vehicle, Vector3 place, float more = 0) =>
        Vector3.Distance(LastPlace(vehicle), place) < Reach + more;

    /// <summary>
    /// Metres per second that a client's vehicle had at most when it ran into somebody: 0 if it stood still, or was elsewhere.
    /// </summary>
    /// <param name="vehicle">The sender's.</param>
    /// <param name="victim">Where this peer sees him.</param>
    /// <param name="roundTrip">Milliseconds to the sender and back.</param>
    public static float FastestImpact(SceneObject vehicle, Vector3 victim, int roundTrip)
    {
        if (vehicle.Get<KvoNetworkTransform>() is not { } sync)
            return IsWithinReach(vehicle, victim) ? float.PositiveInfinity : 0;
        var (driven, nearest) = sync.Track?.Measure(victim) ?? default;
        // From a standing start the last of a second's metres are driven twice as fast as all of them.
        var speed = 2 * driven;
        return driven > 0.5f && nearest < Touch + speed * MathF.Min(Lag + roundTrip / 1000f, 0.5f) ? speed : 0;
    }

    /// <summary>A claimed share, such as 0.2 for a fifth more, but never more than the best there is.</summary>
    public static float Limit(float claimed, float best) =>
        TankLibrary.InstanceExists ? Math.Clamp(claimed, -1, best + Rounding) : claimed;

    // Its owner's word is newer than the copy that glides there.
    private static Vector3 LastPlace(SceneObject vehicle) =>
        vehicle.Get<KvoNetworkTransform>() is { lastSyncTime: > 0 } sync ? sync.targetSyncPosition : vehicle.Position;
}
