namespace Ironvale.Net;

/// <summary>The space in which objects of a match can be. Poses from other machines that lie outside are refused.</summary>
public sealed class PlayArea : Singleton<PlayArea>
{
    private const float k_Lowest = -100;
    private const float k_Highest = 500;

    /// <summary>The rectangle that the map covers, seen from above: x and z.</summary>
    public Rect Ground { get; set; }

    /// <summary>Whether a vehicle that a client drives can be at this place. Without a map every place is allowed.</summary>
    public static bool HasRoomForDriver(Vector3 place) => IsNear(place, margin: 50);

    /// <summary>Returns the nearest place on the map, at the same height.</summary>
    public static Vector3 Inside(Vector3 place) => Instance is not { Ground: var ground }
        ? place
        : new Vector3(
            Math.Clamp(place.X, ground.X, ground.X + ground.Width), place.Y,
            Math.Clamp(place.Z, ground.Y, ground.Y + ground.Height));

    /// <summary>
    /// Whether any object can be at this place. Jets come from far outside the map, and unused objects wait at the parking place.
    /// </summary>
    public static bool HasRoom(Vector3 place) =>
        IsNear(place, margin: 2000) || Vector3.Distance(place, GameConsts.k_parkPos) < 100;

    private static bool IsNear(Vector3 place, float margin) =>
        Instance is not { Ground: var ground }
        || (place.X > ground.X - margin && place.X < ground.X + ground.Width + margin
            && place.Z > ground.Y - margin && place.Z < ground.Y + ground.Height + margin
            && place.Y > k_Lowest - margin && place.Y < k_Highest + margin);
}
