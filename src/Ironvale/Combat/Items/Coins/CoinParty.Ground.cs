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

    /// <summary>The layers of houses and rocks, and of the fence around the map.</summary>
    private const int k_Walls = 1 << GameLayers.Environment | 1 << GameLayers.IgnoreRaycast;

    /// <summary>
    /// The greatest difference in metres between the ground below the shower and the ground where a coin stops.
    /// </summary>
    private const float k_Step = 0.5f;

    /// <summary>Returns the seconds for which a coin rolls, and the height of the ground where it stops.</summary>
    /// <param name="velocity">The velocity along the ground.</param>
    /// <param name="lifetime">Seconds for which the coin exists.</param>
    private (float Time, float Floor) FindRoll(Vector3 velocity, float lifetime)
    {
        var speed = velocity.Length();
        var floor = floorHeight;
        if (speed < 0.01f)
            return (lifetime, floor);
        var direction = velocity / speed;
        var start = Position with { Y = floorHeight + k_WallHeight };
        // The coins of a tank that was destroyed in the water float on it, and may roll onto a flat beach.
        var floats = !IsLevelAt(start, onWater: false, out _);
        // If the shower itself isn't on level ground, its coins roll anywhere.
        if (floats && !IsLevelAt(start, onWater: true, out _))
            return (lifetime, floor);
        var free = speed * lifetime;
        if (Probe.Sphere(start, k_Girth, direction, free, k_Walls, out var wall, triggers: false))
            free = wall.Distance;
        for (var way = k_Stride; way < free + k_Stride; way += k_Stride)
        {
            if (!IsLevelAt(start + direction * MathF.Min(way, free), floats, out var height))
                return ((way - k_Stride) / speed, floor);
            floor = height;
        }
        return (free / speed, floor);
    }

    /// <param name="place">A place that is k_WallHeight above the ground below the shower.</param>
    /// <param name="onWater">Whether the surface of water counts as ground.</param>
    /// <param name="height">Receives the height of the ground.</param>
    private bool IsLevelAt(Vector3 place, bool onWater, out float height)
    {
        var isFound = Probe.Ray(
            place, -Vector3.UnitY, k_WallHeight + k_Step, GameLayers.Scenery, out var ground, triggers: onWater);
        height = ground.Point.Y;
        return isFound && height < floorHeight + k_Step;
    }
}
