namespace Ironvale.Combat.Items;

/// <summary>
/// The places where this device's players have just destroyed an enemy. The enemy's coins arrive from the server a moment later
/// and don't name the killer, so the killer is found by the place of the coins.
/// </summary>
internal static class Victories
{
    private const float k_seconds = 2;
    private const float k_metres = 3;

    private static readonly List<(Vector3 Place, SceneObject Killer, bool IsFromAfar, double At)> s_latest = [];

    static Victories() => GameLoop.Resetting += s_latest.Clear;

    /// <param name="place">The place of the enemy.</param>
    /// <param name="killer">The player's vehicle.</param>
    /// <param name="isFromAfar">Whether the player collects the enemy's coins from any distance.</param>
    public static void Add(Vector3 place, SceneObject killer, bool isFromAfar)
    {
        s_latest.RemoveAll(static one => Clock.HasPassed(one.At, k_seconds));
        s_latest.Add((place, killer, isFromAfar, Clock.GameTime));
    }

    /// <summary>
    /// Returns the player's vehicle that has just destroyed an enemy at a place, or null, and whether it collects the coins from
    /// any distance. Each victory is returned once.
    /// </summary>
    public static (SceneObject? Killer, bool IsFromAfar) Take(Vector3 place)
    {
        var index = s_latest.FindIndex(one =>
            !Clock.HasPassed(one.At, k_seconds) && Vector3.Distance(one.Place, place) < k_metres);
        if (index < 0)
            return default;
        var (_, killer, isFromAfar, _) = s_latest[index];
        s_latest.RemoveAt(index);
        return (killer, isFromAfar);
    }
}
