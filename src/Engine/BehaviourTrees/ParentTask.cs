namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A task that runs others.</summary>
internal abstract class ParentTask : TreeTask
{
    internal TreeTask[] Children { get; set; } = [];

    /// <summary>Whether it is there for exactly one child.</summary>
    internal virtual bool HasOneChild => false;

    internal abstract override TaskResult? Continue();

    /// <summary>Ends a child early. False when a hook stopped the whole tree by that.</summary>
    private protected bool Interrupt(TreeTask child)
    {
        var stops = StopCount;
        child.End();
        return StopCount == stops;
    }

    /// <summary>What runs below ends first.</summary>
    internal override void End()
    {
        if (!IsActive)
            return;
        foreach (var child in Children)
            child.End();
        base.End();
    }
}
