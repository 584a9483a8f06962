namespace Ironvale.MasterServer.Tests.Network;

/// <summary>Runs background work inside the call that requests it, so that tests needn't wait for other threads.</summary>
internal sealed class AtOnce : TaskScheduler
{
    protected override void QueueTask(Task task) => TryExecuteTask(task);

    protected override bool TryExecuteTaskInline(Task task, bool wasQueued) => TryExecuteTask(task);

    protected override IEnumerable<Task> GetScheduledTasks() => [];
}
