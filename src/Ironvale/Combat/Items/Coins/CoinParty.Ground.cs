using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Items;

/// <summary>
/// A shower of coins. This part stops the coins in front of walls, water and slopes, so that vehicles can reach them. The result
/// is the same on the server and all clients.
/// </summary>
public sealed partial class CoinParty
{
    /// <summary>Metres between two checks of the ground.</summary>
    private const float k_Stride = 1;

    /// <summary>
    /// A sphere of this radius, at the height k_WallHeight above the ground, has to fit through everywhere on a coin's way. So
    /// kerbs don't stop a coin, and it doesn't roll into a narrow gap. Both values are in metres.
    /// </summary>
    private const float k_Girth = 0.7f;
    private const float k_WallHeight = 1;

    /// <summary>The radius in metres of a coin.</summary>
    private const float k_CoinRadius = 0.3f;

    /// <summary>The height in metres up to which the shower looks for a bridge above it. No coin flies higher.</summary>
    private const float k_Ceiling = 10;

    /// <summary>The layers of houses and rocks, and of the fence around the map.</summary>
    private const int k_Walls = 1 << GameLayers.Environment | 1 << GameLayers.IgnoreRaycast;

    /// <summary>
    /// The greatest difference in height, in metres, between the ground below the shower and the ground on a coin's way.
    /// </summary>
    private const float k_Step = 0.5f;

    private static readonly List<Collider> s_Solids = [];

    // What surrounds the place of the shower, which is the same for all of its coins.
    private bool m_isLevel;
    private bool m_floats;
    private bool m_isInside;
    private float m_ceiling;

    private Vector3 Start => Position with { Y = floorHeight + k_WallHeight };

    /// <summary>Looks around the place of the shower before its first coin comes out.</summary>
    private void LookAround()
    {
        // The coins of a tank that was destroyed in the water float on it, and may roll onto a flat beach.
        m_floats = !IsLevelAt(Start, onWater: false, out _);
        m_isLevel = !m_floats || IsLevelAt(Start, onWater: true, out _);
        m_isInside = Touches(Start);
        var lowest = Position with { Y = MathF.Max(Position.Y, floorHeight + k_CoinRadius) };
        m_ceiling = Probe.Ray(lowest, Vector3.UnitY, k_Ceiling, GameLayers.Scenery, out var ceiling, triggers: false)
            ? MathF.Max(0, ceiling.Distance - k_CoinRadius)
            : float.PositiveInfinity;
    }

    /// <param name="velocity">The velocity along the ground.</param>
    /// <param name="lifetime">Seconds for which the coin exists.</param>
    private Roll FindRoll(Vector3 velocity, float lifetime)
    {
        var speed = velocity.Length();
        // If the shower itself isn't on level ground, its coins roll anywhere.
        if (speed < 0.01f || !m_isLevel)
            return new Roll(Vector3.Zero, 1, lifetime, [floorHeight, floorHeight]);
        var direction = velocity / speed;
        var free = FindFreeWay(k_Girth, direction, speed * lifetime, k_Walls);
        // The wide sphere misses walls that it already touches at the start, and it isn't stopped by rising ground. So the way is
        // tested again with a sphere of the coin's size.
        free = FindFreeWay(k_CoinRadius, direction, free, k_Walls | GameLayers.Scenery);
        var parts = (int)(free / k_Stride) + 1;
        return new Roll(direction * (free / parts), parts, free / parts / speed, [floorHeight]);
    }

    /// <summary>
    /// Whether a coin still rolls after a number of seconds. The ground is searched only as far as the coin has come, because
    /// most coins are collected soon.
    /// </summary>
    private bool IsFree(Roll roll, float seconds)
    {
        while (!roll.IsStopped && seconds >= roll.Seconds)
        {
            var place = Start + roll.Stride * roll.Floors.Count;
            // The spheres also miss a rock, a house or a bridge that they touch at the start, so each place is tested for them.
            if (roll.Floors.Count > roll.Parts || (m_isInside && Touches(place)) || !IsLevelAt(place, m_floats, out var height))
                roll.IsStopped = true;
            else
                roll.Floors.Add(height);
        }
        return !roll.IsStopped;
    }

    /// <summary>Returns the metres that a sphere moves from the start before it touches something.</summary>
    private float FindFreeWay(float radius, Vector3 direction, float length, int layers) =>
        Probe.Sphere(Start, radius, direction, length, layers, out var wall, triggers: false) ? wall.Distance : length;

    /// <summary>
    /// Returns the speed with which a coin rises at first, so that it doesn't fly into a bridge above the shower.
    /// </summary>
    private float LimitRise(float speed) => MathF.Min(speed, MathF.Sqrt(2 * m_gravity * m_ceiling));

    private static bool Touches(Vector3 place)
    {
        Probe.Overlap(place, k_CoinRadius, GameLayers.Scenery, s_Solids, triggers: false);
        return s_Solids.Count > 0;
    }

    /// <param name="place">Any place at the height of the ground below the shower plus k_WallHeight.</param>
    /// <param name="onWater">Whether the surface of water counts as ground.</param>
    /// <param name="height">Receives the height of the ground.</param>
    private bool IsLevelAt(Vector3 place, bool onWater, out float height)
    {
        var isFound = Probe.Ray(
            place, -Vector3.UnitY, k_WallHeight + k_Step, GameLayers.Scenery, out var ground, triggers: onWater);
        height = ground.Point.Y;
        return isFound && height < floorHeight + k_Step;
    }

    /// <summary>The way of a coin along the ground.</summary>
    /// <param name="Stride">The way from one place where the ground is searched to the next.</param>
    /// <param name="Parts">The number of such ways until the coin meets something or disappears.</param>
    /// <param name="Interval">The seconds that the coin needs for each.</param>
    /// <param name="Floors">The heights of the ground from the start to the last place that was searched.</param>
    private sealed record Roll(Vector3 Stride, int Parts, float Interval, List<float> Floors)
    {
        /// <summary>Whether the coin lies at the last of its places.</summary>
        public bool IsStopped { get; set; }

        /// <summary>The seconds that the coin needs to the last place that was searched.</summary>
        public float Seconds => (Floors.Count - 1) * Interval;

        /// <summary>Returns the height of the ground where the coin is after a number of seconds.</summary>
        public float FloorAt(float seconds)
        {
            if (seconds >= Seconds)
                return Floors[^1];
            var place = seconds / Interval;
            var before = Math.Min((int)place, Floors.Count - 2);
            return float.Lerp(Floors[before], Floors[before + 1], place - before);
        }
    }
}
