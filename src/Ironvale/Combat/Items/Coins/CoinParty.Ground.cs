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
    /// The radius around a coin's path and the height above the ground that have to be free, in metres. Kerbs don't stop a coin,
    /// and it doesn't roll into a narrow gap.
    /// </summary>
    private const float k_Girth = 0.7f;
    private const float k_WallHeight = 1;

    /// <summary>The radius in metres within which the ground must be level below a coin.</summary>
    private const float k_CoinRadius = 0.3f;

    /// <summary>The layers of houses and rocks, and of the fence around the map.</summary>
    private const int k_Walls = 1 << GameLayers.Environment | 1 << GameLayers.IgnoreRaycast;

    /// <summary>
    /// The greatest difference in metres between the ground below the shower and the ground where a coin stops.
    /// </summary>
    private const float k_Step = 0.5f;

    private static readonly List<Collider> s_Solids = [];

    /// <param name="velocity">The velocity along the ground.</param>
    /// <param name="lifetime">Seconds for which the coin exists.</param>
    private Roll FindRoll(Vector3 velocity, float lifetime)
    {
        var speed = velocity.Length();
        var anywhere = new Roll([floorHeight, floorHeight], lifetime);
        if (speed < 0.01f)
            return anywhere;
        var direction = velocity / speed;
        var start = Position with { Y = floorHeight + k_WallHeight };
        // The coins of a tank that was destroyed in the water float on it, and may roll onto a flat beach.
        var floats = !IsLevelAt(start, onWater: false, out _);
        // If the shower itself isn't on level ground, its coins roll anywhere.
        if (floats && !IsLevelAt(start, onWater: true, out _))
            return anywhere;
        var free = speed * lifetime;
        if (Probe.Sphere(start, k_Girth, direction, free, k_Walls, out var wall, triggers: false))
            free = wall.Distance;
        // The wide sphere ignores a wall that it already touches at the start.
        if (Touches(start, k_Girth, k_Walls)
            && Probe.Sphere(start, k_CoinRadius, direction, free, k_Walls, out wall, triggers: false))
            free = wall.Distance;
        var parts = (int)(free / k_Stride) + 1;
        var floors = new List<float> { floorHeight };
        while (floors.Count <= parts)
        {
            var place = start + direction * (free * floors.Count / parts);
            // The place may be inside a rock, a house or a bridge.
            if (Touches(place, k_CoinRadius, GameLayers.Scenery) || !IsLevelAt(place, floats, out var height))
                break;
            floors.Add(height);
        }
        return new Roll(floors, free / parts / speed);
    }

    /// <summary>Returns the speed with which a coin rises at first, so that it doesn't fly into a bridge above the shower.</summary>
    private float LimitRise(float speed)
    {
        var start = Position with { Y = MathF.Max(Position.Y, floorHeight + k_CoinRadius) };
        var highest = speed * speed / (2 * m_gravity) + k_CoinRadius;
        return speed > 0 && Probe.Ray(start, Vector3.UnitY, highest, GameLayers.Scenery, out var ceiling, triggers: false)
            ? MathF.Sqrt(2 * m_gravity * MathF.Max(0, ceiling.Distance - k_CoinRadius))
            : speed;
    }

    private static bool Touches(Vector3 place, float radius, int layers)
    {
        Probe.Overlap(place, radius, layers, s_Solids, triggers: false);
        return s_Solids.Count > 0;
    }

    /// <param name="place">Any place at the height of the ground below the shower plus k_WallHeight.</param>
    /// <param name="onWater">Whether the surface of water counts as ground.</param>
    /// <param name="height">Receives the height of the ground.</param>
    private bool IsLevelAt(Vector3 place, bool onWater, out float height)
    {
        var isFound = Probe.Sphere(
            place, k_CoinRadius, -Vector3.UnitY, k_WallHeight + k_Step - k_CoinRadius, GameLayers.Scenery, out var ground,
            triggers: onWater);
        height = ground.Point.Y;
        return isFound && height < floorHeight + k_Step;
    }

    /// <summary>The way of a coin along the ground.</summary>
    /// <param name="Floors">The heights of the ground from the start to the place where the coin stops.</param>
    /// <param name="Interval">The seconds that the coin needs from one of these places to the next.</param>
    private sealed record Roll(IReadOnlyList<float> Floors, float Interval)
    {
        public float Seconds => (Floors.Count - 1) * Interval;

        /// <summary>Returns the height of the ground below the coin when it still rolls for a number of seconds.</summary>
        public float FloorAt(float secondsLeft)
        {
            if (secondsLeft <= 0)
                return Floors[^1];
            var place = MathF.Max(0, Floors.Count - 1 - secondsLeft / Interval);
            var before = Math.Min((int)place, Floors.Count - 2);
            return float.Lerp(Floors[before], Floors[before + 1], place - before);
        }
    }
}
