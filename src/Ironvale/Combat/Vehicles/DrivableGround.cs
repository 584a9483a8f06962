using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// On the server: where ground, walls and gravity let a land vehicle be. What can be broken or run over is no obstacle here,
/// since it may be gone for the driver already.
/// </summary>
/// <param name="vehicle">That is looked after.</param>
internal sealed class DrivableGround(SceneObject vehicle)
{
    /// <summary>Metres above a vehicle's place: what is lower is no wall.</summary>
    private const float k_Step = 1;

    /// <summary>Metres by which the middle of a hull may lie in the ground, as where that rises and falls below it.</summary>
    private const float k_Sunk = 0.5f;

    /// <summary>Metres above the ground on which a vehicle may stand: on wrecks, crates and others.</summary>
    private const float k_Heap = 2.5f;

    /// <summary>Metres from the middle of a hull to what may hold it at its edge.</summary>
    private const float k_HalfHull = 2;

    /// <summary>Metres per second upward that a vehicle has at most when a bump or a blast throws it higher than that.</summary>
    private const float k_Thrown = 4;

    /// <summary>Metres from the end of a way to the place that it is for, since ways keep off the walls.</summary>
    private const float k_Beside = 2.5f;

    private const float k_Deep = 1000;

    /// <summary>The layers of what neither breaks nor moves.</summary>
    public const int k_Solid = 1 << GameLayers.Ground | 1 << GameLayers.Environment;

    // The fence around a map, which shots don't see, has the other one.
    private const int k_Walls = k_Solid | 1 << GameLayers.IgnoreRaycast;

    private const int k_Vehicles = 1 << GameLayers.Players | 1 << GameLayers.Vehicles;

    // All that carries a vehicle, but for others.
    private static readonly int s_Floors = ~(k_Vehicles | 1 << GameLayers.IgnoreRaycast | Layers.Mask("weapon", "Mine"));

    private static readonly List<Collider> Near = [];

    private static readonly NavigationPath Path = new();

    private double m_LeftAt;
    private float m_LeftFrom;

    public static bool IsWallBetween(Vector3 from, Vector3 to)
    {
        var way = to - from;
        return way.LengthSquared() > 1e-6f
            && Probe.Ray(from + Vector3.UnitY * k_Step, way, way.Length(), k_Walls, out _, triggers: false);
    }

    /// <summary>Metres to a place behind a wall; infinite if nobody can drive there.</summary>
    public static float WayAround(Vector3 from, Vector3 to) =>
        NavigationMesh.Current.FindPath(from, to, Path) == PathStatus.Complete
            && Vector3.Distance(Path.Corners[^1], to) < k_Beside
            ? MathF.Max(Path.Length, Vector3.Distance(from, to))
            : float.PositiveInfinity;

    /// <summary>Brings a place onto the map and between the ground and where a vehicle can have been thrown.</summary>
    public void Limit(ref Vector3 place)
    {
        place = PlayArea.Inside(place);
        if (!Probe.Ray(place + Vector3.UnitY * k_Step, -Vector3.UnitY, k_Deep, s_Floors, out var ground, triggers: false))
            return;
        var height = ground.Point.Y;
        if (place.Y < height + k_Heap || HangsOverEdge(place) || StandsOnAnother(place))
        {
            place.Y = MathF.Max(place.Y, height - k_Sunk);
            Leave(place.Y);
            return;
        }
        var seconds = (float)(Clock.GameTime - m_LeftAt);
        var highest = m_LeftFrom + k_Thrown * seconds + Simulation.Gravity.Y * seconds * seconds / 2;
        place.Y = MathF.Min(place.Y, MathF.Max(highest, height));
    }

    /// <summary>Below the middle there may be nothing, while the hull's edge stands on something or lies against a slope.</summary>
    private static bool HangsOverEdge(Vector3 place)
    {
        for (var corner = 0; corner < 8; corner++)
        {
            var aside = Vector3.Transform(new Vector3(0, k_Heap, k_HalfHull), Rotations.FromEuler(0, corner * 45, 0));
            if (Probe.Ray(place + aside, -Vector3.UnitY, 2 * k_Heap, s_Floors, out _, triggers: false))
                return true;
        }
        return false;
    }

    /// <summary>Some climb onto others, which may stand on a heap themselves.</summary>
    private bool StandsOnAnother(Vector3 place)
    {
        Probe.Overlap(place, k_HalfHull, k_Vehicles, Near, triggers: false);
        return Near.Exists(other => other.Entity != vehicle);
    }

    /// <summary>The vehicle is on the ground, or was put somewhere, at this height.</summary>
    public void Leave(float height)
    {
        m_LeftAt = Clock.GameTime;
        m_LeftFrom = height;
    }
}
