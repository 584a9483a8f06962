using System.Text;

namespace Ironvale.Engine.Platform;

public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <summary>The program's log. It is written to the console and, if one was opened, to a file.</summary>
public static class Log
{
    // The most characters of an entry, without its stack trace.
    private const int LongestText = 2000;

    private static readonly Lock Gate = new();
    private static StreamWriter? file;

    /// <summary>Raised for each entry with its text, stack trace and kind, on the thread that logs it.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>Whether the log is written to the console.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(string text) => Write(text, "", LogKind.Info);

    public static void Warning(string text) => Write(text, "", LogKind.Warning);

    public static void Error(string text) => Write(text, "", LogKind.Error);

    /// <param name="exception">The exception to log.</param>
    /// <param name="source">The component, object or name to which the failed call belongs.</param>
    public static void Exception(Exception exception, object? source = null) =>
        Write(
            $"{(source is null ? "" : source + ": ")}{exception.GetType().Name}: {exception.Message}",
            exception.StackTrace ?? "",
            LogKind.Exception);

    /// <summary>
    /// Writes the log to a file from now on. An existing file is replaced. The program goes on without a file that can't be
    /// written.
    /// </summary>
    public static void OpenFile(string path)
    {
        try
        {
            lock (Gate)
            {
                file?.Dispose();
                file = null;
                if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder)
                    Directory.CreateDirectory(folder);
                file = new StreamWriter(path) { AutoFlush = true };
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Warning($"There is no log file: {e.Message} Start the program in a folder that it can write to, or choose another "
                + "file with -logFile.");
        }
    }

    private static void Write(string text, string stackTrace, LogKind kind)
    {
        var line = $"{DateTime.Now:HH:mm:ss.fff} {kind,-9} {OneLine(text)}{(stackTrace.Length == 0 ? "" : $"\n{stackTrace}")}";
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
            // An exception in a listener isn't logged as usual, because the listener would be called again.
            Write(Console.Error, e.ToString());
        }
    }

    /// <summary>
    /// Makes a text safe to write. It may contain what other machines have sent, which must not fill the disk, look like an entry
    /// of its own, or control the terminal.
    /// </summary>
    private static string OneLine(string text)
    {
        var line = new StringBuilder();
        foreach (var letter in text.AsSpan(0, Math.Min(text.Length, LongestText)))
        {
            if (letter == '\n')
                line.Append("\\n");
            else if (char.IsControl(letter) || letter is '\u2028' or '\u2029')
                line.Append($"\\u{(int)letter:x4}");
            else
                line.Append(letter);
        }
        return text.Length <= LongestText ? line.ToString() : $"{line} … ({text.Length - LongestText} more)";
    }

    private static void Write(TextWriter writer, string line)
    {
        try
        {
            writer.WriteLine(line);
        }
        catch (IOException)
        {
            // The line is lost, for example because the disk is full. The program goes on.
        }
    }
}
