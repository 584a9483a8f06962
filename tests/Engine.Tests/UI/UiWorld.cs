using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

/// <summary>An overlay canvas of 1280 x 720 pixels, and a player who clicks and types through the input layer.</summary>
public abstract class UiWorld : World
{
    protected UiWorld()
    {
        Window.Resize(1280, 720);
        Canvas = Ui.MakeCanvas();
    }

    protected UiRect Canvas { get; }

    public override void Dispose()
    {
        Window.Resize(1280, 720);
        base.Dispose();
    }

    protected static void Click(UiRect what)
    {
        GameLoop.Step();
        Click(what.ScreenArea.Centre);
    }

    protected static void Click(Vector2 at)
    {
        InputFeed.Click(at);
        Frames(3);
    }

    protected static void Tap(Key key)
    {
        InputFeed.Tap(key);
        Frames(3);
    }

    protected static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step();
    }
}
