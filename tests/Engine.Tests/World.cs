namespace Ironvale.Engine.Tests;

/// <summary>Gives each test an empty world that repeats exactly, and collects what is logged as wrong.</summary>
public abstract class World : IDisposable
{
    // Tests leave the files of whoever runs them alone.
    static World()
    {
        DataFolder.Use(Path.Combine(Path.GetTempPath(), $"ironvale-tests-{Environment.ProcessId}"));
        // Systems give the numbers of processes again.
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

    public virtual void Dispose() => Log.Written -= Collect;

    private static void Remove(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException)
        {
            // Something was still being saved there.
        }
    }

    private void Collect(string text, string stackTrace, LogKind kind)
    {
        if (kind != LogKind.Info)
            Complaints.Add(text);
    }
}
