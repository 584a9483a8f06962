using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Keeps the display on while somebody plays with a gamepad, which most systems don't take for a sign of life. Where the
/// system has no means for that, its display sleeps as its user has set.
/// </summary>
public static class ScreenSleep
{
    private const uint ContinuousDisplay = 0x80000002;
    private const uint Continuous = 0x80000000;

    private static ChildProcess? guard;

    /// <summary>Holds at the longest until this program ends.</summary>
    public static bool IsPrevented
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (OperatingSystem.IsWindows())
                SetThreadExecutionState(value ? ContinuousDisplay : Continuous);
            else if (value)
                guard = StartGuard();
            else
                guard?.Kill();
        }
    }

    /// <summary>The system's own tool, which keeps the display on while it runs.</summary>
    private static ChildProcess? StartGuard()
    {
        try
        {
            return OperatingSystem.IsMacOS()
                ? ChildProcess.Start("caffeinate", "-d")
                : ChildProcess.Start(
                    "systemd-inhibit", "--what=idle", $"--who={AppDomain.CurrentDomain.FriendlyName}",
                    "--why=A match is running", "sleep", "infinity");
        }
        catch (Exception e)
        {
            Log.Info($"The display may sleep during a match: {e.Message}");
            return null;
        }
    }

    [DllImport("kernel32")]
    private static extern uint SetThreadExecutionState(uint state);
}
