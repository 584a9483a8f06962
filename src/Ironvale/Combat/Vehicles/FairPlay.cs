using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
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

    /// <summary>Metres that may lie between two who touch, since neither stands exactly where others see him.</summary>
    private const float Gap = 0.5f;

    /// <summary>Seconds, besides those of the line, by which clients see somebody walk later than he does.</summary>
    private const float Lag = 0.25f;

    /// <summary>Metres per second.</summary>
    private const float RunningSpeed = 5;

    private static readonly List<Collider> Hull = [];

    /// <summary>Whether the object is another machine's, so that the catalogue says what it can have.</summary>
    public static bool IsOfStranger(NetComponent one) =>
        NetServer.IsActive && one.Net.Owner is { IsLocal: false } && TankLibrary.InstanceExists;

    /// <summary>
    /// Whether a vehicle can have fired what a client tells of now: the dead don't, nor does anybody between two rounds. Without a
    /// match everybody may.
    /// </summary>
    public static bool CouldFire(SceneObject vehicle) =>
        GameManager.Instance is null || vehicle.Get<PlayerIdentity>()?.tankManager is not { CouldFire: false };

    /// <summary>Whether a vehicle can have anything to do with a place.</summary>
    /// <param name="vehicle">The sender's.</param>
    /// <param name="place">By its own word, or where this peer sees something else.</param>
    /// <param name="more">Metres that the other thing may have flown meanwhile.</param>
    public static bool IsWithinReach(SceneObject vehicle, Vector3 place, float more = 0) =>
        Vector3.Distance(LastPlace(vehicle), place) < Reach + more;

    /// <summary>
    /// Metres per second that a client's vehicle had at most when it ran into somebody: 0 if it stood still, or went past him.
    /// </summary>
    /// <param name="vehicle">The sender's.</param>
    /// <param name="victim">As this peer sees him.</param>
    /// <param name="roundTrip">Milliseconds to the sender and back.</param>
    public static float FastestImpact(SceneObject vehicle, SceneObject victim, int roundTrip)
    {
        if (vehicle.Get<KvoNetworkTransform>() is not { } sync)
            return IsWithinReach(vehicle, victim.Position) ? float.PositiveInfinity : 0;
        if (sync.Track is not { Driven: > 0.5f and var driven } track)
            return 0;
        var body = victim.Get<Collider>()?.Bounds ?? Bounds.Around(victim.Position, Vector3.Zero);
        // Whoever stands still now may have run when the sender saw him.
        var walked = Lag * (victim.Get<ISpeed>()?.currentSpeed.Length() ?? 0)
            + RunningSpeed * MathF.Min(roundTrip / 1000f, 0.5f);
        var reach = MathF.Min(body.Size.X, body.Size.Z) / 2 + Gap + walked;
        // From a standing start the last of a second's metres are driven twice as fast as all of them.
        return HasTouched(vehicle, track, body.Centre, reach) ? 2 * driven : 0;
    }

    /// <summary>A claimed share, such as 0.2 for a fifth more, but never more than the best there is.</summary>
    public static float Limit(float claimed, float best) =>
        TankLibrary.InstanceExists ? Math.Clamp(claimed, -1, best + Rounding) : claimed;

    /// <summary>Whether the vehicle's hull has come so near to a place.</summary>
    private static bool HasTouched(SceneObject vehicle, Track track, Vector3 place, float reach)
    {
        Hull.Clear();
        vehicle.GetAllInTree(Hull);
        foreach (var (at, turn) in track.Poses())
        {
            // The hull is where it is now, so the place is seen as from there.
            var seen = Vector3.Transform(place - at, vehicle.Rotation * Quaternion.Conjugate(turn)) + vehicle.Position;
            if (Hull.ClosestPoint(seen, out var nearest) && Vector3.Distance(seen, nearest) < reach)
                return true;
        }
        return false;
    }

    // Its owner's word is newer than the copy that glides there.
    private static Vector3 LastPlace(SceneObject vehicle) =>
        vehicle.Get<KvoNetworkTransform>() is { lastSyncTime: > 0 } sync ? sync.targetSyncPosition : vehicle.Position;
}
