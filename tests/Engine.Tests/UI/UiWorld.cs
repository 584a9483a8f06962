/*
 * Drives widgets by feeding input through InputFeed and then stepping the game loop, so that a
 * test meets a widget as a player would. The constructor fixes the window size, makes the canvas
 * and ties the menu actions to keys and to one attached pad. Click, Drag and Tap step the loop
 * themselves, so a test can check the outcome as soon as they return.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

/// <summary>
/// Base of interface tests: an overlay canvas of 1280 x 720 pixels, and methods that use it through the input layer as a
/// player does.
/// </summary>
public abstract class UiWorld : World
{
    protected UiWorld()
    {
        Window.Resize(1280, 720);
        Canvas = Ui.MakeCanvas();
        var actions = new MenuActions();
        UiInput.Actions.Submit = actions.Submit;
        UiInput.Actions.Cancel = actions.Cancel;
        UiInput.Actions.Move = actions.Move;
        InputFeed.Attach(Pad);
    }

    protected UiRect Canvas { get; }

    protected InputDevice Pad { get; } = new("Pad");

    public override void Dispose()
    {
        // The window is reached through static calls and a test may have resized it, so the size
        // is put back for the next one.
        Window.Resize(1280, 720);
        base.Dispose();
    }

    /// <summary>Adds a button of 50 x 50 pixels whose lower left corner is at the given point.</summary>
    protected Button AddButton(string name, float x, float y, UiRect? parent = null)
    {
        var button = (parent ?? Canvas).AddButton(name, "", Theme.SteelButton);
        button.Rect.At(Align.BottomLeft, x, y, 50, 50);
        return button;
    }

    protected static void Click(UiRect what)
    {
        // A widget that was just placed gets a frame before its screen area is read.
        GameLoop.Step();
        Click(what.ScreenArea.Centre);
    }

    protected static void Click(Vector2 at)
    {
        InputFeed.Click(at);
        Frames(3);
    }

    protected static void Drag(Vector2 from, Vector2 to, Action? beforeRelease = null)
    {
        InputFeed.MoveMouse(from);
        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        // The pointer moves in four equal parts with a frame after each: from x 20 to 180 it
        // passes 60, 100 and 140.
        for (var i = 1; i <= 4; i++)
        {
            InputFeed.MoveMouse(Vector2.Lerp(from, to, i / 4f));
            GameLoop.Step();
        }
        beforeRelease?.Invoke();
        InputFeed.Release(MouseButton.Left);
        GameLoop.Step();
    }

    protected static void Tap(Key key)
    {
        InputFeed.Tap(key);
        Frames(3);
    }

    protected void Tap(PadControl control)
    {
        InputFeed.Tap(Pad, control);
        Frames(3);
    }

    protected static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step();
    }

    private sealed class MenuActions : ActionSet
    {
        public MenuActions()
        {
            Submit = AddButton("Submit", Key.Enter, Key.Space, PadControl.Action1);
            Cancel = AddButton("Cancel", Key.Escape, PadControl.Action2);
            // The constructor takes the buttons in the order left, right, down, up.
            Move = new TwoAxisAction(
                AddButton("Left", Key.Left, PadControl.DPadLeft),
                AddButton("Right", Key.Right, PadControl.DPadRight),
                AddButton("Down", Key.Down, PadControl.DPadDown),
                AddButton("Up", Key.Up, PadControl.DPadUp));
        }

        public ButtonAction Submit { get; }
        public ButtonAction Cancel { get; }
        public TwoAxisAction Move { get; }
    }
}
