namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Raises an event of the behaviour tree, with a value if one is given.</summary>
internal sealed class Raise : TreeTask
{
    public string Event = "";

    public Shared? Value;

    protected internal override TaskResult OnTick()
    {
        if (Value is null)
            Tree.Raise(Event);
        else
            Value.RaiseOn(Tree, Event);
        return TaskResult.Success;
    }
}
