namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Returns whether the task succeeded. If not, the reason is logged.</summary>
    /// <param name="task">A task that has ended.</param>
    /// <param name="operation">The name of the operation in the log.</param>
    public static bool LogCompletion(Task task, string operation)
    {
        if (task.IsCanceled)
            Log.Info($"{operation} canceled.");
        foreach (var error in task.Exception?.Flatten().InnerExceptions ?? [])
            Log.Error($"{operation} encounted an error. {error.Message}");
        return task.IsCompletedSuccessfully;
    }
}
