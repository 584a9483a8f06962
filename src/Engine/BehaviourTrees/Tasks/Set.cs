/*
 * Copies To into Variable within one tick; CopyFrom casts, so both must have the same type.
 */
namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Sets a variable.</summary>
internal sealed class Set : TreeTask
{
    public Shared? Variable;

    [SameKindAs(nameof(Variable))] public Shared? To;

    protected internal override TaskResult OnTick()
    {
        Variable!.CopyFrom(To!);
        return TaskResult.Success;
    }
}
