using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>Keeps the display on during a match, since most systems don't count the use of a gamepad as activity.</summary>
public static class ScreenSleep
{
    private const uint ContinuousDisplay = 0x80000002;
    private const uint Continuous = 0x80000000;

    private static ChildProcess? guard;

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

    /// <summary>Starts the system's tool that keeps the display on while it runs.</summary>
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
