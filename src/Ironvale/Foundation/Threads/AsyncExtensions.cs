namespace Ironvale.Foundation;

public static class AsyncExtensions
{
    /// <summary>Waits for the task's result, or no longer when the token is cancelled; the task itself goes on.</summary>
    public static Task<T> WithCancellation<T>(this Task<T> task, CancellationToken token) => task.WaitAsync(token);
}
