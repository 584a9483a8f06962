namespace Ironvale.Combat.Items;

/// <summary>
/// The places where this device's players have just destroyed an enemy. The enemy's coins arrive from the server a moment later
/// and don't name the killer, so the killer is found by the place of the coins.
/// </summary>
internal static class Victories
{
    private const float k_seconds = 2;
    private const float k_metres = 3;

    private static readonly List<(Vector3 Place, SceneObject Killer, double At)> s_latest = [];

    static Victories() => GameLoop.Resetting += s_latest.Clear;

    public static void Add(Vector3 place, SceneObject killer)
    {
        s_latest.RemoveAll(static one => Clock.HasPassed(one.At, k_seconds));
        s_latest.Add((place, killer, Clock.GameTime));
    }

    /// <summary>
    /// Returns the player's vehicle that has just destroyed an enemy at a place, or null. Each victory is returned once.
    /// </summary>
    public static SceneObject? Take(Vector3 place)
    {
        var index = s_latest.FindIndex(one =>
            !Clock.HasPassed(one.At, k_seconds) && Vector3.Distance(one.Place, place) < k_metres);
        if (index < 0)
            return null;
        var killer = s_latest[index].Killer;
        s_latest.RemoveAt(index);
        return killer;
    }
}
