using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>
/// The program's window. It opens only when asked; without it there is still a screen size, for layouts and cameras,
/// and nothing is drawn.
/// </summary>
public static partial class Window
{
    // Set by opening the window. Only what stands behind them knows the drawing library.
    private static Action? poll;
    private static Action? draw;
    private static bool wasClosed;

    static Window() => GameLoop.Resetting += static () =>
    {
        MayClose = null;
        IsPainted = true;
    };

    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    /// <summary>By the size that the screen claims to have; 96 when it claims none, and never 0.</summary>
    public static float DotsPerInch { get; set; } = 96;

    /// <summary>Of the whole display, in pixels; without one it is an ordinary display's.</summary>
    public static int DisplayHeight { get; set; } = 1080;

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
        if (!HasDisplay())
        {
            Log.Warning("No window opens: there is no display here. Start it from a desktop, or set DISPLAY to one that runs.");
            return false;
        }
        if (wasClosed)
            throw new InvalidOperationException("A process can open its window only once: start another one.");
        TakeSize(width, height);
        Drawing.Screen.Open(title, width, height);
        poll = Drawing.Screen.Poll;
        draw = Drawing.Screen.Draw;
        StepMotion.IsWanted = true;
        return true;
    }

    /// <summary>For good: what was on the graphics card is gone with it.</summary>
    public static void Close()
    {
        if (!IsOpen)
            return;
        poll = null;
        draw = null;
        wasClosed = true;
        StepMotion.IsWanted = false;
        Drawing.Screen.Close();
    }

    /// <summary>A real window has the new size some frames later, or whatever size the desktop grants.</summary>
    public static void Resize(int width, int height)
    {
        if (IsOpen)
            Drawing.Screen.Resize(width, height);
        else
            TakeSize(width, height);
    }

    public static void SetTitle(string title)
    {
        if (IsOpen)
            Drawing.Screen.SetTitle(title);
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

    internal static void TakeSize(int width, int height)
    {
        if (width == Width && height == Height)
            return;
        Width = width;
        Height = height;
        Resized?.Invoke();
    }

    internal static void AskToClose()
    {
        if (MayClose?.Invoke() ?? true)
            GameLoop.Quit("the window was closed");
    }

    internal static void RaiseDrawInterface() => DrawInterface?.Invoke();

    /// <summary>Tried out on Linux, since the window library crashes where DISPLAY names none that runs.</summary>
    private static bool HasDisplay()
    {
        if (!OperatingSystem.IsLinux())
            return true;
        try
        {
            // It stays open, since a virtual display starts anew when the last connection to it ends.
            return XOpenDisplay(0) != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);
}
