namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Runs one child after another until one fails. If <see cref="WatchingTask.Watch"/> is set, the conditions at the beginning are
/// tested again while later children run, and the sequence fails when one is no longer true.
/// </summary>
internal sealed class Sequence : WatchingTask
{
    private bool isTested;

    protected internal override void OnStart()
    {
        base.OnStart();
        while (isTested && Current < Children.Length && Children[Current].IsCondition)
            Current++;
        isTested = false;
    }

    internal override TaskResult? Continue()
    {
        if (IsTestDue() && TestConditions(Current) is not TaskResult.Success and var broken)
            return broken;
        while (Current < Children.Length)
        {
            if (Children[Current].Run() is not TaskResult.Success and var result)
                return result;
            Current++;
            if (IsPaused)
                return TaskResult.Running;
        }
        return TaskResult.Success;
    }

    /// <summary>Tests the conditions at the beginning of the sequence. Returns Failure when there are none.</summary>
    internal TaskResult? TestConditions(int before = int.MaxValue)
    {
        TaskResult? result = TaskResult.Failure;
        for (var i = 0; i < before && i < Children.Length && Children[i].IsCondition; i++)
        {
            result = Children[i].Run();
            if (result != TaskResult.Success)
                break;
        }
        return result;
    }

    /// <summary>Makes the next start skip the conditions, because they have just been tested.</summary>
    internal void SkipConditions() => isTested = true;
}
