using Ironvale.Combat.Mines;
using Ironvale.Engine.Physics;

namespace Ironvale.Match;

/// <summary>Tells what would be wrong with a place for a tank that appears there.</summary>
internal static class FirmGround
{
    // Half the width of a tank, and the greatest difference in height of the ground below it, both in metres.
    private const float k_Girth = 2;
    private const float k_Step = 0.8f;

    // Lower ground than this, in metres, belongs to a gorge, quarry or lake on every map.
    private const float k_Low = -0.5f;

    // The least distance in metres between the tank's place and a mine.
    private const float k_MineRoom = 5;

    // Two vehicles whose middles are at least this many metres apart don't touch, however they are turned.
    private const float k_VehicleRoom = 5.5f;

    /// <summary>Whether a place lies in a gorge, quarry or lake.</summary>
    public static bool IsLow(Vector3 place) => place.Y < k_Low;

    /// <summary>Whether a tank that appears at a place would be close to a mine.</summary>
    public static bool HasMine(Vector3 place) =>
        MineActivation.s_List.Exists(mine => Vector3.Distance(mine.Position, place) < k_MineRoom);

    /// <summary>Whether a vehicle that appears at a place could stand in another one.</summary>
    /// <param name="place">The place.</param>
    /// <param name="comer">The vehicle that appears, if it is in the match already.</param>
    public static bool HasVehicle(Vector3 place, SceneObject? comer = null) => GameManager.s_Vehicles.Exists(one =>
        one != comer && one.ActiveInTree && Vector3.Distance(one.Position, place) < k_VehicleRoom);

    /// <summary>Whether there is ground below all corners of a tank. Ice may have broken since a tank stood there.</summary>
    public static bool Bears(Vector3 place)
    {
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0, 0), (1, 1), (1, -1), (-1, 1), (-1, -1)])
        {
            var above = place + new Vector3(x * k_Girth, k_Step, z * k_Girth);
            if (!Probe.Ray(above, -Vector3.UnitY, 2 * k_Step, GameLayers.Scenery, out _, triggers: false))
                return false;
        }
        return true;
    }
}
