using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether the unit has more health than a limit.</summary>
public sealed class HaveHealt : ConditionTask
{
    public Shared<float> minHealt = 40;

    protected override TaskResult OnTick() =>
        Object.Get<IHealth>()?.currentHealth > minHealt.Value ? TaskResult.Success : TaskResult.Failure;
}
