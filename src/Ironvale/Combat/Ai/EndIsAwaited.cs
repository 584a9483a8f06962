using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>Whether players are out of the round and wait for its end.</summary>
public sealed class EndIsAwaited : ConditionTask
{
    protected override TaskResult OnTick() =>
        GameManager.Instance?.rulesProcessor is { IsEndAwaited: true } ? TaskResult.Success : TaskResult.Failure;
}
