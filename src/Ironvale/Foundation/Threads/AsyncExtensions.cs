namespace Ironvale.Foundation;

public static class AsyncExtensions
{
    /// <summary>Waits for the task's result until the token is cancelled. The task itself goes on.</summary>
    public static Task<T> WithCancellation<T>(this Task<T> task, CancellationToken token) => task.WaitAsync(token);
}
