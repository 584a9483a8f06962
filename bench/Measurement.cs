using System.Diagnostics;
using System.Runtime;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;

namespace Ironvale.Bench;

/// <summary>
/// One question about speed. The program finds every class that derives from this by its name. Measure ratios side by side within
/// one run, since machines differ.
/// </summary>
public abstract class Measurement
{
    /// <summary>The accepted bytes of memory per second of driving about, with the reason for them.</summary>
    protected const string FirstTouches = "100, but for 112 bytes kept for each thing that is touched for the first time";

    public string Name => GetType().Name;

    /// <summary>The question that the numbers answer, in one line.</summary>
    public abstract string Question { get; }

    public abstract void Run();

    /// <summary>Returns the number that follows an option of the command line.</summary>
    protected static int Option(string name, int usual) => StartOptions.ValueOf(name) is { } value ? int.Parse(value) : usual;

    /// <summary>Prints one result with its target.</summary>
    internal static void Report(string what, double value, string unit, string target = "") =>
        Console.WriteLine($"  {what,-50} {value,12:#,0.###} {unit}{(target.Length == 0 ? "" : $"   (target: {target})")}");

    /// <summary>
    /// Repeats ten seconds of game until the compiler has nothing left to improve: at first its work takes longer than the
    /// game's. On a single core it begins only after a second without new code.
    /// </summary>
    internal static void WarmUp()
    {
        var start = Environment.CpuUsage.TotalTime;
        var news = start;
        var known = 0L;
        for (var now = start; now - news < TimeSpan.FromSeconds(3) && now - start < TimeSpan.FromMinutes(1);)
        {
            for (var frame = 0; frame < 10 * GameLoop.FramesPerSecond; frame++)
                Step();
            now = Environment.CpuUsage.TotalTime;
            var compiled = JitInfo.GetCompiledMethodCount();
            if (compiled - known >= 5)
                news = now;
            known = compiled;
        }
    }

    /// <summary>Runs one frame, with the length of the program's frames.</summary>
    internal static void Step() => GameLoop.Step(1.0 / GameLoop.FramesPerSecond);

    /// <summary>
    /// Returns the processor time of the whole process and the bytes that this thread allocates during an action.
    /// </summary>
    protected static (double Seconds, long Bytes) CostOf(Action action)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var process = Process.GetCurrentProcess();
        var time = process.TotalProcessorTime;
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        action();
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        process.Refresh();
        return ((process.TotalProcessorTime - time).TotalSeconds, bytes);
    }
}
