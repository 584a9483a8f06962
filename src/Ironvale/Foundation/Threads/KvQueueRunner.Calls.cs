namespace Ironvale.Foundation;

public sealed partial class KvQueueRunner
{
    // Cancelled while no KvQueueRunner exists, so that callers on other threads fail instead of waiting for ever.
    private static CancellationToken s_stopped = new(canceled: true);
    private readonly CancellationTokenSource m_stopped = new();

    /// <summary>
    /// Runs a function on the main thread and returns its result. A call from another thread waits for the next frame. The caller
    /// gets the function's exceptions, or an <see cref="OperationCanceledException"/> if the KvQueueRunner stops first.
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
