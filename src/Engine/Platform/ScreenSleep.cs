using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Keeps the computer's screen on when the game asks for it, as during a match. Most systems don't count the use of a gamepad as
/// activity. Where the system offers no way to do it, the screen sleeps as usual.
/// </summary>
public static class ScreenSleep
{
    private const uint ContinuousDisplay = 0x80000002;
    private const uint Continuous = 0x80000000;

    private static ChildProcess? guard;

    /// <summary>Whether the game wants the screen to stay on. The wish ends with the program at the latest.</summary>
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

    /// <summary>Starts the system's tool that keeps the screen on while it runs.</summary>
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
