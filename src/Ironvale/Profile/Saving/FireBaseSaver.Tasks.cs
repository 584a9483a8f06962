using Ironvale.Players;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    /// <summary>Returns whether a request to the cloud has succeeded, and logs why if it hasn't.</summary>
    public static bool LogTaskCompletion(Task task, string operation) => LogTaskCompletion(task, operation, out _);

    /// <param name="task">A request that has ended.</param>
    /// <param name="operation">The name of the operation for the log.</param>
    /// <param name="error">The reason why the cloud refused the request, if it did.</param>
    public static bool LogTaskCompletion(Task task, string operation, out CloudError error)
    {
        error = CloudError.None;
        if (task.IsCanceled)
            Log.Info($"{operation} canceled.");
        foreach (var failure in task.Exception?.Flatten().InnerExceptions ?? [])
        {
            if (failure is CloudException refusal)
                error = refusal.Error;
            if (error == CloudError.NotReachable)
            {
                Log.Info($"{operation}: {failure.Message}");
                continue;
            }
            Log.Error(
                $"{operation} encounted an error. {(failure is CloudException ? $"AuthError.{error}: " : "")}{failure.Message}");
        }
        return task.IsCompletedSuccessfully;
    }
}
