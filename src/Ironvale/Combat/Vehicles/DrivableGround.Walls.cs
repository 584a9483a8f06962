using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Finds out whether a wall holds the vehicle. Walls are looked for at the height at which the vehicle stands, so a client gets
/// over none by reporting that its vehicle is in the air.
/// </summary>
internal sealed partial class DrivableGround
{
    /// <summary>Obstacles that end below this height above the vehicle's position, in metres, are no walls.</summary>
    private const float k_Step = 1;

    /// <summary>Metres between the ground and the middle of a hull that stands on uneven ground.</summary>
    private const float k_Uneven = 0.5f;

    /// <summary>
    /// Metres by which the edge of a hull may be inside something solid, since the hull is smaller than its bounds and positions
    /// are rounded. For small turrets it is a quarter of their size.
    /// </summary>
    private const float k_Dent = 0.5f;

    /// <summary>
    /// Metres by which the top of a hull or turret may be inside something solid, since vehicles nod, and the least height that
    /// is checked.
    /// </summary>
    private const float k_Nod = 0.2f;
    private const float k_Thin = 0.05f;

    /// <summary>The cosine of the greatest angle between a vehicle that drives and the ground below it.</summary>
    private const float k_Tilted = 0.8f;

    /// <summary>The length in metres of the pieces in which a way upwards is checked for steps that are too high.</summary>
    private const float k_Piece = 0.7f;

    /// <summary>The length in metres of the gaps that a vehicle crosses without falling into them.</summary>
    private const float k_Span = 2.1f;

    /// <summary>
    /// The radius in metres of a ball that gets through wherever a vehicle drives, except below things that only a low hull gets
    /// under.
    /// </summary>
    private const float k_Core = 0.5f;

    /// <summary>
    /// Metres above the ground at which fences are looked for. The railings of bridges hold vehicles, though they are lower than
    /// the steps that vehicles climb.
    /// </summary>
    private const float k_Fence = 0.45f;

    /// <summary>Metres by which a vehicle moves aside at most while a bump or a blast throws it up onto an edge.</summary>
    private const float k_Aside = 5;

    /// <summary>The factor by which slopes and bumps can make a vehicle faster than its engine does.</summary>
    private const float k_Slack = 1.2f;

    // The fence around a map and railings are on IgnoreRaycast, so that shots pass through them.
    private const int k_Fences = 1 << GameLayers.IgnoreRaycast;
    private const int k_Walls = GameLayers.Scenery | k_Fences;

    private static readonly NavigationPath Path = new();

    private double m_StoodAt;
    private Vector3 m_Stood;
    private float m_StoodOn;
    private bool m_IsInAir;

    /// <summary>The greatest speed in metres per second at which the vehicle drives.</summary>
    public float Fastest => vehicle.speed * (1 + BestUpgrades.OfVehicles.addOnSpeed) * k_Slack;

    private float SecondsInAir => (float)(Clock.GameTime - m_StoodAt);

    public static bool IsWallBetween(Vector3 from, Vector3 to) =>
        Probe.IsBlocked(from + Vector3.UnitY * k_Step, to + Vector3.UnitY * k_Step, k_Walls);

    /// <summary>Whether the vehicle fits into a place, without being inside anything solid.</summary>
    public bool HasRoom(Vector3 place, Quaternion rotation)
    {
        // A client could report that its vehicle hops, so that it would come down inside a low wall.
        var below = Lowered(place, m_StoodOn + k_Uneven);
        return Fits(place, rotation) && (below == place || Fits(below, rotation));
    }

