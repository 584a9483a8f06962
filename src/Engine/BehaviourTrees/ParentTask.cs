namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A task that runs other tasks.</summary>
internal abstract class ParentTask : TreeTask
{
    internal TreeTask[] Children { get; set; } = [];

    /// <summary>Whether the task takes exactly one child.</summary>
    internal virtual bool HasOneChild => false;

    internal abstract override TaskResult? Continue();

    /// <summary>Ends a child early. Returns false when a callback of the child, such as OnEnd, stopped the whole tree.</summary>
    private protected bool Interrupt(TreeTask child)
    {
        var stops = StopCount;
        child.End();
        return StopCount == stops;
    }

    internal override void End()
    {
        if (!IsActive)
            return;
        foreach (var child in Children)
            child.End();
        base.End();
    }
}
