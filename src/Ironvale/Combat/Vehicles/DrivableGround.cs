using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Calculates where a land vehicle can be, considering ground, walls and gravity. The server uses this to check the positions
/// that clients report. Objects that can be destroyed or run over are no obstacles here, since they may be gone already on the
/// driver's device.
/// </summary>
/// <param name="vehicle">The vehicle that is checked.</param>
internal sealed partial class DrivableGround(LandVehicle vehicle)
{
    /// <summary>Metres by which the middle of a hull may lie below the surface on uneven ground.</summary>
    private const float k_Sunk = 0.5f;

    /// <summary>
    /// The greatest height in metres above the ground at which a vehicle may stand, such as on wrecks and crates.
    /// </summary>
    private const float k_Heap = 2.5f;

    /// <summary>Metres from the middle of a hull to its edge. A vehicle may stand with only its edge on something.</summary>
    private const float k_HalfHull = 2;

    /// <summary>
    /// The greatest upward speed in metres per second of a vehicle that a bump or a blast has thrown into the air.
    /// </summary>
    private const float k_Thrown = 4;

    private const float k_Deep = 1000;

    private const int k_Vehicles = 1 << GameLayers.Players | 1 << GameLayers.Vehicles;

    // Everything that carries a vehicle, except other vehicles.
    private static readonly int s_Floors = ~(k_Vehicles | 1 << GameLayers.IgnoreRaycast | Layers.Mask("weapon", "Mine"));

    private static readonly List<Collider> Near = [];

    private double m_LeftAt;
    private float m_LeftFrom;

    /// <summary>The greatest height at which an edge can hold the vehicle. It gets lower while the vehicle falls.</summary>
    private float m_HeldAt;

    /// <summary>Moves a place onto the map, above the ground, and not higher than the vehicle can have been thrown.</summary>
    public void Limit(ref Vector3 place)
    {
        place = PlayArea.Inside(place);
        if (FloorBelow(place) is not { } height)
            return;
        if (place.Y < height + k_Uneven)
        {
            // What can be pushed away is no step up a cliff.
            StandOn(place, MathF.Max(FloorBelow(place, GameLayers.Scenery) ?? height, MathF.Min(height, m_StoodOn)));
        }
        else if (EdgeNear(place, k_Uneven) is { } edge)
        {
            // A vehicle that has stopped on an edge or across a gap doesn't fall. It gets no higher by this.
            StandOn(place, MathF.Min(HeightOnEdge(place), edge));
        }
        else
            m_IsInAir = true;
        if (place.Y < height + k_Heap || StandsOnAnother(place))
        {
            place.Y = MathF.Max(place.Y, height - k_Sunk);
            Leave(place.Y);
            return;
        }
        var seconds = (float)(Clock.GameTime - m_LeftAt);
        var highest = m_LeftFrom + k_Thrown * seconds + Simulation.Gravity.Y * seconds * seconds / 2;
        if (MathF.Min(place.Y, highest) <= m_HeldAt && EdgeNear(place, k_Heap) is not null)
        {
            // The edge holds the vehicle or lets it sink, but doesn't lift it.
            place.Y = MathF.Min(place.Y, m_HeldAt);
            Leave(place.Y);
            return;
        }
        place.Y = MathF.Min(place.Y, MathF.Max(highest, height));
        m_HeldAt = MathF.Min(m_HeldAt, place.Y);
    }

    private static float? FloorBelow(Vector3 place) => FloorBelow(place, s_Floors);

    private static float? FloorBelow(Vector3 place, int floors) =>
        Probe.Ray(place + Vector3.UnitY * k_Step, -Vector3.UnitY, k_Deep, floors, out var floor, triggers: false)
            ? floor.Point.Y
            : null;

    /// <summary>
    /// Returns the height of what supports the edge of the hull, or of the slope against which it leans, though there may be
    /// nothing below its middle. Returns null if nothing there is at most this number of metres above or below the vehicle.
    /// </summary>
    private static float? EdgeNear(Vector3 place, float metres)
    {
        float? highest = null;
        for (var corner = 0; corner < 8; corner++)
        {
            var aside = Vector3.Transform(new Vector3(0, metres, k_HalfHull), Rotations.FromEuler(0, corner * 45, 0));
            if (Probe.Ray(place + aside, -Vector3.UnitY, 2 * metres, s_Floors, out var edge, triggers: false))
                highest = MathF.Max(highest ?? edge.Point.Y, edge.Point.Y);
        }
        return highest;
    }

    /// <summary>
    /// Whether the vehicle stands on another one. Clients could report that their vehicles lift each other, so the other one
    /// counts as standing on the ground below it.
    /// </summary>
    private bool StandsOnAnother(Vector3 place)
    {
        Probe.Overlap(place, k_HalfHull, k_Vehicles, Near, triggers: false);
        return Near.Exists(other => other.Entity != vehicle.Object && place.Y < TopFromGround(other) + k_Uneven);
    }

    private static float TopFromGround(Collider other)
    {
        var stands = other.Entity.Position;
        var ground = MathF.Max(FloorBelow(stands) ?? stands.Y, EdgeNear(stands, k_Heap) ?? float.NegativeInfinity);
        return MathF.Min(ground, stands.Y) + other.Bounds.Max.Y - stands.Y;
    }

    /// <summary>Records that the server has placed the vehicle here.</summary>
    public void Place(Vector3 place)
    {
        Leave(place.Y);
        StandOn(place, place.Y);
    }

    /// <summary>
    /// Records that the vehicle may stand at this height now. How high it can have been thrown is calculated from there.
    /// </summary>
    private void Leave(float height)
    {
        m_LeftAt = Clock.GameTime;
        m_LeftFrom = height;
        m_HeldAt = height;
    }
}
