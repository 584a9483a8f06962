/*
 * Checks how mouse and finger input finds a widget and what that widget is told. InputFeed
 * supplies moves and presses, which take effect when the game loop steps, and HitTest picks the
 * topmost object at a point from canvas order, sibling order, clipping, alpha and groups. From
 * there a press gives the focus, a lift over the same widget clicks, and the event climbs to the
 * first parent that listens. The HitTest cases ask it directly, with no input and no step.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class PointerTests : UiWorld
{
    [Fact]
    public void A_press_gives_the_focus_and_the_click_follows_when_it_is_lifted_over_the_same_widget()
    {
        var seen = new List<string>();
        var button = AddButton("button", 100, 100);
        button.Clicked.Add(() => seen.Add("click"));
        GameLoop.Step();

        InputFeed.MoveMouse(new Vector2(125, 125));
        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        // After the press alone the button has the focus and counts as pressed, but no click has
        // been sent.
        Assert.Equal((button.Object, true, 0), (Focus.Current, button.IsPressed, seen.Count));
        InputFeed.Release(MouseButton.Left);
        GameLoop.Step();
        Assert.Equal(["click"], seen);

        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        // Lifting the button away from the widget cancels the click but must still clear the
        // pressed state, so the count stays at 1.
        InputFeed.MoveMouse(new Vector2(500, 500));
        GameLoop.Step();
        InputFeed.Release(MouseButton.Left);
        GameLoop.Step();
        Assert.Equal((1, false), (seen.Count, button.IsPressed));
    }

    [Fact]
    public void A_button_that_is_hidden_while_it_is_pressed_comes_back_released()
    {
        var button = AddButton("button", 100, 100);
        GameLoop.Step();
        InputFeed.MoveMouse(new Vector2(125, 125));
        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        // The button is inactive when the mouse moves off and lets go, so it can't count on a
        // release or an exit to reset its state.
        button.Object.Active = false;
        InputFeed.MoveMouse(new Vector2(500, 500));
        InputFeed.Release(MouseButton.Left);
        Frames(2);
        button.Object.Active = true;
        GameLoop.Step();
        Assert.Equal((false, false), (button.IsPressed, button.IsHovered));
    }

    [Fact]
    public void A_finger_taps_a_button_and_leaves_nothing_pointed_at()
    {
        var clicks = 0;
        var button = AddButton("button", 100, 100);
        button.Clicked.Add(() => clicks++);
        GameLoop.Step();
        InputFeed.Tap(new Vector2(125, 125));
        Frames(3);
        // Unlike a mouse, a lifted finger rests nowhere, so no hover may remain after the tap.
        Assert.Equal((1, false), (clicks, button.IsHovered));
    }

    [Fact]
    public void Only_the_topmost_widget_is_clicked_and_only_while_it_and_its_groups_are_switched_on()
    {
        var clicked = "";
        // Both buttons have the same place, and b, added later, lies on top. Each handler adds its
        // own letter, so the string shows who was clicked and in which order.
        foreach (var name in "ab")
            AddButton($"{name}", 100, 100).Clicked.Add(() => clicked += name);
        Click(new Vector2(125, 125));
        Assert.Equal("b", clicked);

        // A disabled widget still covers the widgets below it.
        var top = Canvas.Object.Find("b")!;
        // Neither letter is added by the next click: b is disabled, and a is still covered by it.
        top.Require<Button>().Interactable = false;
        Click(new Vector2(125, 125));
        top.Require<Button>().Interactable = true;
        // The group on the canvas disables both buttons at once, although each is interactable by
        // itself.
        var group = Canvas.Object.Add<UiGroup>();
        group.Interactable = false;
        Click(new Vector2(125, 125));
        Assert.Equal("b", clicked);

        group.Interactable = true;
        // An index past the last sibling puts a at the end, and so on top of b.
        Canvas.Object.Find("a")!.SiblingIndex = 9;
        Click(new Vector2(125, 125));
        Assert.Equal("ba", clicked);
    }

    [Fact]
    public void What_is_cut_off_hidden_or_transparent_at_that_point_is_not_met()
    {
        var window = Canvas.Add("window").At(Align.BottomLeft, 0, 0, 100, 100);
        window.Clips = true;
        var wide = window.AddImage("wide");
        wide.Rect.At(Align.BottomLeft, 0, 0, 300, 100);
        Assert.Same(wide.Object, HitTest.Topmost(new Vector2(50, 50)));
        // The point lies inside the wide image, which reaches to x = 300, but outside the window
        // that clips it at 100.
        Assert.Null(HitTest.Topmost(new Vector2(150, 50)));
        // A second clip inside the first must narrow the area and not replace it: the child lies
        // within the wide image at this point, yet still outside the window.
        wide.Rect.Clips = true;
        wide.Rect.AddImage("within");
        Assert.Null(HitTest.Topmost(new Vector2(150, 50)));
        // The child has to go first, or it could be met at this point in place of its hidden
        // parent.
        wide.Object.Find("within")!.Destroy();
        wide.Rect.IsHidden = true;
        Assert.Null(HitTest.Topmost(new Vector2(50, 50)));

        var picture = new Picture(2, 2);
        // The alphas are 100 / 255 = 0.39 and 200 / 255 = 0.78, one on each side of the limit of
        // 0.5. The lower two pixels are never set.
        picture.Pixels[0] = new Rgba(255, 255, 255, 100);
        picture.Pixels[1] = new Rgba(255, 255, 255, 200);
        var land = Canvas.AddImage("land", new Texture("land", picture));
        land.Rect.At(Align.BottomLeft, 400, 0, 100, 100);
        land.HitAlpha = 0.5f;
        // The image covers x 400 to 500 and y 0 to 100, so each pixel takes 50 by 50. This point
        // is in the upper left one, the next in the lower right, and only the upper right one is
        // opaque enough.
        Assert.Null(HitTest.Topmost(new Vector2(425, 75)));
        Assert.Null(HitTest.Topmost(new Vector2(475, 25)));
        Assert.Same(land.Object, HitTest.Topmost(new Vector2(475, 75)));
        Canvas.Object.Add<UiGroup>().TakesPointer = false;
        Assert.Null(HitTest.Topmost(new Vector2(475, 75)));
    }

    [Fact]
    public void All_hits_are_found_through_all_canvases_the_topmost_first()
    {
        var above = Ui.MakeCanvas("above", order: 1).AddImage("above").Object;
        var below = Canvas.AddImage("below").Object;
        var child = Canvas.AddImage("child").Object;
        var found = new List<SceneObject>();
        HitTest.All(new Vector2(10, 10), found);
        // Canvas order comes first, then the later sibling before the earlier one.
        Assert.Equal([above, child, below], found);
        Assert.True(HitTest.Meets(Canvas.Object.Require<Canvas>(), new Vector2(10, 10)));
        // Lowering the order of the other canvas below this one makes this canvas's child the
        // topmost.
        above.Parent!.Require<Canvas>().Order = -1;
        Assert.Same(child, HitTest.Topmost(new Vector2(10, 10)));
        Canvas.Object.Require<Canvas>().Enabled = false;
        Assert.False(HitTest.Meets(Canvas.Object.Require<Canvas>(), new Vector2(10, 10)));
    }

    [Fact]
    public void Signals_tell_of_a_press_that_wanders_off_and_back()
    {
        var told = "";
        var button = AddButton("button", 100, 100);
        var signals = button.Object.Add<UiSignals>();
        signals.Pressed.Add(() => told += "down ");
        signals.Released.Add(() => told += "up ");
        signals.Entered.Add(() => told += "enter ");
        signals.Exited.Add(() => told += "exit ");
        signals.Submitted.Add(() => told += "submit ");
        GameLoop.Step();
        Drag(new Vector2(125, 125), new Vector2(400, 125));
        // The release is still told to the button that was pressed, after the exit, though the
        // pointer is elsewhere by then.
        Assert.Equal("enter down exit up ", told);

        told = "";
        Tap(Key.Enter);
        button.Submit();
        // The key press and the call from code leave a single signal between them.
        Assert.Equal("submit ", told);
    }

    [Fact]
    public void A_click_carries_the_place_of_its_press_and_bubbles_up_to_the_first_listener()
    {
        var listener = Canvas.AddImage("map").Object.Add<Listener>();
        // The pin lies over the map and has no listener of its own. The click therefore climbs to
        // the map, while its Target still names the pin.
        listener.Object.Require<UiRect>().AddImage("pin");
        Click(new Vector2(300, 200));
        Assert.Equal((new Vector2(300, 200), "pin"), (listener.Click!.PressPosition, listener.Click.Target!.Name));
        Assert.Same(UiInput.Pointer, listener.Click.Module);

        UiInput.Pointer.Enabled = false;
        // The earlier click is cleared, so a non-null value afterwards could only come from a new
        // one.
        listener.Click = null;
        Click(new Vector2(300, 200));
        Assert.Null(listener.Click);
    }

    /// <summary>
    /// Keeps the latest click and ignores the other kinds of event that reach it.
    /// </summary>
    private sealed class Listener : Component, IUiListener
    {
        public UiEvent? Click;

        public void Hear(UiEvent happened)
        {
            if (happened.Kind == UiEventKind.Click)
                Click = happened;
        }
    }
}
