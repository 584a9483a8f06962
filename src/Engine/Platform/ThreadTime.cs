using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Tells how long the current thread has really computed. Unlike a clock, it stands still while the machine does other things.
/// </summary>
public static partial class ThreadTime
{
    /// <summary>
    /// The milliseconds since some moment in the past. Reading it takes more than a microsecond. On Windows, whose answer would
    /// be too coarse, it is that of a clock.
    /// </summary>
    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            const int onLinux = 3, onMac = 16;
            _ = clock_gettime(OperatingSystem.IsLinux() ? onLinux : onMac, out var now);
            return now.Seconds * 1e3 + now.Nanoseconds / 1e6;
        }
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
