using Ironvale.Combat.Damage;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Places a level's soldiers, and makes them count in its objectives.</summary>
internal static class Company
{
    public static SceneObject Place(params Squad[] squads) => Place(Role.Helper, squads);

    /// <summary>Places squads whose soldiers are the targets of a stage.</summary>
    public static SceneObject PlaceTargets(params Squad[] squads) => Place(Role.StageTarget, squads);

    /// <summary>
    /// Makes the destruction of an enemy count as its role says, by giving it an <see cref="Npc"/> component. Removes the one
    /// that a reused enemy may still have. The spawners of vehicles do the same for the level's targets and bosses.
    /// </summary>
    public static void Count(SceneObject enemy, Role role)
    {
        foreach (var known in enemy.GetAll<Npc>().Where(static npc => npc is not (TargetNpc or TargetBos)).ToList())
            known.Destroy();
        if (role == Role.StageTarget)
            enemy.Add<StageTarget>();
        else if (role == Role.Helper)
            enemy.Add<Npc>();
    }

    private static SceneObject Place(Role role, Squad[] squads)
    {
        var company = new SceneObject("Company");
        foreach (var squad in squads)
            squad.Place().SetParent(company);
        foreach (var spawner in company.GetAllInTree<NetworkSpawnSoldierAtPoint>(includeInactive: true))
        {
            spawner.onSpawn.Add(soldier =>
            {
                Count(soldier, role);
                if (role != Role.Helper)
                    MissionArrow.Follow(soldier.Require<HealthCustom>());
            });
        }
        return company;
    }
}
