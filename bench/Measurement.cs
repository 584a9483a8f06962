using System.Diagnostics;
using System.Runtime;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;

namespace Ironvale.Bench;

/// <summary>
/// Measures one thing about the game. The program finds each derived class by its name. Measure the two sides of a ratio within
/// one run, since another run may be on a faster or slower machine.
/// </summary>
public abstract class Measurement
{
    /// <summary>
    /// The target for the percentage of frames that allocate no memory. The accepted exception is memory that the physics library
    /// keeps for each object when another one touches it for the first time.
    /// </summary>
    protected const string FirstTouches = "100, but for 112 bytes kept for each thing that is touched for the first time";

    public string Name => GetType().Name;

    /// <summary>The question that the numbers answer, in one line.</summary>
    public abstract string Question { get; }

    /// <summary>Whether the measurement has found something that is wrong. The program then returns 1.</summary>
    public virtual bool HasFailed => false;

    public abstract void Run();

    /// <summary>
    /// Returns the number that follows an option of the command line, or the usual one if the option is missing.
    /// </summary>
    protected static int Option(string name, int usual) => StartOptions.ValueOf(name) is { } value ? int.Parse(value) : usual;

    /// <summary>Prints one result with its target.</summary>
    internal static void Report(string what, double value, string unit, string target = "") =>
        Console.WriteLine($"  {what,-50} {value,12:#,0.###} {unit}{(target.Length == 0 ? "" : $"   (target: {target})")}");

    /// <summary>
    /// Repeats ten seconds of game until the just-in-time compiler has hardly anything left to improve, for at most about a
    /// minute of processor time. At first the compiler takes more time than the game itself.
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

    /// <summary>Runs one frame. Game time advances as the frame rate says, however fast the machine is.</summary>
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
