using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Checks on the match's server what clients report about their own vehicles. The limits leave room for the time between two
/// reports of a vehicle's place and for rounded numbers, so that honest clients aren't refused.
/// </summary>
public static class FairPlay
{
    /// <summary>
    /// Metres by which a client's report may be wrong before the server records it as an error of the client. Smaller differences
    /// can come from a slow connection: the server then corrects or refuses the report, but records no error.
    /// </summary>
    public const float Doubt = 3;

    /// <summary>
    /// Metres from a vehicle within which it can do something, such as collect coins: its own size, and half a second of driving.
    /// </summary>
    private const float Reach = 18;

    private const float Rounding = 0.02f;

    /// <summary>
    /// Metres that may lie between two objects that touch, since neither is exactly where other devices show it.
    /// </summary>
    private const float Gap = 0.5f;

    /// <summary>Seconds by which clients see a unit's movement late, in addition to the messages' travel time.</summary>
    private const float Lag = 0.25f;

    /// <summary>The speed of a running soldier in metres per second.</summary>
    private const float RunningSpeed = 5;

    /// <summary>Metres from the middle of a vehicle to its farthest corner.</summary>
    private const float LargestHull = 4;

    private static readonly List<Collider> Hull = [];

    /// <summary>
    /// On the server: whether another machine owns the object, so that its claims, such as its upgrades, have to be checked.
    /// </summary>
    public static bool IsOfStranger(NetComponent one) =>
        NetServer.IsActive && one.Net.Owner is { IsLocal: false } && TankLibrary.InstanceExists;

    /// <summary>
    /// On the server: records an impossible report as an error of the vehicle's client. A client with too many errors is
    /// disconnected.
    /// </summary>
    public static void Blame(NetObject vehicle, string what) => vehicle.Owner?.Blame($"{vehicle.Owner} {what}.");

    /// <summary>
    /// Whether a vehicle can have fired the shot that a client reports. Destroyed vehicles can't, and none can between two rounds
    /// of the match, except for shots that were on their way to the server. Without a match every vehicle can.
    /// </summary>
    public static bool CouldFire(SceneObject vehicle) =>
        GameManager.Instance is null || vehicle.Get<PlayerIdentity>()?.tankManager is not { CouldFire: false };

    /// <summary>Whether a vehicle is near enough to a place to do anything there.</summary>
    public static bool IsWithinReach(SceneObject vehicle, Vector3 place) =>
        Vector3.Distance(NearestPlace(vehicle, place), place) < Reach;

    /// <summary>
    /// Whether a vehicle has been within some metres of a place in the last second. If it was much farther away, its client's
    /// report is recorded as an error.
    /// </summary>
    public static bool WasNear(NetObject vehicle, Vector3 place, float metres, string report)
    {
        var away = Vector3.Distance(NearestPlace(vehicle.Object, place), place);
        if (away > metres + Doubt)
            Blame(vehicle, report);
        return away < metres;
    }

    /// <summary>
    /// Returns the place on the vehicle's path in the last second, or a little ahead of it, that is nearest to the given one.
    /// </summary>
    public static Vector3 NearestPlace(SceneObject vehicle, Vector3 to)
    {
        var now = vehicle.Position;
        // After the server has moved the vehicle elsewhere, its older path no longer counts.
        return vehicle.Get<KvoNetworkTransform>() is { lastSyncTime: > 0, Track: { } track } && track.Nearest(to) is { } then
            && Vector3.DistanceSquared(then, to) < Vector3.DistanceSquared(now, to) ? then : now;
    }

    /// <summary>
    /// Whether a vehicle's hull can have touched an object. If the vehicle was nowhere near, the report is recorded as an error
    /// of its client.
    /// </summary>
    /// <param name="vehicle">The vehicle of the client that reports the contact.</param>
    /// <param name="places">The places where the object is, or was when the client saw it.</param>
    /// <param name="radius">The radius of the object in metres.</param>
    /// <param name="what">The object's name for the log.</param>
    public static bool CanHaveTouched(NetObject vehicle, IEnumerable<Vector3> places, float radius, string what)
    {
        if (vehicle.Object.Get<KvoNetworkTransform>() is not { Track: var track })
            return places.Any(place => IsWithinReach(vehicle.Object, place));
        var reach = radius + Gap + RunningSpeed * (vehicle.Owner?.SecondsAway ?? 0);
        if (places.Any(place => HasTouched(vehicle.Object, track, place, reach)))
            return true;
        var nearest = places.MinBy(place => Vector3.Distance(NearestPlace(vehicle.Object, place), place));
        WasNear(vehicle, nearest, reach + LargestHull, $"says that it has touched {what} from afar");
        return false;
    }

    /// <summary>
    /// Returns the greatest speed in metres per second that a client's vehicle can have had when it hit a unit, or 0 if it stood
    /// or didn't touch the unit.
    /// </summary>
    /// <param name="vehicle">The vehicle of the client that reports the impact.</param>
    /// <param name="victim">The unit that was hit, as the server sees it.</param>
    /// <param name="roundTrip">The round-trip time to the client in milliseconds.</param>
    public static float FastestImpact(SceneObject vehicle, SceneObject victim, int roundTrip)
    {
        if (vehicle.Get<KvoNetworkTransform>() is not { } sync)
            return IsWithinReach(vehicle, victim.Position) ? float.PositiveInfinity : 0;
        if (sync.Track is not { Driven: > 0.5f and var driven } track)
            return 0;
        var body = victim.Get<Collider>()?.Bounds ?? Bounds.Around(victim.Position, Vector3.Zero);
        // A unit that stands now may have run when the client saw it.
        var walked = Lag * (victim.Get<ISpeed>()?.currentSpeed.Length() ?? 0)
            + RunningSpeed * MathF.Min(roundTrip / 1000f, 0.5f);
        var reach = MathF.Min(body.Size.X, body.Size.Z) / 2 + Gap + walked;
        // A vehicle that has just started drives the last metres twice as fast as its average.
        return HasTouched(vehicle, track, body.Centre, reach) ? 2 * driven : 0;
    }

    /// <summary>Limits a claimed upgrade, such as 0.2 for a fifth more, to the best one that exists.</summary>
    public static float Limit(float claimed, float best) =>
        TankLibrary.InstanceExists ? Math.Clamp(claimed, -1, best + Rounding) : claimed;

    /// <summary>Whether the vehicle's hull has been within reach of a place.</summary>
    private static bool HasTouched(SceneObject vehicle, Track? track, Vector3 place, float reach)
    {
        Hull.Clear();
        vehicle.GetAllInTree(Hull);
        if (Hull.ClosestPoint(place, out var now) && Vector3.Distance(place, now) < reach)
            return true;
        foreach (var (at, turn) in track?.Poses() ?? [])
        {
            // The colliders are at the vehicle's present pose, so the place is moved relative to that.
            var seen = Vector3.Transform(place - at, vehicle.Rotation * Quaternion.Conjugate(turn)) + vehicle.Position;
            if (Hull.ClosestPoint(seen, out var nearest) && Vector3.Distance(seen, nearest) < reach)
                return true;
        }
        return false;
    }
}
