using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// A part of a level's story. Its units come when it begins, and the next one begins when it is over; the rules' own objectives
/// decide the level.
/// </summary>
internal static class Stage
{
    /// <summary>Seconds from a stage's beginning until the picture is back at the player alone.</summary>
    private const float Pause = 1.2f;

    /// <param name="at">Where the player is led.</param>
    /// <param name="end">When it is over. Only kills by the player count, so it may ask for fewer than there are.</param>
    /// <param name="units">None if they are there from the beginning of the level.</param>
    public static void Place(Vector3 at, Objective end, params SceneObject[] units) => Place(at, "", end, units);

    /// <param name="at">Where the player is led.</param>
    /// <param name="task">Key of the text that names what counts; empty where the level's goal says it.</param>
    /// <param name="end">When it is over.</param>
    /// <param name="units">None if they are there from the beginning of the level.</param>
    public static void Place(Vector3 at, string task, Objective end, params SceneObject[] units)
    {
        var stage = new SceneObject("Stage") { Position = at, Active = false };
        foreach (var unit in units)
        {
            unit.SetParent(stage);
            foreach (var spawner in unit.GetAllInTree<NetworkSpawner>(includeInactive: true))
                Delay(spawner);
        }
        if (end is KillBos)
            stage.Add<PlayBosMusic>();
        stage.Add(new ObjetiveArea { objectives = [stage.Add(end)], Task = task });
    }

    /// <summary>Lets vehicles and soldiers appear where the player can't see it.</summary>
    private static void Delay(NetworkSpawner spawner)
    {
        if (spawner is not (NetworkSpawnVehicle or NetworkSpawnVehicleOther or NetworkSpawnSoldierAtPoint)
            || spawner.Object.Get<Later>() is not null)
            return;
        spawner.Enabled = false;
        spawner.Object.Add(new Later { Seconds = Pause });
    }
}
