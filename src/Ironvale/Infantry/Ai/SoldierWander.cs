using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Has the soldier leave the gun that he mans, and whatever he does idly.</summary>
public sealed class SoldierWander : SoldierTask
{
    protected override void OnStart()
    {
        Soldier?.CancelAttachedWeapon();
        Soldier?.StandNotIdle();
    }

    protected override TaskResult OnTick() => TaskResult.Success;
}
