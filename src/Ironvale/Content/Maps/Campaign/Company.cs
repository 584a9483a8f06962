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

    /// <summary>Places squads that are the targets of a level. An arrow marks each squad.</summary>
    public static SceneObject PlaceTargets(params Squad[] squads)
    {
        var company = new SceneObject("Company");
        foreach (var squad in squads)
        {
            MissionMark? mark = null;
            var spawners = SpawnersOf(squad, company);
            foreach (var spawner in spawners)
            {
                spawner.onSpawn.Add(soldier =>
                {
                    Count(soldier, counts: true);
                    var health = soldier.Require<HealthCustom>();
                    if (spawner == spawners[0])
                    {
                        // Removes the arrow that is left from an earlier attempt.
                        mark.Alive()?.Object.Destroy();
                        mark = MissionArrow.Follow(health);
                    }
                    else
                    {
                        mark?.Targets.Add(health);
                    }
                });
            }
        }
        return company;
    }

    /// <summary>
    /// Sets whether an enemy that the player destroys counts in the objectives. It does if the enemy has an <see cref="Npc"/>,
    /// which an enemy from a pool may still have from its last use. Vehicles that are targets or bosses have a component derived
    /// from it, which this method leaves alone.
    /// </summary>
    public static void Count(SceneObject enemy, bool counts)
    {
        var known = enemy.GetAll<Npc>().FirstOrDefault(static npc => npc.GetType() == typeof(Npc));
        if (counts && known is null)
            enemy.Add<Npc>();
        else if (!counts)
            known?.Destroy();
    }

    private static NetworkSpawnSoldierAtPoint[] SpawnersOf(Squad squad, SceneObject company)
    {
        var camp = squad.Place();
        camp.SetParent(company);
        NetworkSpawnSoldierAtPoint[] spawners = [.. camp.GetAllInTree<NetworkSpawnSoldierAtPoint>(includeInactive: true)];
        foreach (var spawner in spawners)
            spawner.onSpawn.Add(static soldier => UnitOutline.Show(soldier, isEnemy: true));
        return spawners;
    }
}
