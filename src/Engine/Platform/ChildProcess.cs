using System.Diagnostics;
using System.Text;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Another program, started without a shell, so its arguments arrive exactly as given. It can write as much as it likes,
/// and ends with this process. Any thread may use it.
/// </summary>
public sealed class ChildProcess
{
    private const int KeptCharacters = 16_384;
    private static readonly HashSet<ChildProcess> Running = [];

    private readonly Process process;
    private readonly Task<string> output;
    private readonly Task<string> errors;

    static ChildProcess() => AppDomain.CurrentDomain.ProcessExit += (_, _) => KillAll();

    private ChildProcess(Process process)
    {
        this.process = process;
        Id = process.Id;
        output = Drain(process.StandardOutput);
        errors = Drain(process.StandardError);
        Ended = WaitForEnd();
    }

    /// <summary>The file that starts this very program again.</summary>
    public static string OwnProgram { get; } = FindOwnProgram();

    public int Id { get; }

    public bool HasEnded => Ended.IsCompleted;

    /// <summary>Completes on a worker thread with the exit code, also after a kill.</summary>
    public Task<int> Ended { get; }

    /// <summary>The end of what it wrote. Complete once it has ended.</summary>
    public string Output => output.IsCompleted ? output.Result : "";

    /// <summary>The end of what it wrote as errors. Complete once it has ended.</summary>
    public string Errors => errors.IsCompleted ? errors.Result : "";

    /// <summary>Throws when the file is missing or can't be run.</summary>
    public static ChildProcess Start(string file, params IEnumerable<string> arguments) =>
        Start(file, new Dictionary<string, string>(), arguments);

    /// <inheritdoc cref="Start(string, IEnumerable{string})"/>
    /// <param name="environment">Variables that only this program has, and those that it starts.</param>
    public static ChildProcess Start(
        string file, IReadOnlyDictionary<string, string> environment, params IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(file, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            UseShellExecute = false,
        };
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        start.Environment[Termination.ParentVariable] = Environment.ProcessId.ToString();
        var child = new ChildProcess(Process.Start(start)!);
        lock (Running)
        {
            if (!child.HasEnded)
                Running.Add(child);
        }
        return child;
    }

    /// <summary>Blocks the caller until it has ended; for worker threads.</summary>
    public int WaitForExit() => Ended.GetAwaiter().GetResult();

    /// <summary>Ends it at once, with all that it started itself.</summary>
    public void Kill()
    {
        try
        {
            process.Kill(entireProcessTree: true);
        }
        catch (InvalidOperationException)
        {
            // It has ended by itself.
        }
    }

    private static void KillAll()
    {
        ChildProcess[] left;
        lock (Running)
            left = [.. Running];
        foreach (var child in left)
            Guard.Call(child, static running => running.Kill());
    }

    private async Task<int> WaitForEnd()
    {
        await HasExited(process).ConfigureAwait(false);
        // A grandchild may hold the pipes open for ever.
        await Task.WhenAny(Task.WhenAll(output, errors), Task.Delay(5000)).ConfigureAwait(false);
        lock (Running)
            Running.Remove(this);
        return process.ExitCode;
    }

    private static Task HasExited(Process process)
    {
        // The library's own wait would also wait for the pipes.
        var exited = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        process.Exited += (_, _) => exited.TrySetResult();
        process.EnableRaisingEvents = true;
        if (process.HasExited)
            exited.TrySetResult();
        return exited.Task;
    }

    /// <summary>Reads on and on, so that the child never waits for a reader, and keeps the last part.</summary>
    private static async Task<string> Drain(StreamReader from)
    {
        var kept = new StringBuilder();
        var buffer = new char[4096];
        while (await from.ReadAsync(buffer).ConfigureAwait(false) is var count and > 0)
        {
            kept.Append(buffer, 0, count);
            if (kept.Length > 2 * KeptCharacters)
                kept.Remove(0, kept.Length - KeptCharacters);
        }
        return kept.ToString();
    }

    private static string FindOwnProgram()
    {
        var running = Environment.ProcessPath ?? "";
        if (Path.GetFileNameWithoutExtension(running) != "dotnet")
            return running;
        // Started as "dotnet Program.dll": beside that lies a file that runs by itself.
        var program = Path.ChangeExtension(
            Path.GetFullPath(Environment.GetCommandLineArgs()[0]), OperatingSystem.IsWindows() ? ".exe" : null);
        return File.Exists(program) ? program : running;
    }
}
