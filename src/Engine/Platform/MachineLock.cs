namespace Ironvale.Engine.Platform;

/// <summary>A file that one process of the machine holds at a time, until it gives it up or ends in whatever way.</summary>
public sealed class MachineLock : IDisposable
{
    private readonly FileStream file;

    private MachineLock(FileStream file) => this.file = file;

    /// <summary>Null when another process has it. Throws when the file can't be made.</summary>
    public static MachineLock? TryTake(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            return new MachineLock(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }
    }

    public void Dispose() => file.Dispose();
}
