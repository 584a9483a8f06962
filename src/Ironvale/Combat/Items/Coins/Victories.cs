namespace Ironvale.Combat.Items;

/// <summary>
/// The latest victories of this device's players. The coins for a victory arrive from the server a moment later, as an object that
/// doesn't know the killer, so it is recognised by its place.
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

    /// <summary>Returns who has just won at a place, once for each victory.</summary>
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
