namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Runs its child again and again, at most once per frame. Succeeds when it is done.</summary>
internal sealed class Repeat : ParentTask
{
    /// <summary>0 means for ever.</summary>
    public Shared<int> Times = 0;

    /// <summary>The child's result that ends the repetition, if any.</summary>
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
