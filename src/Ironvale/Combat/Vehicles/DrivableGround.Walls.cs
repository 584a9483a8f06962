using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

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
    /// are rounded.
    /// </summary>
    private const float k_Dent = 0.5f;

    /// <summary>The least vertical part of the upward direction of a vehicle that drives.</summary>
    private const float k_Steepest = 0.5f;

    /// <summary>The length in metres of the pieces in which a way upwards is checked for steps that are too high.</summary>
    private const float k_Piece = 0.7f;

    /// <summary>The radius in metres of a ball that fits into every hull. It has to get through wherever a vehicle drives.</summary>
    private const float k_Core = 0.5f;

    // The fence around a map and railings are on IgnoreRaycast, so that shots pass through them.
    private const int k_Walls = GameLayers.Scenery | 1 << GameLayers.IgnoreRaycast;

    private static readonly NavigationPath Path = new();

    private double m_StoodAt;
    private float m_StoodOn;

    public static bool IsWallBetween(Vector3 from, Vector3 to) =>
        Probe.IsBlocked(from + Vector3.UnitY * k_Step, to + Vector3.UnitY * k_Step, k_Walls);

    /// <summary>Whether the vehicle's hull fits into a place, without being inside anything solid.</summary>
    public bool HasRoom(Vector3 place, Quaternion rotation)
    {
        // A client could report any rotation to turn the hull away from the wall.
        if (Vector3.Transform(Vector3.UnitY, rotation).Y < k_Steepest)
            rotation = Quaternion.Identity;
        var hull = vehicle.bounds;
        var size = new Vector3(hull.Size.X - 2 * k_Dent, hull.Max.Y - k_Step, hull.Size.Z - 2 * k_Dent);
        var middle = hull.Centre with { Y = k_Step + size.Y / 2 };
        return size.Y <= 0 || Probe.IsFree(place + Vector3.Transform(middle, rotation), size, rotation, k_Walls);
    }

    /// <summary>Whether the vehicle can drive straight from one place to the other.</summary>
    public bool IsOpen(Vector3 from, Vector3 to)
    {
        from = Grounded(from);
        to = Grounded(to);
        if (IsWallBetween(from, to) || (to.Y - from.Y > k_Step - k_Uneven && HasHighStep(from, to)))
            return false;
        // The ray has found walls that the ball touches at its start, and therefore ignores.
        var up = Vector3.UnitY * (k_Step + k_Core);
        var length = Vector3.Distance(from, to);
        return length < 1e-3f || !Probe.Sphere(from + up, k_Core, to - from, length, k_Walls, out _, triggers: false);
    }

    /// <summary>
    /// Returns the corners of the way around a wall, or null if there is none. A way that ends on this side of the wall is none.
    /// </summary>
    public IReadOnlyList<Vector3>? WayAround(Vector3 from, Vector3 to) =>
        NavigationMesh.Current.FindPath(from, to, Path) == PathStatus.Complete
            && IsOpen(from, Path.Corners[0]) && IsOpen(Path.Corners[^1], to)
            ? Path.Corners
            : null;

    /// <summary>
    /// Lowers a place to where the vehicle can be without having been thrown: on the floor, or falling from where it stood.
    /// </summary>
    private Vector3 Grounded(Vector3 place)
    {
        var seconds = (float)(Clock.GameTime - m_StoodAt);
        var highest = m_StoodOn + Simulation.Gravity.Y * seconds * seconds / 2 + k_Uneven;
        if (place.Y > highest && FloorBelow(place) is { } floor)
            place.Y = MathF.Min(place.Y, MathF.Max(highest, floor + k_Uneven));
        return place;
    }

    /// <summary>
    /// Whether the way leads up something that no vehicle climbs. A straight line can pass above the edge of a wall.
    /// </summary>
    private static bool HasHighStep(Vector3 from, Vector3 to)
    {
        var pieces = MathF.Ceiling(Vector3.Distance(from, to) / k_Piece);
        var height = FloorBelow(from) ?? from.Y;
        for (var i = 1; i <= pieces; i++)
        {
            if (FloorBelow(Vector3.Lerp(from, to, i / pieces)) is not { } floor)
                continue;
            if (floor - height > k_Step)
                return true;
            height = floor;
        }
        return false;
    }

    private void StandOn(float floor)
    {
        m_StoodAt = Clock.GameTime;
        m_StoodOn = floor;
    }
}
