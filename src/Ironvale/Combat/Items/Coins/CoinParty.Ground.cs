using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Items;

/// <summary>Coins come to rest before walls, water and slopes, alike on every peer: there a vehicle still reaches them.</summary>
public sealed partial class CoinParty
{
    /// <summary>Metres from one look at the ground to the next.</summary>
    private const float k_Stride = 1;

    /// <summary>
    /// Metres around and above its way that a coin needs free: kerbs don't stop it, and it lies in no gap between two walls.
    /// </summary>
    private const float k_Girth = 0.7f;
    private const float k_WallHeight = 1;

    /// <summary>Houses and rocks, and what keeps everybody on the map.</summary>
    private const int k_Walls = 1 << GameLayers.Environment | 1 << GameLayers.IgnoreRaycast;

    /// <summary>Metres between floor and ground at which a coin would hang in the air, or lie in the earth.</summary>
    private const float k_Step = 0.5f;

    /// <param name="velocity">Along the ground.</param>
    /// <param name="lifetime">Seconds for which the coin is there.</param>
    private float FindRollTime(Vector3 velocity, float lifetime)
    {
        var speed = velocity.Length();
        if (speed < 0.01f)
            return lifetime;
        var direction = velocity / speed;
        var start = Position with { Y = floorHeight + k_WallHeight };
        // What bursts where there is no ground sends them anywhere.
        if (!IsLevelAt(start))
            return lifetime;
        var free = speed * lifetime;
        if (Probe.Sphere(start, k_Girth, direction, free, k_Walls, out var wall, triggers: false))
            free = wall.Distance;
        for (var way = k_Stride; way < free; way += k_Stride)
        {
            if (!IsLevelAt(start + direction * way))
                return (way - k_Stride) / speed;
        }
        return free / speed;
    }

    private bool IsLevelAt(Vector3 place) =>
        Probe.Ray(
            place, -Vector3.UnitY, k_WallHeight + k_Step, 1 << GameLayers.Ground, out var ground, triggers: false)
        && ground.Point.Y < floorHeight + k_Step;
}
