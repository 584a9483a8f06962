using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>Connects the interface to the game loop.</summary>
internal static class UiModule
{
    private const int MostPasses = 3;

    private static InterfacePainter? painter;

    public static void AttachToLoop()
    {
        Window.DrawInterface -= Draw;
        Window.DrawInterface += Draw;
        GameLoop.Attach(LoopPhase.Receive, UiInput.Update);
        GameLoop.Attach(LoopPhase.Layout, LayOut);
    }

    // Called only in processes with a window.
    private static void Draw() => (painter ??= new InterfacePainter()).Draw();

    /// <summary>
    /// Lays out all canvases. If a size has changed, the layout is repeated, because a component may have reacted with further
    /// changes. There are at most three passes, including the first.
    /// </summary>
    private static void LayOut()
    {
        for (var pass = 0; pass < MostPasses && GameLoop.IsWatched; pass++)
        {
            var changed = false;
            for (var i = 0; i < Canvas.All.Count; i++)
            {
                Canvas.All[i].FitScreen();
                changed |= Layout.Rebuild(Canvas.All[i].Rect);
            }
            if (!changed)
                return;
        }
    }
}
