/*
 * Asks the C library for the calling thread's clock, so two readings have to come from the same
 * thread for their difference to mean anything.
 */
using System.Runtime.InteropServices;

namespace Ironvale.Peers;

/// <summary>The processor time that the present thread has used.</summary>
internal static partial class ThreadTime
{
    private const int OfThread = 3;

    public static double Milliseconds
    {
        get
        {
            _ = clock_gettime(OfThread, out var used);
            // 2 seconds and 500,000 nanoseconds give 2000.5.
            return used.Seconds * 1e3 + used.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Moment now);

    [StructLayout(LayoutKind.Sequential)]
    private struct Moment
    {
        /// <summary>
        /// The C library fills these by position, so their order matters.
        /// </summary>
        public nint Seconds;
        public nint Nanoseconds;
    }
}
