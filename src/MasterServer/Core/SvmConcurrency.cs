namespace Ironvale.MasterServer.Core;

public sealed class SvmConcurrency
{
    /// <summary>Runs it at once, on the calling thread.</summary>
    public void RunOnThreadPool(Action action) => action();

    /// <summary>Any thread may call it; the action runs at the start of the next frame.</summary>
    public void RunOnMainThread(Action action) => GameLoop.Post(action);
}
