using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// A part of a level's story. Its units come when it begins, and the next one begins when it is over; the rules' own objectives
/// decide the level.
/// </summary>
internal static class Stage
{
    /// <param name="at">Where the player is led.</param>
    /// <param name="end">When it is over. Nobody but the player makes kills count, so it asks for no more than are sure.</param>
    /// <param name="units">None if they are there from the beginning of the level.</param>
    public static void Place(Vector3 at, Objective end, params SceneObject[] units)
    {
        var stage = new SceneObject("Stage") { Position = at, Active = false };
        foreach (var unit in units)
            unit.SetParent(stage);
        if (end is KillBos)
            stage.Add<PlayBosMusic>();
        stage.Add(new ObjetiveArea { objectives = [stage.Add(end)] });
    }
}
