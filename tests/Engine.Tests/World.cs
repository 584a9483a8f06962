namespace Ironvale.Engine.Tests;

/// <summary>
/// Base of tests that need the engine. Each test begins with an empty world, the same random numbers and the same date, and can
/// read the warnings and errors that were logged.
/// </summary>
public abstract class World : IDisposable
{
    // Tests write into a folder of their own and not into the user's data folder.
    static World()
    {
        DataFolder.Use(Path.Combine(Path.GetTempPath(), $"ironvale-tests-{Environment.ProcessId}"));
        // An earlier process with the same number may have left its folder.
        if (Directory.Exists(DataFolder.Path))
            Directory.Delete(DataFolder.Path, recursive: true);
        Directory.CreateDirectory(DataFolder.Path);
        var folder = DataFolder.Path;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Remove(folder);
    }

    protected World()
    {
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        Log.ToConsole = false;
        Log.Written += Collect;
    }

    protected List<string> Complaints { get; } = [];

    public virtual void Dispose()
    {
        Log.Written -= Collect;
        // The next test may need a program without start options.
        StartOptions.Read([]);
    }

    /// <summary>Steps the time until something holds that other threads or machines bring about.</summary>
    protected static void SpinUntil(Func<bool> condition)
    {
        // On a busy machine this may take long.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                GameLoop.Step(0.001);
                return condition();
            },
            TimeSpan.FromMinutes(2)));
    }

    private static void Remove(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException)
        {
            // A background save still writes into the folder, which then stays behind.
        }
    }

    private void Collect(string text, string stackTrace, LogKind kind)
    {
        if (kind != LogKind.Info)
            Complaints.Add(text);
    }
}
