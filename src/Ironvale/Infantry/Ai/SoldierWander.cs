using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Makes the soldier leave its mounted gun and end its idle animation, so that it can walk.</summary>
public sealed class SoldierWander : SoldierTask
{
    protected override void OnStart()
    {
        Soldier?.CancelAttachedWeapon();
        Soldier?.StandNotIdle();
    }

    protected override TaskResult OnTick() => TaskResult.Success;
}
