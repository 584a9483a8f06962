/*
 * Asks the soldier to leave its idle animation once, then checks the animator's idle layer on each
 * tick and restores the weapon when a neutral state is reached.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Makes a soldier end the idle animation and hold the weapon again.</summary>
public sealed class SoldierStandup : SoldierTask
{
    protected override void OnStart() => Soldier?.StandNotIdle();

    protected override TaskResult OnTick()
    {
        if (Soldier is not { } soldier)
            return TaskResult.Failure;
        // Without an animator the name is null, which matches neither state, so the task keeps
        // running.
        if (soldier.animator?.StateOn(GameConstsAnime.c_LayierIdle).Name
            is not (GameConstsAnime.c_IsNameAnimeNotIdle or GameConstsAnime.c_IsNameAnimeIdle))
            return TaskResult.Running;
        soldier.RestoreAnimeWeapon();
        return TaskResult.Success;
    }
}
