namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Picks one child at each start; its result is the picked one's.</summary>
internal sealed class Random : ParentTask
{
    private int picked;

    protected internal override void OnStart() => picked = RandomSource.Shared.Whole(0, Children.Length);

    internal override TaskResult? Continue() => Children[picked].Run();
}
