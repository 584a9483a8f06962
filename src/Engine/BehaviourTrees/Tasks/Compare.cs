namespace Ironvale.Engine.BehaviourTrees;

internal enum Comparison { Equal, Different, Below, Above }

/// <summary>Compares a variable with another one or with a fixed value.</summary>
internal sealed class Compare : ConditionTask
{
    public Shared? Value;

    /// <summary>Below and Above need a type that has an order, such as a number.</summary>
    public Comparison Is;

    [SameKindAs(nameof(Value))] public Shared? To;

    protected internal override TaskResult OnTick()
    {
        var holds = Is switch
        {
            Comparison.Equal => Value!.HasSameValue(To!),
            Comparison.Different => !Value!.HasSameValue(To!),
            Comparison.Below => Value!.CompareTo(To!) < 0,
            _ => Value!.CompareTo(To!) > 0,
        };
        return holds ? TaskResult.Success : TaskResult.Failure;
    }
}
