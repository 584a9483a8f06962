/*
 * Checks toggles, bars, sliders, input fields, scroll views and dropdowns by using them through
 * the helpers of UiWorld. A test places a widget at fixed pixels in the lower left corner, often
 * collects its events in a list, and sends clicks, drags, keys or typed text. The expected numbers
 * follow from those pixel positions, so changing a size or position means working them out again.
 * After setting a property directly, most tests step the loop before they read the layout.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class WidgetTests : UiWorld
{
    /// <summary>
    /// Setting false on a toggle that is off raises nothing. Then code turns it on, the click turns
    /// it off and the pad's submit button turns it on again, which gives true, false, true.
    /// </summary>
    [Fact]
    public void A_toggle_raises_its_event_only_for_a_different_state()
    {
        var heard = new List<bool>();
        var toggle = Canvas.AddToggle("toggle", "Shadows");
        toggle.Rect.At(Align.BottomLeft, 0, 0, 200, 40);
        toggle.Changed.Add(heard.Add);
        Clock.TimeScale = 0; // a menu over a paused match
        toggle.IsOn = false;
        GameLoop.Step();
        Assert.Equal(0, toggle.Mark!.Fade);
        toggle.IsOn = true;
        Click(toggle.Rect);
        Tap(PadControl.Action1);
        Assert.Equal([true, false, true], heard);
        // The mark fades in although the time scale is 0, so the fade must not depend on the
        // scaled time.
        GameLoop.StepFor(1);
        Assert.Equal(1, toggle.Mark.Fade);
    }

    [Fact]
    public void Widgets_begin_with_what_they_were_given()
    {
        Assert.True(Canvas.AddToggle("toggle", "", isOn: true).IsOn);
        var bar = Canvas.AddBar("health", 100, 40);
        bar.Rect.At(Align.BottomLeft, 0, 0, 200, 20);
        GameLoop.Step();
        // The drag runs from a tenth to nine tenths of the bar's width. A bar that took input
        // would not stay at 40.
        Drag(new Vector2(20, 10), new Vector2(180, 10));
        Assert.Equal(40, bar.Value);
        var button = Canvas.AddButton("price", "5 coins", Theme.AccentButton, Icons.Coins);
        // The icon is a label of its own and comes before the text.
        Assert.Equal([Icons.Coins, "5 coins"], button.Object.GetAllInTree<Label>().Select(static label => label.Text));
        // Tags in a player's name are shown as plain text.
        var name = Canvas.AddInput("name", text: "<size=9>Wolf");
        GameLoop.Step();
        // The eight characters of the tag and the four of the name make twelve glyphs; a tag that
        // was obeyed would leave four.
        Assert.Equal(12, name.Label!.LaidOut().Glyphs.Length);
    }

    /// <summary>
    /// The bar is 200 wide, so 0.3 gives 60 and 1 gives 200. A value of 0.02 would give 4 and is
    /// raised to the least fill of 10, and so is 0.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(0.02f, 10)]
    [InlineData(0.3f, 60)]
    [InlineData(1, 200)]
    public void A_bar_shows_its_value_exactly_unless_that_is_too_small_to_see(float value, float width)
    {
        var bar = Canvas.Add("bar").At(Align.BottomLeft, 0, 0, 200, 10).Object.Add<Slider>();
        bar.Fill = bar.Rect.Add("fill").Fill();
        bar.LeastFill = 10;
        bar.Value = value;
        GameLoop.Step();
        Assert.Equal(width, bar.Fill.Size.X, 0.1f);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_steps_with_keys()
    {
        var heard = new List<float>();
        var slider = Canvas.AddSlider("slider", 100, 200, 150);
        slider.Rect.At(Align.BottomLeft, 0, 0, 222, 40);
        slider.Changed.Add(heard.Add);
        GameLoop.Step();
        // The slider's line ends half a handle before each end of the widget.
        Drag(new Vector2(61, 20), new Vector2(161, 20));
        Assert.Equal(175, slider.Value, 0.01f);
        // One step up and two down leave one step down, so a step is 5 here: 175 + 5 - 5 - 5 =
        // 170.
        Tap(Key.Right);
        Tap(PadControl.DPadLeft);
        Tap(PadControl.DPadLeft);
        Assert.Equal(170, slider.Value, 0.01f);
        slider.Value = slider.Value;
        // A maximum below the value pulls the value down with it and reports the change.
        slider.Maximum = 160;
        Assert.Equal((160f, 160f), (slider.Value, heard[^1]));
        // The pointer leaves the widget far to the right, and the value stops at the maximum.
        Drag(new Vector2(100, 20), new Vector2(900, 20));
        Assert.Equal(160, slider.Value);
        slider.IsReadOnly = true;
        Tap(Key.Left);
        Drag(new Vector2(100, 20), new Vector2(50, 20));
        Assert.Equal(160, slider.Value);

        // A key changes a slider of whole numbers by at least 1.
        var lives = Canvas.AddSlider("lives", 1, 4, 2);
        lives.IsWhole = true;
        // Keys go to the focused object, so the new slider gets the focus by code.
        Focus.Set(lives.Object);
        Tap(Key.Right);
        Assert.Equal(3, lives.Value);
    }

    [Fact]
    public void A_field_takes_text_ends_with_enter_and_forgets_with_escape()
    {
        var ended = new List<string>();
        var field = Canvas.AddInput("name", text: "Wolf");
        field.Rect.At(Align.BottomLeft, 0, 0, 200, 40);
        // Four letters are there already, so four of the six typed ones fit and the text becomes
        // "Wolf Ёж1".
        field.MaxLength = 8;
        field.EditEnded.Add(ended.Add);
        AddButton("above", 50, 100);
        GameLoop.Step();
        Click(new Vector2(150, 20));
        InputFeed.Type(" Ёж123");
        Frames(2);
        // Up must not move the focus to the button above while the field is edited. Left and
        // Backspace then remove the ж before the 1, and Space, which is also a submit key, neither
        // ends the editing nor writes anything without typed text.
        Tap(Key.Up);
        Tap(Key.Left);
        Tap(Key.Backspace);
        Tap(Key.Space);
        Assert.Equal((true, "Wolf Ё1"), (field.IsEditing, field.Text));
        Tap(Key.Enter);
        Assert.Equal((false, "Wolf Ё1"), (field.IsEditing, ended.Single()));

        // Enter on the focused field begins a new edit with the caret at the end. Escape then
        // brings back the text from before this edit.
        Tap(Key.Enter);
        InputFeed.Type("x");
        Frames(2);
        Assert.Equal((true, "Wolf Ё1x"), (field.IsEditing, field.Text));
        Tap(Key.Escape);
        Assert.Equal((false, "Wolf Ё1"), (field.IsEditing, field.Text));

        // A click puts the caret where the field was clicked, here before the first letter.
        Click(new Vector2(15, 20));
        InputFeed.Type("A");
        Frames(2);
        // A click elsewhere ends the edit and reports the text, as Enter does.
        Click(new Vector2(600, 600));
        Assert.Equal("AWolf Ё1", ended[^1]);
    }

    [Fact]
    public void A_field_goes_on_where_its_text_was_changed_meanwhile_and_takes_whole_characters_away()
    {
        var field = Canvas.AddInput("name", text: "Commander");
        field.Rect.At(Align.BottomLeft, 0, 0, 200, 40);
        GameLoop.Step();
        Click(new Vector2(190, 20));
        // The caret stood behind the nine letters of the old text. It has to move back to the end
        // of the two new ones, or the typed text would have no valid place.
        field.Text = "Al";
        InputFeed.Type("x😀y");
        Frames(2);
        Assert.Equal("Alx😀y", field.Text);
        Tap(Key.Left);
        // The emoji takes two chars in a string. Removing one of them would leave half a character
        // behind.
        Tap(Key.Backspace);
        Assert.Equal("Alxy", field.Text);
    }

    /// <summary>
    /// What follows the marking decides: typed text replaces everything, Left drops the marking and
    /// puts the caret at the start, and Backspace empties the field.
    /// </summary>
    [Fact]
    public void Control_and_A_mark_all_of_a_field_for_what_comes_next()
    {
        var field = Canvas.AddInput("name", text: "Player");
        field.Rect.At(Align.BottomLeft, 0, 0, 200, 40);
        GameLoop.Step();
        Click(new Vector2(150, 20));
        Mark();
        InputFeed.Type("To");
        Frames(2);
        Assert.Equal("To", field.Text);
        Mark();
        Tap(Key.Left);
        InputFeed.Type("m");
        Frames(2);
        Assert.Equal("mTo", field.Text);
        Mark();
        Tap(Key.Backspace);
        Assert.Equal("", field.Text);

        static void Mark()
        {
            // Control stays down through the frames of the tap, and the frames after its release
            // keep it apart from the next key.
            InputFeed.Press(Key.LeftControl);
            Tap(Key.A);
            InputFeed.Release(Key.LeftControl);
            Frames(2);
        }
    }

    [Fact]
    public void A_scroll_view_moves_by_drag_wheel_and_code_and_its_buttons_are_not_clicked_by_a_drag()
    {
        var clicks = 0;
        var view = Canvas.AddScrollView("list");
        view.Object.Require<UiRect>().At(Align.BottomLeft, 0, 0, 200, 208);
        var rows = Enumerable.Range(0, 20).Select(i => view.Content!.AddButton($"{i}", $"{i}", Theme.FlatButton)).ToList();
        rows.ForEach(row => row.Clicked.Add(() => clicks++));
        Frames(2);
        // Position 1 is the top of the list and 0 its lower end.
        Assert.Equal(1, view.VerticalPosition);

        // Dragging upwards pulls the rows up, so the position falls below 1. The button under the
        // pointer gets both press and release and still must not count a click.
        Drag(new Vector2(100, 50), new Vector2(100, 150));
        GameLoop.StepFor(3);
        var dragged = view.VerticalPosition;
        Assert.True(dragged is > 0.5f and < 0.95f, $"{dragged}");
        Assert.Equal(0, clicks);
        InputFeed.Scroll(new Vector2(0, 50));
        GameLoop.StepFor(3);
        Assert.Equal(1, view.VerticalPosition);

        Assert.Equal(view.Viewport!.ScreenArea.MaxY, view.Content!.ScreenArea.MaxY, 0.01f);

        // The click lands in the middle of the scrollbar, which means position 0.5.
        Click(view.UpDownBar!.Rect);
        Assert.Equal(0.5f, view.VerticalPosition, 0.01f);
        view.VerticalPosition = 0;
        GameLoop.Step();
        Assert.Equal(view.Viewport!.ScreenArea.Y, view.Content!.ScreenArea.Y, 0.01f);
        view.Reveal(rows[0].Rect);
        Assert.Equal(view.Viewport.ScreenArea.MaxY, rows[0].Rect.ScreenArea.MaxY, 0.01f);
        Click(rows[0].Rect);
        Assert.Equal(1, clicks);

        // The view scrolls to the button that keys or pads have focused, and to the frame around it.
        for (var i = 0; i < 5; i++)
        {
            Tap(Key.Down);
            Tap(PadControl.DPadDown);
        }
        GameLoop.StepFor(1);
        Assert.Same(rows[10].Object, Focus.Current);
        // The row stops 10 pixels above the lower edge of the view, which leaves room for its
        // frame.
        Assert.Equal(view.Viewport.ScreenArea.Y + 10, rows[10].Rect.ScreenArea.Y, 1f);

        // There is no scrollbar beside a list that fits.
        rows.Skip(3).ToList().ForEach(static row => row.Object.Destroy());
        Frames(3);
        Assert.False(view.UpDownBar.Object.Active);
    }

    [Fact]
    public void A_finger_that_trembles_still_clicks_on_a_screen_with_many_pixels()
    {
        Window.Resize(2560, 1440);
        var clicks = 0;
        var view = Canvas.AddScrollView("list");
        view.Object.Require<UiRect>().At(Align.BottomLeft, 0, 0, 200, 208);
        for (var i = 0; i < 20; i++)
            view.Content!.AddButton($"{i}", $"{i}", Theme.FlatButton).Clicked.Add(() => clicks++);
        Frames(2);
        var finger = view.Content!.Object.Children[1].Require<UiRect>().ScreenArea.Centre;
        // In a window of twice the usual width and height, 12 pixels of movement still count as a
        // click. The 30 pixels below are a drag, so the count stays at 1.
        Drag(finger, finger + new Vector2(0, 12));
        Assert.Equal(1, clicks);
        Drag(finger, finger + new Vector2(0, 30));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_scroll_view_that_is_hidden_during_a_drag_forgets_it()
    {
        var view = Canvas.AddScrollView("list");
        view.Object.Require<UiRect>().At(Align.BottomLeft, 0, 0, 200, 208);
        for (var i = 0; i < 50; i++)
            view.Content!.AddButton($"{i}", $"{i}", Theme.FlatButton);
        GameLoop.Step();
        // The view is hidden while the mouse button is still down, so the release comes when the
        // view is no longer active.
        Drag(new Vector2(100, 50), new Vector2(100, 150), beforeRelease: () => view.Object.Active = false);
        view.Object.Active = true;
        GameLoop.Step();
        var position = view.VerticalPosition;
        Assert.True(position < 1);
        // Neither the held pointer nor leftover speed may move the view once it is shown again,
        // but the wheel must still work.
        GameLoop.StepFor(1);
        Assert.Equal(position, view.VerticalPosition);
        InputFeed.Scroll(new Vector2(0, 50));
        GameLoop.StepFor(3);
        Assert.Equal(1, view.VerticalPosition);
    }

    [Fact]
    public void An_open_list_is_chosen_from_by_keys_or_pointer_and_lies_over_everything()
    {
        var heard = new List<int>();
        var dropdown = AddLanguages();
        dropdown.Changed.Add(heard.Add);
        AddButton("behind", 0, 0);
        Click(dropdown.Rect);
        // The list belongs to the dropdown, while the blocker is the last child of the canvas and
        // so comes after the button added before it.
        Assert.Equal(("Dropdown List", "Blocker"), (dropdown.Object.Children[^1].Name, Canvas.Object.Children[^1].Name));
        var hits = new List<SceneObject>();
        HitTest.All(dropdown.Object.Find("Dropdown List")!.Require<UiRect>().ScreenArea.Centre, hits);
        // Comparing the hits with the same hits without repeats shows that no object is reported
        // twice.
        Assert.Equal(hits.Distinct(), hits);
        // Two steps down from the first option and Enter choose index 2, close the list and give
        // the focus back to the dropdown.
        Tap(Key.Down);
        Tap(PadControl.DPadDown);
        Tap(Key.Enter);
        Assert.Equal((2, false, dropdown.Object), (dropdown.Index, dropdown.IsOpen, Focus.Current));

        Tap(PadControl.Action1);
        Click(dropdown.Object.Find("Dropdown List")!.GetAllInTree<Button>()[0].Rect);
        // The click has already chosen index 0, so setting it again adds nothing to the events.
        dropdown.Index = 0;
        Assert.Equal([2, 0], heard);
        Assert.DoesNotContain(Canvas.Object.Children, child => child.Name == "Blocker");
    }

    [Fact]
    public void An_open_list_closes_by_a_press_elsewhere_and_by_back_without_telling_the_screen_below()
    {
        var dropdown = AddLanguages();
        Click(dropdown.Rect);
        Click(new Vector2(1000, 600));
        Assert.False(dropdown.IsOpen);

        // Enter opens the list again because the dropdown kept the focus after the press
        // elsewhere.
        Tap(Key.Enter);
        Assert.True(dropdown.IsOpen);
        var backs = 0;
        var watcher = Canvas.Object.Add<Watcher>();
        // Counts the frames in which the cancel action is released, as a screen below would notice
        // them. The first Escape closes the list and must stay unseen; the second is counted.
        watcher.EachFrame = () => backs += UiInput.Actions.Cancel!.WasReleased ? 1 : 0;
        Tap(Key.Escape);
        Assert.Equal((false, 0), (dropdown.IsOpen, backs));
        Tap(Key.Escape);
        Assert.Equal(1, backs);

        // When a screen with an open list is hidden, the list closes and its blocker, which catches clicks beside it, is removed.
        dropdown.Open();
        dropdown.Object.Active = false;
        GameLoop.Step();
        Assert.DoesNotContain(Canvas.Object.Children, static child => child.Name == "Blocker");
    }

    [Theory]
    [InlineData(7, 7)]
    [InlineData(18, 7.5f)]
    public void An_open_list_shows_at_most_seven_and_a_half_options(int options, float shown)
    {
        var dropdown = AddLanguages();
        dropdown.Options = [.. Enumerable.Range(1, options).Select(static number => new DropdownOption($"{number}"))];
        dropdown.Open();
        GameLoop.Step();
        var scroll = dropdown.Object.GetInTree<ScrollView>()!;
        var option = scroll.Content!.Height / options;
        // The visible height is the smaller of content and view, and dividing it by the height of
        // one option gives how many show.
        Assert.Equal(shown, MathF.Min(scroll.Content.Height, scroll.Object.Require<UiRect>().Height) / option, 0.15f);
    }

    [Fact]
    public void Other_options_keep_the_index_and_raise_nothing()
    {
        var dropdown = AddLanguages();
        // Index 99 lies beyond the three options and ends as 2, the last one. It must outlast the
        // empty list too, so that the third new option is shown.
        dropdown.Index = 99;
        var heard = 0;
        dropdown.Changed.Add(_ => heard++);
        dropdown.Options = [];
        dropdown.Options = [new("um"), new("dois"), new("três")];
        GameLoop.Step();
        Assert.Equal((2, 0, "três"), (dropdown.Index, heard, dropdown.Caption!.Text));
    }

    private Dropdown AddLanguages()
    {
        var dropdown = Canvas.AddDropdown(
            "language", new DropdownOption("one"), new DropdownOption("two"), new DropdownOption("three"));
        dropdown.Rect.At(Align.BottomLeft, 0, 0, 200, 40);
        return dropdown;
    }

    /// <summary>
    /// Runs a test's code within a frame. A state that lasts one frame could be over by the time
    /// Tap has stepped its three.
    /// </summary>
    private sealed class Watcher : Component
    {
        public Action? EachFrame;

        protected internal override void OnFrame() => EachFrame?.Invoke();
    }
}
