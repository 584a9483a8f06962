using System.Diagnostics;
using System.Text;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Another program that this process has started. It is started without a shell, so the arguments arrive unchanged. When this
/// process exits normally, it ends the program. All members can be used on any thread.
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

    /// <summary>The executable file of the program that this process itself runs.</summary>
    public static string OwnProgram { get; } = FindOwnProgram();

    public int Id { get; }

    public bool HasEnded => Ended.IsCompleted;

    /// <summary>Completes with the exit code when the program has ended, on a worker thread.</summary>
    public Task<int> Ended { get; }

    /// <summary>
    /// The last part of the program's output. Empty until the output has been closed, usually by the program's end.
    /// </summary>
    public string Output => output.IsCompleted ? output.Result : "";

    /// <summary>
    /// The last part of the program's error output. Empty until that has been closed, usually by the program's end.
    /// </summary>
    public string Errors => errors.IsCompleted ? errors.Result : "";

    /// <summary>Starts a program. Throws if the file is missing or can't be run.</summary>
    public static ChildProcess Start(string file, params IEnumerable<string> arguments) =>
        Start(file, new Dictionary<string, string>(), arguments);

    /// <inheritdoc cref="Start(string, IEnumerable{string})"/>
    /// <param name="environment">Additional environment variables for the program.</param>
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

    /// <summary>Blocks the calling thread until the program has ended. Not for the main thread.</summary>
    public int WaitForExit() => Ended.GetAwaiter().GetResult();

    /// <summary>Ends the program immediately, together with all processes that it has started.</summary>
    public void Kill()
    {
        try
        {
            process.Kill(entireProcessTree: true);
        }
        catch (InvalidOperationException)
        {
            // The program has already ended.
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
        // A process that the program has started may keep the output open.
        await Task.WhenAny(Task.WhenAll(output, errors), Task.Delay(5000)).ConfigureAwait(false);
        lock (Running)
            Running.Remove(this);
        return process.ExitCode;
    }

    private static Task HasExited(Process process)
    {
        // The task completes when the process ends, even if something else still holds its output open.
        var exited = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        process.Exited += (_, _) => exited.TrySetResult();
        process.EnableRaisingEvents = true;
        if (process.HasExited)
            exited.TrySetResult();
        return exited.Task;
    }

    /// <summary>Reads all output, so that the program never has to wait, and returns its last part.</summary>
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
        // If this program was started as "dotnet Program.dll", the executable is beside that file.
        var program = Path.ChangeExtension(
            Path.GetFullPath(Environment.GetCommandLineArgs()[0]), OperatingSystem.IsWindows() ? ".exe" : null);
        return File.Exists(program) ? program : running;
    }
}
