namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Ticks in each frame all children that haven't succeeded yet. It succeeds when all have. When one fails, it ends the others and
/// fails.
/// </summary>
internal sealed class Parallel : ParentTask
{
    /// <summary>Whether the task ends as soon as any child ends, with the result of that child.</summary>
    public bool FirstDecides;

    private bool[] finished = [];

    protected internal override void OnStart()
    {
        if (finished.Length != Children.Length)
            finished = new bool[Children.Length];
        Array.Clear(finished);
    }

    internal override TaskResult? Continue()
    {
        var left = 0;
        for (var i = 0; i < Children.Length; i++)
        {
            if (finished[i])
                continue;
            var result = Children[i].Run();
            if (result is null or TaskResult.Failure || (FirstDecides && result == TaskResult.Success))
                return result;
            if (result == TaskResult.Success)
                finished[i] = true;
            else
                left++;
            if (IsPaused)
                return TaskResult.Running;
        }
        return left > 0 ? TaskResult.Running : TaskResult.Success;
    }
}
