namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Runs one child after another until one succeeds. With a "watch" setting in the tree's file, an earlier child whose conditions
/// have become true interrupts the running one. This applies to conditions, and to sequences that begin with conditions.
/// </summary>
internal sealed class Selector : WatchingTask
{
    internal override TaskResult? Continue()
    {
        if (IsTestDue() && PreferEarlier() is not TaskResult.Running and var settled)
            return settled;
        while (Current < Children.Length)
        {
            if (Children[Current].Run() is not TaskResult.Failure and var result)
                return result;
            Current++;
            if (IsPaused)
                return TaskResult.Running;
        }
        return TaskResult.Failure;
    }

    /// <summary>
    /// Tests the earlier children. Returns Running when the selector goes on, either with an earlier child or with the current
    /// one; Success when an earlier condition has become true; and null when the whole tree was stopped.
    /// </summary>
    private TaskResult? PreferEarlier()
    {
        for (var i = 0; i < Current; i++)
        {
            var child = Children[i];
            var answer = child.IsCondition ? child.Run()
                : child is Sequence tested ? tested.TestConditions()
                : TaskResult.Failure;
            if (answer is null)
                return null;
            if (answer == TaskResult.Failure)
                continue;
            if (!Interrupt(Children[Current]))
                return null;
            if (child is not Sequence next)
                return TaskResult.Success;
            next.SkipConditions();
            Current = i;
            break;
        }
        return TaskResult.Running;
    }
}
