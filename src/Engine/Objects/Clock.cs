using System.Globalization;

namespace Ironvale.Engine.Objects;

/// <summary>
/// All clocks of the process. They advance only with the frames of the <see cref="GameLoop"/>, the date included,
/// so that a match runs the same however fast it is stepped.
/// </summary>
public static class Clock
{
    /// <summary>Game seconds between two physics steps.</summary>
    public const float PhysicsStep = 0.02f;

    // A stall must not be followed by a burst of simulation.
    private const double LongestFrame = 1.0 / 3;

    // Sums of frame times may miss the exact value by a hair.
    private const double Hair = 1e-6;

    private static DateTime startDate = DateTime.UtcNow;
    private static long startMilliseconds = SinceBoot();

    /// <summary>Seconds of game time: stands still at time scale 0.</summary>
    public static double GameTime { get; private set; }

    /// <summary>Game seconds that this frame lasts.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Real seconds that this frame lasts.</summary>
    public static float RealFrameTime { get; private set; }

    /// <summary>
    /// How much of the time between the last physics step and the next one has passed, from 0 to 1: to draw a value that steps
    /// change between its last two. Poses are drawn so anyway.
    /// </summary>
    public static float StepShare { get; internal set; }

    /// <summary>Frames since the start.</summary>
    public static long Frame { get; private set; }

    public static float TimeScale { get; set; } = 1;

    public static DateTime UtcNow { get; private set; } = startDate;

    /// <summary>
    /// Milliseconds since the machine started, whatever happened to its date. Time asleep counts up to the program's start.
    /// </summary>
    public static long Milliseconds => startMilliseconds + (long)(RealTime * 1000);

    /// <summary>What "after n seconds" means everywhere: strictly more game time than that has passed.</summary>
    public static bool HasPassed(double sinceGameTime, double seconds) => GameTime - sinceGameTime > seconds + Hair;

    /// <summary>The same in real time.</summary>
    public static bool HasReallyPassed(double sinceRealTime, double seconds) => RealTime - sinceRealTime > seconds + Hair;

    internal static void Reset(DateTime? date)
    {
        GameTime = RealTime = 0;
        FrameTime = 0;
        RealFrameTime = 0;
        StepShare = 0;
        Frame = 0;
        TimeScale = 1;
        startMilliseconds = date is null ? SinceBoot() : 1_000_000;
        UtcNow = startDate = date ?? DateTime.UtcNow;
    }

    /// <summary>Starts the next frame. The date follows the machine's own clock when <paramref name="date"/> is given.</summary>
    internal static void Advance(double seconds, DateTime? date)
    {
        Frame++;
        RealTime += seconds;
        RealFrameTime = (float)seconds;
        var scaled = Math.Min(seconds, LongestFrame) * TimeScale;
        GameTime += scaled;
        FrameTime = (float)scaled;
        UtcNow = date ?? startDate.AddSeconds(RealTime);
    }

    // Linux leaves the time asleep out of its tick count, but not out of this file.
    private static long SinceBoot()
    {
        const string uptime = "/proc/uptime";
        return File.Exists(uptime)
            ? (long)(double.Parse(File.ReadAllText(uptime).Split(' ')[0], CultureInfo.InvariantCulture) * 1000)
            : Environment.TickCount64;
    }
}
