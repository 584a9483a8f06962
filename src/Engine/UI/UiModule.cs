using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>The interface's share of each frame.</summary>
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

    // Only called when there is a window to draw in.
    private static void Draw() => (painter ??= new InterfacePainter()).Draw();

    /// <summary>Lays out all canvases, again when somebody answers a new size with more changes.</summary>
    private static void LayOut()
    {
        for (var pass = 0; pass < MostPasses && Canvas.AreLaidOut; pass++)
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
