namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Succeeds when a variable has a value other than zero, false, an empty text or list, or a missing object.</summary>
internal sealed class IsSet : ConditionTask
{
    public Shared? Value;

    protected internal override TaskResult OnTick() => Value is { IsSet: true } ? TaskResult.Success : TaskResult.Failure;
}
