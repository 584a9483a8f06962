namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Whether the task succeeded; if not, the log says why.</summary>
    /// <param name="task">One that has ended.</param>
    /// <param name="operation">What the log calls it.</param>
    public static bool LogCompletion(Task task, string operation)
    {
        if (task.IsCanceled)
            Log.Info($"{operation} canceled.");
        foreach (var error in task.Exception?.Flatten().InnerExceptions ?? [])
            Log.Error($"{operation} encounted an error. {error.Message}");
        return task.IsCompletedSuccessfully;
    }
}
