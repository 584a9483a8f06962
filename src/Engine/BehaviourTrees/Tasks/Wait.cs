namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Waits for some seconds of game time, then succeeds. Pauses of the tree don't count.</summary>
internal sealed class Wait : TreeTask
{
    public Shared<float> Seconds = 1;

    /// <summary>If given, each wait has a random length between <see cref="Seconds"/> and this.</summary>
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
