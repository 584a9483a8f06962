using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Whether the soldier mans a gun that stands on the battlefield, or walks to one.</summary>
public sealed class SoldierInAttachedWeapon : ConditionTask
{
    protected override TaskResult OnTick() =>
        Object.Get<Soldier>() is { inAttachedWeapon: true } ? TaskResult.Success : TaskResult.Failure;
}
