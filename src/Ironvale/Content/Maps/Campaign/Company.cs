using Ironvale.Combat.Damage;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Places a level's soldiers, and makes them count in its objectives.</summary>
internal static class Company
{
    public static SceneObject Place(params Squad[] squads)
    {
        var company = new SceneObject("Company");
        foreach (var squad in squads)
        {
            foreach (var spawner in SpawnersOf(squad, company))
                spawner.onSpawn.Add(static soldier => Count(soldier, counts: true));
        }
        return company;
    }

    /// <summary>Places squads whose soldiers are the targets of a stage. An arrow marks each soldier.</summary>
    public static SceneObject PlaceTargets(params Squad[] squads)
    {
        var company = new SceneObject("Company");
        foreach (var squad in squads)
        {
            foreach (var spawner in SpawnersOf(squad, company))
            {
                spawner.onSpawn.Add(static soldier =>
                {
                    Count(soldier, counts: true, isStageTarget: true);
                    MissionArrow.Follow(soldier.Require<HealthCustom>());
                });
            }
        }
        return company;
    }

    /// <summary>
    /// Sets whether the destruction of an enemy counts in the objectives, by giving it an <see cref="Npc"/> component or none.
    /// Removes the component that a reused enemy may still have. Those of the level's targets and bosses stay.
    /// </summary>
    /// <param name="enemy">The enemy.</param>
    /// <param name="counts">Whether it counts when the player destroys it.</param>
    /// <param name="isStageTarget">Whether it is also a target of its stage.</param>
    public static void Count(SceneObject enemy, bool counts, bool isStageTarget = false)
    {
        foreach (var known in enemy.GetAll<Npc>().Where(static npc => npc is not (TargetNpc or TargetBos)).ToList())
            known.Destroy();
        if (isStageTarget)
            enemy.Add<StageTarget>();
        else if (counts)
            enemy.Add<Npc>();
    }

    private static NetworkSpawnSoldierAtPoint[] SpawnersOf(Squad squad, SceneObject company)
    {
        var camp = squad.Place();
        camp.SetParent(company);
        return [.. camp.GetAllInTree<NetworkSpawnSoldierAtPoint>(includeInactive: true)];
    }
}
