using System.Text;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Where this installation keeps its files across runs: the start option "-dataFolder", else the environment's
/// IRONVALE_DATA, else the user's own folder for such things. Two players on one machine need two of them.
/// </summary>
public static class DataFolder
{
    private static string? folder;
    private static MachineLock? claim;

    public static string Path => folder ??= System.IO.Path.GetFullPath(
        Environment.GetEnvironmentVariable("IRONVALE_DATA") is { Length: > 0 } chosen
            ? chosen
            : System.IO.Path.Combine(OfUser, "Ironvale"));

    /// <summary>Where this user's programs keep such things. On a new account it isn't there yet.</summary>
    internal static string OfUser => Environment.GetFolderPath(
        Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Another folder from now on; what was read from the old one is forgotten.</summary>
    public static void Use(string path)
    {
        folder = System.IO.Path.GetFullPath(path);
        Preferences.Forget();
        Device.ForgetId();
    }

    /// <summary>
    /// Keeps the folder for this process alone, until it ends in whatever way. False when another one has it. Only those that
    /// change players' data need to ask.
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

    /// <summary>Replaces the file as a whole: after a crash or power cut it holds either the old text or the new one.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        var draft = $"{path}.{Environment.ProcessId}.tmp";
        using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        System.IO.File.Move(draft, path, overwrite: true);
    }
}
