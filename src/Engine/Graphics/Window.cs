namespace Ironvale.Engine.Graphics;

/// <summary>
/// The program's window. It opens only when asked; without it there is still a screen size, for layouts and cameras,
/// and nothing is drawn.
/// </summary>
public static class Window
{
    // Set by opening the window. Only what stands behind them knows the drawing library.
    private static Action? poll;
    private static Action? draw;

    /// <summary>In pixels. Without a window it can be set with <see cref="Resize"/> too.</summary>
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    /// <summary>By the size that the screen claims to have; 96 when it claims none.</summary>
    public static float DotsPerInch { get; set; } = 96;

    public static bool IsOpen => draw is not null;

    /// <summary>Raised in the frame in which the size changed, before anything is laid out.</summary>
    public static event Action? Resized;

    /// <summary>Asked when the person closes the window: false keeps it open, for a question or a last save.</summary>
    public static Func<bool>? MayClose { get; set; }

    /// <summary>Draws the interface over what the cameras drew, inside the frame, in pixels from the top left.</summary>
    public static event Action? DrawInterface;

    /// <summary>False leaves the window as it is while time goes on, to reach a later moment quickly.</summary>
    public static bool IsPainted { get; set; } = true;

    /// <summary>Opens the window; false, with a line in the log, when this machine has no display.</summary>
    public static bool Open(string title, int width = 1280, int height = 720)
    {
        if (IsOpen)
            return true;
        if (!HasDisplay)
        {
            Log.Warning("No window opens: this machine has no display. Start it from a desktop, or set DISPLAY.");
            return false;
        }
        Resize(width, height);
        Drawing.Screen.Open(title, width, height);
        (poll, draw) = (Drawing.Screen.Poll, Drawing.Screen.Draw);
        return true;
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        (poll, draw) = (null, null);
        Drawing.Screen.Close();
    }

    public static void Resize(int width, int height)
    {
        if (width == Width && height == Height)
            return;
        (Width, Height) = (width, height);
        Resized?.Invoke();
    }

    /// <summary>Draws the current state once more and returns what the window would show. It must be open.</summary>
    public static Picture Capture() => Drawing.Screen.Capture();

    /// <summary>What the last frame cost. The window must be open.</summary>
    public static DrawingCost Cost => Drawing.Screen.Cost;

    internal static void Attach()
    {
        GameLoop.Attach(LoopPhase.Receive, static () => poll?.Invoke());
        GameLoop.Attach(LoopPhase.Draw, static () =>
        {
            ParticleSystem.AdvanceAll();
            Trail.AdvanceAll();
            if (IsPainted)
                draw?.Invoke();
            DebugLines.Clear();
        });
    }

    internal static void AskToClose()
    {
        if (MayClose?.Invoke() ?? true)
            GameLoop.Quit("the window was closed");
    }

    internal static void RaiseDrawInterface() => DrawInterface?.Invoke();

    private static bool HasDisplay =>
        !OperatingSystem.IsLinux()
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));
}
