using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The real window, and the one place where a frame is drawn: cameras first, then the interface.</summary>
internal static class Screen
{
    private static bool hadFocus = true;

    public static void Open(string title, int width, int height)
    {
        SetTraceLogLevel(TraceLogLevel.Warning);
        // A minimised window must not stop a match that others play too.
        SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint);
        InitWindow(width, height, title);
        SetExitKey(KeyboardKey.Null);
    }

    public static void Close() => CloseWindow();

    /// <summary>Takes what happened to the window and its devices since the last frame.</summary>
    public static void Poll()
    {
        PollInputEvents();
        if (IsWindowResized())
            Window.Resize(GetScreenWidth(), GetScreenHeight());
        if (IsWindowFocused() != hadFocus)
            GameLoop.ReportFocus(hadFocus = !hadFocus);
        if (WindowShouldClose())
            Window.AskToClose();
    }

    public static void Draw()
    {
        Paint();
        // Not EndDrawing, which would also wait and take input: the game loop does both.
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
        ClearBackground(new Raylib_cs.Color(0, 0, 0, 255));
        Window.RaiseDrawInterface();
        Rlgl.DrawRenderBatchActive();
    }
}
