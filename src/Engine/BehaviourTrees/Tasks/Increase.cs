/*
 * Adds By to Variable once per run and succeeds in the same tick; a negative By subtracts.
 */
namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Adds a number to a variable.</summary>
internal sealed class Increase : TreeTask
{
    public Shared<int> Variable = 0;

    public Shared<int> By = 1;

    protected internal override TaskResult OnTick()
    {
        Variable.Value += By.Value;
        return TaskResult.Success;
    }
}
