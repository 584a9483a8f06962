namespace Ironvale.Online.Spawning;

/// <summary>Runs the operator's scripts, which lie in "StreamingAssets" beside the program.</summary>
public static class ShellHelper
{
    /// <summary>Gets the exit code and what the script wrote as errors, on the main thread.</summary>
    public delegate void ResultCallback(int exitCode, string errors);

    private static int s_restarts;

    static ShellHelper() => GameLoop.Resetting += static () => s_restarts++;

    private static string Folder => Path.Combine(AppContext.BaseDirectory, "StreamingAssets");

    /// <summary>
    /// Starts a script and doesn't wait for it. Each argument arrives as it is; no shell reads it. The result never comes inside
    /// this call; a script that can't be started has ended with an error.
    /// </summary>
    public static void Run(string script, string[] arguments, ResultCallback? result = null)
    {
        var restarts = s_restarts;
        try
        {
            var process = ChildProcess.Start(Path.Combine(Folder, script), arguments);
            process.Ended.ContinueWith(
                ended => KvQueueRunner.RunOnGameThread(() =>
                {
                    // After a restart of the game loop the caller no longer exists.
                    if (restarts == s_restarts)
                        result?.Invoke(ended.Result, process.Errors);
                }),
                TaskScheduler.Default);
        }
        catch (Exception e)
        {
            KvQueueRunner.RunOnGameThread(() => result?.Invoke((int)GdsState.Error, e.Message));
        }
    }
}
