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
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }
    }

    public void Dispose() => file.Dispose();
}
