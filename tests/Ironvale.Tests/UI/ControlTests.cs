/*
 * Feeds mouse, key and pad input to single controls, steps the game loop and checks the state the
 * controls are left in. The constructor opens a panel through the window history, and its left
 * button counts clicks in a field that many of the tests read. A test usually attaches one
 * component to that button or panel, sends input, lets some loop time pass and then asserts. Waits
 * are part of the expectation, since several effects must come neither at once nor too late.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public class ControlTests : ScreenTest
{
    private readonly UiRect panel;
    private readonly Button left;
    /// <summary>
    /// Raised by the handler of the left button. xUnit builds a new instance for each test, so the
    /// count starts at zero every time.
    /// </summary>
    private int clicks;

    public ControlTests()
    {
        panel = AddPanel("panel");
        left = panel.Object.Find("panel left")!.Require<Button>();
        left.Clicked.Add(() => clicks++);
        // Saved in the history so that closing the panel leads back to Main, which the dialog test
        // expects.
        Windows.ChangeTo(panel, saveHistory: true);
    }

    [Fact]
    public void The_content_of_a_button_moves_down_under_the_press_and_comes_back()
    {
        var text = left.Rect.AddLabel("text", "text", Theme.Body);
        left.Object.Add<KvExButton>().m_MoveOnClickBy = 6;
        GameLoop.Step();
        var at = left.Rect.ScreenArea.Centre;
        // The resting height is read before any press, so every later position is compared with
        // the untouched layout.
        var rest = text.Rect.Position.Y;
        InputFeed.MoveMouse(at);
        InputFeed.Press(MouseButton.Left);
        // The button stays held while the pointer is on the widget, away from it and on it again.
        // The text must sink by 6, return to rest and sink once more. Down means a smaller Y,
        // hence rest - sunk.
        foreach (var (to, sunk) in (ReadOnlySpan<(Vector2, float)>)[(at, 6), (new(10, 10), 0), (at, 6)])
        {
            InputFeed.MoveMouse(to);
            GameLoop.StepFor(0.05);
            Assert.Equal(rest - sunk, text.Rect.Position.Y, 0.01f);
        }
        InputFeed.Release(MouseButton.Left);
        GameLoop.StepFor(0.05);
        // Releasing over the button counts as one click, although the pointer had left it in
        // between.
        Assert.Equal((rest, 1), (text.Rect.Position.Y, clicks));

        // The same must hold without a mouse: Enter adds the second click and the text is at rest
        // again 0.1 seconds later.
        Focus.Set(left.Object);
        Tap(Key.Enter);
        GameLoop.StepFor(0.1);
        Assert.Equal((rest, 2), (text.Rect.Position.Y, clicks));
    }

    [Fact]
    public void A_shortcut_clicks_its_button_unless_a_listener_objects_even_in_a_pause()
    {
        InputFeed.Attach(Pad);
        var mayClick = true;
        var extra = left.Object.Add(new KvExButton
        {
            joyButtonAction = PadControl.Action3,
            joyButton = new SceneObject("hint", left.Object, active: false),
        });
        // The lambda reads the variable at each call, so setting mayClick to false later turns the
        // listener into a veto.
        extra.handleJoyClick += () => mayClick;
        GameLoop.Step();
        Assert.False(extra.joyButton!.Active);
        // With the game time stopped, the shortcut can only work if its delay doesn't depend on
        // scaled time.
        Clock.TimeScale = 0;
        Tap(PadControl.Action3);
        // Straight after the tap the hint is already visible but the click hasn't come yet. It has
        // to arrive within the next 0.2 seconds.
        Assert.Equal((0, true), (clicks, extra.joyButton.Active));
        GameLoop.StepFor(0.2);
        Assert.Equal(1, clicks);
        mayClick = false;
        Tap(PadControl.Action3);
        GameLoop.StepFor(0.3);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_shortcut_of_the_first_button_works_on_pads_of_unknown_layout_too()
    {
        var old = new InputDevice("Old Pad", isKnown: false);
        InputFeed.Attach(old);
        GameLoop.StepFor(0.1);
        Windows.GoBackWindow(); // closes the offer to set up the pad
        left.Object.Add<KvExButton>().joyButtonAction = PadControl.Action1;
        // The raw Button0 of a pad with unknown layout has to trigger the shortcut that is set as
        // Action1.
        InputFeed.Tap(old, PadControl.Button0);
        GameLoop.StepFor(0.4);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_focus_returns_to_its_last_place_or_to_a_visible_control()
    {
        InputFeed.Attach(Pad);
        var keeper = panel.Object.Add(new UISelectOnInput { selectedObject = left.Object });
        var right = panel.Object.Find("panel right")!;
        // Nothing was given the focus so far, so the first press must put it on the keeper's
        // selectedObject.
        Tap(PadControl.DPadUp);
        GameLoop.StepFor(0.3);
        Assert.Same(left.Object, Focus.Current);
        Focus.Set(right);
        var next = AddPanel("next");
        // Leaving the panel and returning must bring back the focus it had last, which is right
        // and not the default left.
        Windows.ChangeTo(next);
        Windows.ChangeTo(panel);
        GameLoop.StepFor(0.3);
        Assert.Same(right, Focus.Current);

        // With the remembered place forgotten and its control hidden, only the default
        // selectedObject remains.
        keeper.ForgetLastSelected();
        right.Active = false;
        GameLoop.StepFor(0.4);
        Assert.Same(left.Object, Focus.Current);

        var part = new SceneObject("part", panel.Object);
        var own = new SceneObject("own", part);
        // While it is active, the proxy puts its own selection in place of the one the keeper had.
        var proxy = part.Add(new UISelectOnInputProxy
        {
            m_UISelectOnInputRef = keeper,
            selectedObject = own,
            m_SaveLastSelectedObject = false,
        });
        Focus.Set(null);
        GameLoop.StepFor(0.3);
        Assert.Same(own, Focus.Current);
        proxy.Object.Active = false;
        // No step lies between the deactivation and this check, so the keeper must have its own
        // selection back at once.
        Assert.Equal((left.Object, false), (keeper.selectedObject, keeper.saveLastSelectedObject));
        GameLoop.StepFor(0.4);
        Assert.Same(left.Object, Focus.Current);
    }

    [Fact]
    public void A_list_scrolls_to_the_entry_that_gets_the_focus()
    {
        var list = panel.AddScrollView("list");
        list.Object.Require<UiRect>().At(Align.TopLeft, 20, 20, 300, 200);
        for (var i = 0; i < 20; i++)
            list.Content!.AddButton($"entry {i}", "entry", Theme.FlatButton).Object.Add<UIAutoScroll>();
        GameLoop.Step();
        Focus.Set(list.Content!.Object.Children[0]);
        // Twelve presses from entry 0 lead to entry 12, one entry for each press.
        for (var i = 0; i < 12; i++)
        {
            Tap(Key.Down);
            GameLoop.StepFor(0.3);
        }
        var entry = Focus.Current!.Require<UiRect>().ScreenArea;
        var view = list.Viewport!.ScreenArea;
        Assert.Equal("entry 12", Focus.Current.Name);
        // The entry must lie wholly inside the view from top to bottom, with one unit of tolerance
        // for rounding.
        Assert.True(entry.Y >= view.Y - 1 && entry.MaxY <= view.MaxY + 1);
    }

    [Fact]
    public void A_click_beside_a_dialog_closes_it()
    {
        var ground = panel.AddImage("ground");
        // As the first child, the ground lies behind the buttons and doesn't take their clicks.
        ground.Object.SiblingIndex = 0;
        ground.Object.Add<UICloseWindowsOnClick>().m_IgnoreArea = left.Rect;
        // This click falls into the ignored area, so it reaches the button and leaves the panel
        // open.
        Click("panel left");
        Assert.Equal(("panel", 1), (CurrentPanel, clicks));
        Click(new Vector2(30, 400));
        Assert.Equal("Main", CurrentPanel);
    }

    [Fact]
    public void Widgets_on_layer_2_let_touches_through_to_the_game()
    {
        var at = left.Rect.ScreenArea.Centre;
        Assert.True(WindowsManager.IsPointerOverUIObject(at));
        left.Object.Layer = GameLayers.IgnoreRaycast;
        Assert.False(WindowsManager.IsPointerOverUIObject(at + new Vector2(45, 20)));
    }

    [Fact]
    public void The_picture_behind_a_menu_can_be_dragged_a_little_in_the_directions_of_its_camera()
    {
        var camera = new SceneObject("camera") { Rotation = Rotations.FromEuler(30, 90, 0) };
        camera.Add(new SimpleCameraScrolling
        {
            panSpeed = 8,
            MinScrollingPosition = new Vector3(-2),
            MaxScrollingPosition = new Vector3(2),
        });
        // A drag that begins on a button must not move the camera.
        Drag(left.Rect.ScreenArea.Centre, Vector2.UnitX);
        Assert.Equal(Vector3.Zero, camera.Position);
        // The camera looks along the x axis, so its right is the opposite of the z axis.
        Drag(new Vector2(30, 400), Vector2.UnitX);
        // Held for 1.5 seconds at speed 8, the drag runs into the limit, so Z is exactly -2 and
        // not further.
        Assert.Equal(new Vector3(0, 0, -2), Rounded(camera.Position));
        Drag(new Vector2(30, 400), Vector2.UnitY);
        // Dragging up moves along the x axis to its limit. Y stays 0 although the camera is tilted
        // by 30 degrees, and Z keeps its earlier value.
        Assert.Equal(new Vector3(2, 0, -2), Rounded(camera.Position));

        // Rounding removes the tiny remainders of the rotation, so that the vectors can be
        // compared exactly.
        static Vector3 Rounded(Vector3 place) => new(MathF.Round(place.X, 3), MathF.Round(place.Y, 3), MathF.Round(place.Z, 3));

        static void Drag(Vector2 from, Vector2 way)
        {
            InputFeed.MoveMouse(from);
            InputFeed.Press(MouseButton.Left);
            // The press needs a step of its own before the pointer moves, so that the drag begins
            // at the starting point.
            GameLoop.Step();
            InputFeed.MoveMouse(from + way * 300);
            GameLoop.StepFor(1.5);
            InputFeed.Release(MouseButton.Left);
            GameLoop.StepFor(0.1);
        }
    }

    [Fact]
    public void A_long_text_scrolls_by_keys_and_begins_at_its_top_again()
    {
        Windows.ShowReadme(string.Join("\n", Enumerable.Repeat("line", 100)));
        GameLoop.StepFor(0.3);
        var view = Windows.m_ReadmePanel!.Object.Require<UIReadMePanel>().m_ScrollRect;
        Tap(Key.Down);
        GameLoop.StepFor(0.3);
        // A position of 1 is the top and 0 the bottom. One press moves by 200 divided by the
        // content height: a content 2000 high would stand at 0.9.
        Assert.Equal(1 - 200 / view.Content!.Height, view.VerticalPosition, 0.01f);
        // More presses than the text needs: the position must stop at 0 and not run below it.
        for (var i = 0; i < 12; i++)
        {
            Tap(Key.Down);
            GameLoop.StepFor(0.2);
        }
        Assert.Equal(0, view.VerticalPosition, 0.001f);
        Tap(Key.Escape);
        Windows.ShowReadme("another");
        Assert.Equal("", Windows.m_ReadmePanel.Object.Require<UIReadMePanel>().textReadme);
        // Read without a step after the new text is shown, so the view must already be back at the
        // top.
        Assert.Equal(1, view.VerticalPosition);
    }
}
