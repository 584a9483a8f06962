namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Runs for some game time, not counting pauses of the tree, then succeeds.</summary>
internal sealed class Wait : TreeTask
{
    public Shared<float> Seconds = 1;

    /// <summary>When given, the time is drawn between <see cref="Seconds"/> and this at each start.</summary>
    public Shared<float>? AtMost;

    private float left;

    protected internal override void OnStart() =>
        left = AtMost is null ? Seconds.Value : RandomSource.Shared.Between(Seconds.Value, AtMost.Value);

    protected internal override TaskResult OnTick()
    {
        if (left < 0)
            return TaskResult.Success;
        left -= Clock.FrameTime;
        return TaskResult.Running;
    }
}
