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
    /// <summary>
    /// Metres by which a client's word may be wrong without being a lie: what its line makes of it is put right in silence.
    /// </summary>
    public const float Doubt = 3;

    /// <summary>Metres between a vehicle and coins that fly about: its own size, and half a second of driving.</summary>
    private const float Reach = 18;

    private const float Rounding = 0.02f;

    /// <summary>Metres that may lie between two who touch, since neither stands exactly where others see him.</summary>
    private const float Gap = 0.5f;

    /// <summary>Seconds, besides those of the line, by which clients see somebody walk later than he does.</summary>
    private const float Lag = 0.25f;

    /// <summary>Metres per second.</summary>
    private const float RunningSpeed = 5;

    /// <summary>Metres from the middle of a vehicle to its farthest corner.</summary>
    private const float LargestHull = 4;

    private static readonly List<Collider> Hull = [];

    /// <summary>Whether the object is another machine's, so that the catalogue says what it can have.</summary>
    public static bool IsOfStranger(NetComponent one) =>
        NetServer.IsActive && one.Net.Owner is { IsLocal: false } && TankLibrary.InstanceExists;

    /// <summary>On the server: notes that the client of a vehicle has said of it what can't be true.</summary>
    public static void Blame(NetComponent vehicle, string what) =>
        vehicle.Net.Owner?.Blame($"{vehicle.Net.Owner} {what}.");

    /// <summary>
    /// Whether a vehicle can have fired what a client tells of now: the dead don't, nor does anybody between two rounds. Without a
    /// match everybody may.
    /// </summary>
    public static bool CouldFire(SceneObject vehicle) =>
        GameManager.Instance is null || vehicle.Get<PlayerIdentity>()?.tankManager is not { CouldFire: false };

    /// <summary>Whether a vehicle can have anything to do with a place.</summary>
    public static bool IsWithinReach(SceneObject vehicle, Vector3 place) =>
        Vector3.Distance(LastPlace(vehicle), place) < Reach;

    /// <summary>
    /// The place nearest to another one at which the vehicle has been in the last second, by its owner's word, or is by now.
    /// </summary>
    public static Vector3 NearestPlace(SceneObject vehicle, Vector3 to)
    {
        var now = vehicle.Position;
        // Where it was before the server has put it elsewhere is over.
        return vehicle.Get<KvoNetworkTransform>() is { lastSyncTime: > 0, Track: { } track } && track.Nearest(to) is { } then
            && Vector3.DistanceSquared(then, to) < Vector3.DistanceSquared(now, to) ? then : now;
    }

    /// <summary>
    /// Whether a vehicle's hull can have touched something. Blames its client if it was nowhere near.
    /// </summary>
    /// <param name="vehicle">The sender's.</param>
    /// <param name="places">Where the thing is, or has been when the sender saw it.</param>
    /// <param name="radius">Of the thing.</param>
    /// <param name="what">Its name, for the log.</param>
    public static bool CanHaveTouched(NetObject vehicle, IEnumerable<Vector3> places, float radius, string what)
    {
        if (vehicle.Object.Get<KvoNetworkTransform>() is not { Track: var track })
            return places.Any(place => IsWithinReach(vehicle.Object, place));
        var reach = radius + Gap + RunningSpeed * (vehicle.Owner?.SecondsAway ?? 0);
        var isNear = false;
        foreach (var place in places)
        {
            if (HasTouched(vehicle.Object, track, place, reach))
                return true;
            isNear |= Vector3.Distance(NearestPlace(vehicle.Object, place), place) < reach + LargestHull + Doubt;
        }
        if (!isNear)
            vehicle.Owner?.Blame($"{vehicle.Owner} says that it has touched {what} from afar.");
        return false;
    }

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
    private static bool HasTouched(SceneObject vehicle, Track? track, Vector3 place, float reach)
    {
        Hull.Clear();
        vehicle.GetAllInTree(Hull);
        if (Hull.ClosestPoint(place, out var now) && Vector3.Distance(place, now) < reach)
            return true;
        foreach (var (at, turn) in track?.Poses() ?? [])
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
