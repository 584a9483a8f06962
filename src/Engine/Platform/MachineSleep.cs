using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Detects on Linux that the machine was in standby, and notifies all components that the program was suspended and resumed.
/// The usual clocks on Linux don't count the time in standby.
/// </summary>
internal static partial class MachineSleep
{
    private const double SecondsBetweenLooks = 1;
    private const long ShortestSleep = 1000;

    private static long atStart = Read();
    private static double nextLook;

    static MachineSleep() => GameLoop.Resetting += () =>
    {
        atStart = Source();
        nextLook = 0;
        Milliseconds = 0;
    };

    /// <summary>Returns how many milliseconds the machine has slept since it was started. Tests replace it.</summary>
    public static Func<long> Source { get; set; } = Read;

    /// <summary>How many milliseconds the machine has slept while this program was running.</summary>
    public static long Milliseconds { get; private set; }

    public static void AttachToLoop() => GameLoop.Attach(LoopPhase.Receive, Look);

    private static void Look()
    {
        if (Clock.RealTime < nextLook)
            return;
        nextLook = Clock.RealTime + SecondsBetweenLooks;
        var slept = Source() - atStart;
        if (slept - Milliseconds < ShortestSleep)
            return;
        Milliseconds = slept;
        GameLoop.ReportPause(true);
        GameLoop.ReportPause(false);
    }

    private static long Read()
    {
        // Windows needs no correction, because its clocks include the time in standby.
        if (!OperatingSystem.IsLinux())
            return 0;
        const int monotonic = 1, sinceBoot = 7;
        _ = clock_gettime(sinceBoot, out var all);
        _ = clock_gettime(monotonic, out var awake);
        return (all.Seconds - awake.Seconds) * 1000 + (all.Nanoseconds - awake.Nanoseconds) / 1_000_000;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Moment
    {
        public nint Seconds;
        public nint Nanoseconds;
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Moment now);
}
