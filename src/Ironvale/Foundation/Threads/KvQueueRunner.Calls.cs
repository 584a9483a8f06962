namespace Ironvale.Foundation;

public sealed partial class KvQueueRunner
{
    // Cancelled while nobody is there to run what callers wait for.
    private static CancellationToken s_stopped = new(canceled: true);
    private readonly CancellationTokenSource m_stopped = new();

    /// <summary>
    /// Runs a function on the main thread and returns its result, from another thread after a wait for the next frame.
    /// Its failure is thrown here; so is an <see cref="OperationCanceledException"/> when the dispatcher stops first.
    /// </summary>
    public static T RunFuncOnGameThread<T>(Func<T> function)
    {
        if (isMainThread)
            return function();
        var token = s_stopped;
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        GameLoop.Post(() =>
        {
            if (token.IsCancellationRequested)
                return;
            try
            {
                answer.TrySetResult(function());
            }
            catch (Exception e)
            {
                answer.TrySetException(e);
            }
        });
        using (token.Register(() => answer.TrySetCanceled(token)))
            return answer.Task.GetAwaiter().GetResult();
    }
}
