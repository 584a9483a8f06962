using System.Globalization;

namespace Ironvale.Engine.Objects;

/// <summary>
/// All clocks of the process, including the date. They advance only with the frames of the <see cref="GameLoop"/>, so
/// that a match runs the same however fast it is stepped.
/// </summary>
public static class Clock
{
    /// <summary>Seconds of game time between two physics steps.</summary>
    public const float PhysicsStep = 0.02f;

    // The most seconds of a frame that count as game time. Otherwise the frame after a long pause would have many physics steps.
    private const double LongestFrame = 1.0 / 3;

    // The tolerance for rounding errors in sums of frame times.
    private const double Hair = 1e-6;

    private static DateTime startDate = DateTime.UtcNow;
    private static long startMilliseconds = SinceBoot();

    /// <summary>Game time in seconds. It stands still while the time scale is 0.</summary>
    public static double GameTime { get; private set; }

    /// <summary>The length of this frame in game time.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>Real time in seconds since the game loop began, regardless of the time scale.</summary>
    public static double RealTime { get; private set; }

    /// <summary>The length of this frame in real time.</summary>
    public static float RealFrameTime { get; private set; }

    /// <summary>
    /// The share of the time between the last and the next physics step that has passed, from 0 to 1. It serves to
    /// interpolate values for drawing. Positions and rotations of objects are interpolated automatically.
    /// </summary>
    public static float StepShare { get; internal set; }

    /// <summary>The number of this frame.</summary>
    public static long Frame { get; private set; }

    public static float TimeScale { get; set; } = 1;

    public static DateTime UtcNow { get; private set; } = startDate;

    /// <summary>
    /// Milliseconds since the machine started, independent of changes to its date. On some systems, time that the machine spends
    /// in standby while the program runs isn't counted.
    /// </summary>
    public static long Milliseconds => startMilliseconds + (long)(RealTime * 1000);

    /// <summary>Whether more than <paramref name="seconds"/> of game time have passed since a moment.</summary>
    public static bool HasPassed(double sinceGameTime, double seconds) => GameTime - sinceGameTime > seconds + Hair;

    /// <summary>Whether more than <paramref name="seconds"/> of real time have passed since a moment.</summary>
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

    /// <summary>Starts the next frame. Without <paramref name="date"/>, the date advances with real time.</summary>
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

    // On Linux the tick count leaves out the time in standby, but /proc/uptime includes it.
    private static long SinceBoot()
    {
        const string uptime = "/proc/uptime";
        return File.Exists(uptime)
            ? (long)(double.Parse(File.ReadAllText(uptime).Split(' ')[0], CultureInfo.InvariantCulture) * 1000)
            : Environment.TickCount64;
    }
}
