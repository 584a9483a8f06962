namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Runs one child after the other until one succeeds. When it watches, an earlier child whose conditions have come
/// true interrupts the running one: a condition, or a sequence that begins with some.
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

    /// <summary>Running when the children go on, with an earlier one or as before.</summary>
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
