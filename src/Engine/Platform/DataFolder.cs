using System.Text;

namespace Ironvale.Engine.Platform;

/// <summary>
/// The folder for files that are kept between runs. It is given by the start option "-dataFolder", for which
/// <see cref="StartOptions"/> calls <see cref="Use"/>, or by the environment variable IRONVALE_DATA; by default it is in the
/// user's folder for application data. Two players on one machine need two folders.
/// </summary>
public static class DataFolder
{
    private static string? folder;
    private static MachineLock? claim;

    public static string Path => folder ??= System.IO.Path.GetFullPath(
        Environment.GetEnvironmentVariable("IRONVALE_DATA") is { Length: > 0 } chosen
            ? chosen
            : System.IO.Path.Combine(OfUser, "Ironvale"));

    /// <summary>The user's folder for application data. On a new account it may not exist yet.</summary>
    internal static string OfUser => Environment.GetFolderPath(
        Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Uses another folder from now on, and forgets what was read from the former one.</summary>
    public static void Use(string path)
    {
        folder = System.IO.Path.GetFullPath(path);
        Preferences.Forget();
        Device.ForgetId();
    }

    /// <summary>
    /// Reserves the folder for this process until it ends. Returns false if another process has reserved it. If the folder can't
    /// be written, this logs an error and returns true, so that the program can run without saving. Only processes that change
    /// players' data need to call it.
    /// </summary>
    public static bool Claim()
    {
        claim?.Dispose();
        try
        {
            claim = MachineLock.TryTake(File("in-use"));
            return claim is not null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Nothing can be saved in {Path}: {e.Message}");
            return true;
        }
    }

    public static string File(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>Writes a file so that after a crash or power failure it contains either the old or the new text.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <param name="path">The file.</param>
    /// <param name="content">The file's whole new content.</param>
    /// <param name="draft">
    /// The file that is written first and then renamed. With a fixed name, at most one unfinished file is left behind when the
    /// program is killed. A fixed name may only be used if no other process writes to the same path.
    /// </param>
    public static void Write(string path, ReadOnlySpan<byte> content, string? draft = null)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        draft ??= $"{path}.{Environment.ProcessId}.tmp";
        try
        {
            using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            System.IO.File.Move(draft, path, overwrite: true);
        }
        catch (IOException)
        {
            // On a full disk the unfinished file would take the space that the next attempt needs.
            System.IO.File.Delete(draft);
            throw;
        }
    }
}
