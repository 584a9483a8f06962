namespace Ironvale.Engine.Platform;

public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <summary>The program's log: the console, a file when one is set, and whoever listens.</summary>
public static class Log
{
    private static readonly Lock Gate = new();
    private static StreamWriter? file;

    /// <summary>Text, stack trace and kind. Raised on the thread that logs.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>Whether lines also go to the console.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(string text) => Write(text, "", LogKind.Info);

    public static void Warning(string text) => Write(text, "", LogKind.Warning);

    public static void Error(string text) => Write(text, "", LogKind.Error);

    /// <param name="exception">What was thrown.</param>
    /// <param name="source">The component, object or name in whose call it was thrown.</param>
    public static void Exception(Exception exception, object? source = null) =>
        Write(
            $"{(source is null ? "" : source + ": ")}{exception.GetType().Name}: {exception.Message}",
            exception.StackTrace ?? "",
            LogKind.Exception);

    /// <summary>Writes to a file from now on, replacing what it held.</summary>
    public static void OpenFile(string path)
    {
        lock (Gate)
        {
            file?.Dispose();
            if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder)
                Directory.CreateDirectory(folder);
            file = new StreamWriter(path) { AutoFlush = true };
        }
    }

    private static void Write(string text, string stackTrace, LogKind kind)
    {
        var line = $"{DateTime.Now:HH:mm:ss.fff} {kind,-9} {text}{(stackTrace.Length == 0 ? "" : $"\n{stackTrace}")}";
        lock (Gate)
        {
            if (ToConsole)
                Write(Console.Out, line);
            if (file is not null)
                Write(file, line);
        }
        try
        {
            Written?.Invoke(text, stackTrace, kind);
        }
        catch (Exception e)
        {
            // A listener that fails must neither stop the caller nor be told of its own failure.
            Write(Console.Error, e.ToString());
        }
    }

    private static void Write(TextWriter writer, string line)
    {
        try
        {
            writer.WriteLine(line);
        }
        catch (IOException)
        {
            // A full disk costs lines of the log, not the program.
        }
    }
}
