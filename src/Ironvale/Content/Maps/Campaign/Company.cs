using Ironvale.Combat.Damage;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Makes soldiers and guards count in the level's objectives though they are not its targets.</summary>
internal static class Company
{
    private static readonly Color Shape = Color.FromRgb(0xA82A1C);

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

    /// <summary>
    /// The same for squads that the level's task is about: an arrow stays above each until its last soldier has fallen.
    /// </summary>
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
                        // The one of the last play.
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

    /// <summary>Says whether an enemy that is not a target counts. The pool may return one that has counted before.</summary>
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
            spawner.onSpawn.Add(ShowBehindHouses);
        return spawners;
    }

    /// <summary>Where a house hides a soldier, the player sees his shape, as that of an enemy's tank.</summary>
    private static void ShowBehindHouses(SceneObject soldier)
    {
        if (soldier.Get<ModelOutline>() is { } known)
        {
            known.Enabled = true;
            return;
        }
        var shape = soldier.Add(new ModelOutline { Width = 0, Shade = Shape });
        soldier.Require<HealthCustom>().onDeath += (_, _) => shape.Enabled = false;
    }
}
