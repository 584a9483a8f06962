namespace Ironvale.MasterServer.Core;

/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class SvmConcurrency
{
    /// <summary>Despite its name, runs the action immediately, on the calling thread.</summary>
    public void RunOnThreadPool(Action action) => action();

    /// <summary>Runs the action on the main thread, at the start of a later frame. Any thread may call it.</summary>
    public void RunOnMainThread(Action action) => GameLoop.Post(action);
}