    private bool Fits(Vector3 place, Quaternion rotation)
    {
        // A client could report any rotation to turn the hull away from the wall.
        if (IsTilted(place, rotation))
            rotation = Upright(rotation);
        // The edge of a low hull gets under a pier or a branch that is lower than the turret.
        foreach (var part in vehicle.solids)
        {
            var bottom = MathF.Max(part.Min.Y, k_Step);
            if (part.Max.Y <= bottom)
                continue;
            var size = Dented(part);
            size.Y = MathF.Max(part.Max.Y - k_Nod - bottom, k_Thin);
            var middle = part.Centre with { Y = bottom + size.Y / 2 };
            if (!Probe.IsFree(place + Vector3.Transform(middle, rotation), size, rotation, k_Walls))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Turns the vehicle upright if it would otherwise be partly inside the ground. A client could report a pose from which
    /// the server's copy of the vehicle falls through a bridge.
    /// </summary>
    public void Limit(Vector3 place, ref Quaternion rotation)
    {
        if (IsTilted(place, rotation) && IsInGround(place, rotation))
            rotation = Upright(rotation);
    }

    /// <summary>Whether the vehicle can drive straight from one place to the other.</summary>
    public bool IsOpen(Vector3 from, Vector3 to, Quaternion rotation)
    {
        from = Grounded(from);
        to = Grounded(to);
        if (IsWallBetween(from, to) || IsFenceBetween(from, to) || HasHighStep(from, to))
            return false;
        // The ray has found walls that the ball touches at its start, and therefore ignores.
        var up = Vector3.UnitY * (k_Step + k_Core);
        var length = Vector3.Distance(from, to);
        var isNarrow = length > 1e-3f && Probe.Sphere(from + up, k_Core, to - from, length, k_Walls, out _, triggers: false);
        return HasRoomBetween(from, to, rotation, isNarrow);
    }

    /// <summary>
    /// Returns the corners of the way around a wall, or null if there is none. A way that ends on this side of the wall is none.
    /// </summary>
    public IReadOnlyList<Vector3>? WayAround(Vector3 from, Vector3 to, Quaternion rotation)
    {
        // From the height that a client reports, the nearest place to drive could be on top of a cliff.
        from = Grounded(from);
        return NavigationMesh.Current.FindPath(from, to, Path) == PathStatus.Complete
            && (IsJustBelow(from, Path.Corners[0]) || IsOpen(from, Path.Corners[0], rotation))
            && IsOpen(Path.Corners[^1], to, rotation)
                ? Path.Corners
                : null;
    }

    /// <summary>
    /// Whether the vehicle can drop to a place. If another vehicle has lifted it against the edge of a cliff, it touches the
    /// cliff there.
    /// </summary>
    private static bool IsJustBelow(Vector3 from, Vector3 place) =>
        place.Y < from.Y && ((place - from) with { Y = 0 }).Length() < k_Core && !IsWallBetween(from, place);

    /// <summary>
    /// Whether the vehicle gets under everything low on its way. It stands upright on the ground there, since a client could
    /// report a pose that turns or lowers the turret.
    /// </summary>
    /// <param name="isNarrow">Whether there may be something low or close beside the way, and not only above it.</param>
    private bool HasRoomBetween(Vector3 from, Vector3 to, Quaternion rotation, bool isNarrow)
    {
        var upright = Upright(rotation);
        var pieces = MathF.Max(1, MathF.Ceiling(Vector3.Distance(from, to) / k_Piece));
        for (var i = 1; i <= pieces; i++)
        {
            var place = Vector3.Lerp(from, to, i / pieces);
            place.Y = MathF.Max(place.Y, FloorBelow(place) ?? place.Y);
            if ((isNarrow || IsWallBetween(place, place + Vector3.UnitY * 2 * k_Core)) && !HasRoom(place, upright))
                return false;
        }
        return true;
    }

    private bool IsInGround(Vector3 place, Quaternion rotation)
    {
        foreach (var part in vehicle.solids)
        {
            var middle = place + Vector3.Transform(part.Centre, rotation);
            // The ray finds ground that is a surface without a thickness, with the whole part below it.
            if (!Probe.IsFree(middle, Dented(part), rotation, k_Walls)
                || Probe.IsBlocked(place + Vector3.UnitY * k_Step, middle, k_Walls))
                return true;
        }
        return false;
    }

    private static Vector3 Dented(Bounds part) => part.Size - 2 * Vector3.Min(new Vector3(k_Dent), part.Size / 4);

    private static bool IsTilted(Vector3 place, Quaternion rotation)
    {
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        // On level ground, and where no ground is found, the normal points straight up.
        var isOnGround = Probe.Ray(place + Vector3.UnitY * k_Step, -Vector3.UnitY, k_Deep, s_Floors, out var floor, triggers: false);
        return Vector3.Dot(up, isOnGround ? floor.Normal : Vector3.UnitY) < k_Tilted;
    }

    private static Quaternion Upright(Quaternion rotation) =>
        Rotations.Look(Vector3.Transform(Vector3.UnitZ, rotation) with { Y = 0 });

    /// <summary>
    /// Lowers a place to where the vehicle can be without having been thrown: on the floor, or falling from where it stood.
    /// </summary>
    private Vector3 Grounded(Vector3 place) => Lowered(place, Fallen(SecondsInAir, MetresFrom(place)) + k_Uneven);

    /// <summary>
    /// The height to which the vehicle has fallen after a time or a way, if there is nothing below. It falls for at least as long
    /// as it needs for the way, though its client may report it faster.
    /// </summary>
    private float Fallen(float seconds, float metres)
    {
        seconds = MathF.Max(seconds, metres / Fastest);
        return m_StoodOn + Simulation.Gravity.Y * seconds * seconds / 2;
    }

    /// <summary>The length of the way to a place from where the vehicle last stood.</summary>
    private float MetresFrom(Vector3 place) => ((place - m_Stood) with { Y = 0 }).Length();

    /// <summary>The greatest height at which the vehicle can stand on an edge at a place.</summary>
    private float HeightOnEdge(Vector3 place)
    {
        var seconds = m_IsInAir ? SecondsInAir : 0;
        var metres = MetresFrom(place);
        if (metres < k_Aside)
            return MathF.Min(m_StoodOn, Fallen(seconds, 0) + k_Thrown * seconds);
        // At both ends of a gap, the edge is near for half a hull's length, but the vehicle falls there too.
        return Fallen(seconds, metres + 2 * k_HalfHull);
    }

    /// <summary>Lowers a place that is higher than the given height, but not below the floor there.</summary>
    private static Vector3 Lowered(Vector3 place, float highest)
    {
        if (place.Y > highest && FloorBelow(place) is { } floor)
            place.Y = MathF.Min(place.Y, MathF.Max(highest, floor + k_Uneven));
        return place;
    }

    private static bool IsFenceBetween(Vector3 from, Vector3 to)
    {
        from.Y = to.Y = MathF.Max(FloorBelow(from) ?? from.Y, FloorBelow(to) ?? to.Y) + k_Fence;
        return Probe.IsBlocked(from, to, k_Fences);
    }

    /// <summary>
    /// Whether the way leads up something that no vehicle climbs. A client could report that its vehicle jumps onto it.
    /// </summary>
    private bool HasHighStep(Vector3 from, Vector3 to)
    {
        var way = (to - from) with { Y = 0 };
        var length = way.Length();
        // A vehicle that flies off an edge still gets onto what is near. On a longer way it would have fallen farther by then.
        var reach = length < 2 * k_HalfHull ? Fallen(SecondsInAir, MetresFrom(to)) + k_Step : float.NegativeInfinity;
        for (var left = length; left > 1e-3f; left -= k_Piece)
        {
            var place = Vector3.Lerp(from, to, left / length);
            if (FloorBelow(place, GameLayers.Scenery) is { } height && height > reach
                && IsHighStep(place, height, way * (k_Piece / length)))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Whether the ground at a place is too high for a vehicle that comes from the ground behind it. The vehicle spans gaps that
    /// are shorter than its hull.
    /// </summary>
    private static bool IsHighStep(Vector3 place, float height, Vector3 piece)
    {
        for (var i = 1; i * k_Piece <= k_Span; i++)
        {
            if (FloorBelow(place - i * piece, GameLayers.Scenery) is not { } behind || height - behind <= k_Step)
                return false;
        }
        return true;
    }

    private void StandOn(Vector3 place, float floor)
    {
        m_StoodAt = Clock.GameTime;
        m_Stood = place;
        m_StoodOn = floor;
        m_IsInAir = false;
    }
}
