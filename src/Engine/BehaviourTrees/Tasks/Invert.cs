namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Succeeds when its child fails, and the other way round.</summary>
internal sealed class Invert : ParentTask
{
    internal override bool HasOneChild => true;

    internal override bool IsCondition => Children[0].IsCondition;

    internal override TaskResult? Continue() => Children[0].Run() switch
    {
        TaskResult.Success => TaskResult.Failure,
        TaskResult.Failure => TaskResult.Success,
        var other => other,
    };
}
