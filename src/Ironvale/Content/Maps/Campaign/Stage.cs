using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Places a stage, one of the parts of a level that follow each other. The stage's units appear when it begins. The next stage
/// begins when the player has reached this one's objective. The level's rules decide whether the level is won.
/// </summary>
internal static class Stage
{
    /// <returns>
    /// The stage's object, which becomes active when the stage begins. A vehicle that is on the map earlier can be given this
    /// object, and then stands still until the stage begins.
    /// </returns>
    /// <param name="at">The place to which the player is led.</param>
    /// <param name="end">
    /// The objective that ends the stage. If it counts destroyed enemies, it should ask for as many as are marked with arrows.
    /// </param>
    /// <param name="units">
    /// The units of the stage. Units that are there from the beginning of the level aren't given here.
    /// </param>
    public static SceneObject Place(Vector3 at, Objective end, params SceneObject[] units) => Place(at, "", end, units);

    /// <returns>
    /// The stage's object, which becomes active when the stage begins. A vehicle that is on the map earlier can be given this
    /// object, and then stands still until the stage begins.
    /// </returns>
    /// <param name="at">The place to which the player is led.</param>
    /// <param name="task">
    /// The key of the text that describes the stage's task, or empty if the level's own goal describes it.
    /// </param>
    /// <param name="end">The objective that ends the stage.</param>
    /// <param name="units">
    /// The units of the stage. Units that are there from the beginning of the level aren't given here.
    /// </param>
    public static SceneObject Place(Vector3 at, string task, Objective end, params SceneObject[] units)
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
        return stage;
    }

    /// <summary>
    /// Makes vehicles and soldiers appear a moment after the beginning of the stage. <see cref="Later"/> finds places for them
    /// that the player doesn't see.
    /// </summary>
    private static void Delay(NetworkSpawner spawner)
    {
        if (spawner is not (NetworkSpawnVehicle or NetworkSpawnVehicleOther or NetworkSpawnSoldierAtPoint)
            || spawner.Object.Get<Later>() is not null)
            return;
        spawner.Enabled = false;
        spawner.Object.Add(new Later { Seconds = Later.Pause });
    }
}
