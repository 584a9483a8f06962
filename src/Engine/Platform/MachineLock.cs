namespace Ironvale.Engine.Platform;

/// <summary>
/// A lock between the processes of a machine, based on a file. It is released when it is disposed of or when the process
/// ends.
/// </summary>
public sealed class MachineLock : IDisposable
{
    private readonly FileStream file;

    private MachineLock(FileStream file) => this.file = file;

    /// <summary>Takes the lock. Returns null if another process has it, and throws if the file can't be created.</summary>
    public static MachineLock? TryTake(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            return new MachineLock(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException) when (IsTaken(path))
        {
            return null;
        }
    }

    /// <summary>
    /// Whether another process has the lock. On a write-protected disk the file can't be opened for writing either, but it can be
    /// read.
    /// </summary>
    private static bool IsTaken(string path)
    {
        if (!File.Exists(path))
            return false;
        try
        {
            new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }

    public void Dispose() => file.Dispose();
}
