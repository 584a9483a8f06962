namespace Ironvale.Online.Spawning;

/// <summary>Runs the operator's scripts, which are in the folder "StreamingAssets" beside the program.</summary>
public static class ShellHelper
{
    /// <summary>Called on the main thread with the script's exit code and its error output.</summary>
    public delegate void ResultCallback(int exitCode, string errors);

    private static int s_restarts;

    static ShellHelper() => GameLoop.Resetting += static () => s_restarts++;

    private static string Folder => Path.Combine(AppContext.BaseDirectory, "StreamingAssets");

    /// <summary>
    /// Starts a script without waiting for it. The arguments are passed unchanged and not read by a shell. The result callback is
    /// never called inside this method; if the script can't be started, it gets an error.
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
