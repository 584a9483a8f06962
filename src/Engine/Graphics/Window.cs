using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>
/// The program's window. A process may run without one: then nothing is drawn, but cameras and layouts still have a
/// screen size.
/// </summary>
public static partial class Window
{
    // Set while the window is open. Only then does this class use the drawing library, so that a process without a window needn't
    // load it.
    private static Action? poll;
    private static Action? draw;

    private static bool wasClosed;

    static Window() => GameLoop.Resetting += static () =>
    {
        MayClose = null;
        IsPainted = true;
    };

    /// <summary>Width of the drawn area, in pixels.</summary>
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    /// <summary>The display's pixels per inch; 96 without a window or if the display doesn't report its size.</summary>
    public static float DotsPerInch { get; set; } = 96;

    /// <summary>Height of the whole display in pixels; 1080 without a window.</summary>
    public static int DisplayHeight { get; set; } = 1080;

    public static bool IsOpen => draw is not null;

    /// <summary>Raised when the size has changed, before the next layout.</summary>
    public static event Action? Resized;

    /// <summary>
    /// Called when the player closes the window. Return false to keep the window open, for example to ask the player first.
    /// </summary>
    public static Func<bool>? MayClose { get; set; }

    /// <summary>Raised after the cameras have drawn. Listeners draw the interface, in pixels from the top left.</summary>
    public static event Action? DrawInterface;

    /// <summary>
    /// Set it to false to skip drawing while the game goes on, for example to reach a later moment quickly.
    /// </summary>
    public static bool IsPainted { get; set; } = true;

    /// <summary>Opens the window. Returns false, and logs a warning, when the machine has no display.</summary>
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

    /// <summary>
    /// Closes the window. It can't be opened again in this process, because everything on the graphics card is lost.
    /// </summary>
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

    /// <summary>Sets the size. An open window changes some frames later, and the desktop may choose another size.</summary>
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

    /// <summary>Draws the current state and returns the picture. The window must be open.</summary>
    public static Picture Capture() => Drawing.Screen.Capture();

    /// <summary>What drawing the last frame cost. The window must be open.</summary>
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

    /// <summary>
    /// Whether the machine has a display. Only Linux is checked, because there the window library crashes when DISPLAY names no
    /// running display.
    /// </summary>
    private static bool HasDisplay()
    {
        if (!OperatingSystem.IsLinux())
            return true;
        try
        {
            // The connection stays open, because a virtual display resets when its last connection closes.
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
