using System.Diagnostics;
using Ironvale.Engine.Input;
using Raylib_cs;
using static Raylib_cs.Raylib;
using Color = Ironvale.Engine.Maths.Color;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// The program's window on the desktop. Each frame is drawn here: first what the cameras see, then the interface.
/// </summary>
internal static class Screen
{
    private static readonly CameraPicture Gathered = new();
    private static bool hadFocus = true;
    private static ScenePainter? scene;
    private static CardTarget? target;

    /// <summary>The cost of the last frame.</summary>
    public static DrawingCost Cost { get; private set; }

    public static void Open(string title, int width, int height)
    {
        SetTraceLogLevel(TraceLogLevel.Warning);
        // The game must go on while the window is minimised, because other players may be in the match.
        SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint);
        InitWindow(width, height, title);
        SetExitKey(KeyboardKey.Null);
        scene = new ScenePainter();
        var millimetres = GetMonitorPhysicalWidth(GetCurrentMonitor());
        Window.DotsPerInch = millimetres > 0 ? GetMonitorWidth(GetCurrentMonitor()) * 25.4f / millimetres : 96;
        Window.DisplayHeight = GetMonitorHeight(GetCurrentMonitor());
        FitDisplay(width, height);
    }

    /// <summary>Makes the window small enough for the display.</summary>
    private static void FitDisplay(int width, int height)
    {
        var display = GetCurrentMonitor();
        var fittingWidth = Math.Min(width, GetMonitorWidth(display));
        var fittingHeight = Math.Min(height, GetMonitorHeight(display));
        if (fittingWidth <= 0 || fittingHeight <= 0 || (fittingWidth == width && fittingHeight == height))
            return;
        SetWindowSize(fittingWidth, fittingHeight);
        SetWindowPosition(0, 0);
        // The window's frame and the taskbar need room too. When a window is maximised, the desktop takes them into account.
        MaximizeWindow();
    }

    public static void Close() => CloseWindow();

    /// <summary>Reads the window's events and input since the last frame.</summary>
    public static void Poll()
    {
        PollInputEvents();
        if (IsWindowResized())
            Window.TakeSize(GetScreenWidth(), GetScreenHeight());
        WindowInput.Report();
        if (IsWindowFocused() != hadFocus)
        {
            hadFocus = !hadFocus;
            GameLoop.ReportFocus(hadFocus);
        }
        if (WindowShouldClose())
            Window.AskToClose();
    }

    public static void Resize(int width, int height) => SetWindowSize(width, height);

    public static void SetTitle(string title) => SetWindowTitle(title);

    public static void Draw()
    {
        if (IsWindowMinimized())
            return;
        Paint();
        // EndDrawing isn't used, because it would also wait and read input, which the game loop does.
        SwapScreenBuffer();
    }

    public static unsafe Picture Capture()
    {
        Paint();
        var picture = new Picture(GetScreenWidth(), GetScreenHeight());
        var pixels = Rlgl.ReadScreenPixels(picture.Width, picture.Height);
        new ReadOnlySpan<Rgba>(pixels, picture.Pixels.Length).CopyTo(picture.Pixels);
        MemFree(pixels);
        return picture;
    }

    private static void Paint()
    {
        BeginDrawing();
        if (DrawCameras())
        {
            Gl.Copy(ScreenTarget().Finished, 0, Window.Width, Window.Height);
            Rlgl.DisableFramebuffer();
        }
        else
        {
            ClearBackground(new Raylib_cs.Color(0, 0, 0, 255));
        }
        Visibility.Update();
        ReturnToInterface();
        Window.RaiseDrawInterface();
        Rlgl.DrawRenderBatchActive();
        CardResource.FreeUnused();
    }

    /// <summary>Draws all cameras. Returns whether any of them drew onto the screen.</summary>
    private static bool DrawCameras()
    {
        var gathering = TimeSpan.Zero;
        var isOnScreen = false;
        scene!.Calls = 0;
        foreach (var camera in Camera.Running)
        {
            var start = Stopwatch.GetTimestamp();
            Gathered.Gather(camera);
            gathering += Stopwatch.GetElapsedTime(start);
            if (camera.Target is { } texture)
            {
                scene.Draw(Gathered, camera.Background, CardTarget.Of(texture));
                continue;
            }
            // The first camera must clear the screen, or the last frame would show through.
            scene.Draw(Gathered, camera.Background ?? (isOnScreen ? null : Color.Black), ScreenTarget());
            isOnScreen = true;
        }
        Cost = new DrawingCost(scene.Calls, gathering);
        return isOnScreen;
    }

    private static CardTarget ScreenTarget()
    {
        if (target is null || target.Width != Window.Width || target.Height != Window.Height
            || target.WantedSamples != Quality.Current.Samples)
        {
            target?.Dispose();
            target = new CardTarget(Window.Width, Window.Height, Quality.Current.Samples);
        }
        return target;
    }

    /// <summary>Resets the state to what the drawing library expects for the interface.</summary>
    private static void ReturnToInterface()
    {
        Rlgl.Viewport(0, 0, Window.Width, Window.Height);
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }
}
