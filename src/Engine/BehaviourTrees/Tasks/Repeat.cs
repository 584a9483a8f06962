namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Runs its child repeatedly, at most once per frame, and then succeeds.</summary>
internal sealed class Repeat : ParentTask
{
    /// <summary>How many times the child runs; 0 is without end.</summary>
    public Shared<int> Times = 0;

    /// <summary>The child's result that ends the repetition early. Null if neither result does.</summary>
    public TaskResult? Until;

    private int done;

    internal override bool HasOneChild => true;

    protected internal override void OnStart() => done = 0;

    internal override TaskResult? Continue()
    {
        var result = Children[0].Run();
        if (result is null or TaskResult.Running)
            return result;
        done++;
        return result == Until || done == Times.Value ? TaskResult.Success : TaskResult.Running;
    }
}
