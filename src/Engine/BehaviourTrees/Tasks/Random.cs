namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Runs one of its children, chosen at random at each start, and returns its result.</summary>
internal sealed class Random : ParentTask
{
    private int picked;

    protected internal override void OnStart() => picked = RandomSource.Shared.Whole(0, Children.Length);

    internal override TaskResult? Continue() => Children[picked].Run();
}
