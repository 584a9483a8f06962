/*
 * Checks which widget holds the keyboard and pad focus, how directions, clicks and submits move or
 * use it, and when its ring is shown. Tests place widgets on the inherited Canvas, set a start
 * with Focus.Set or a click, send input through Tap, Click or InputFeed, and then read the static
 * Focus.Current. Directional tests step the game loop once after building, before the first move.
 * Where the order of events matters, the nested Cell widget writes each event it gets into a list
 * that several cells can share.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class FocusTests : UiWorld
{
    [Fact]
    public void The_old_object_hears_first_and_the_new_one_is_current_when_it_hears()
    {
        var told = new List<string>();
        var a = AddCell("a", 0);
        var b = AddCell("b", 100);
        // Both cells write to one list, so the order of events between the two widgets is checked
        // and not just the order within each.
        a.Told = b.Told = told;
        Focus.Set(a.Object);
        // Setting the object that is already current raises no event: the expected list holds "a
        // selected" once.
        Focus.Set(a.Object);
        Focus.Set(b.Object);
        // The deselected cell still reads itself as current, because its event comes before
        // Focus.Current changes to null.
        Focus.Set(null);
        Assert.Equal(
            ["a selected, current a", "a deselected, current a", "b selected, current b", "b deselected, current b"], told);

        Focus.Set(a.Object);
        // No step follows the destruction, so the focus has to let go of a destroyed object at
        // once.
        a.Object.Destroy();
        Assert.Null(Focus.Current);
    }

    [Fact]
    public void The_ring_around_the_chosen_button_is_shown_to_keys_and_not_to_the_mouse()
    {
        var button = AddButton("button", 200, 200);
        AddButton("other", 300, 200);
        Click(button.Rect);
        Assert.False(UiInput.ShowsFocus);
        // The second button gives the key a neighbour to go to; the key press is what turns the
        // ring on, and the next click turns it off again.
        Tap(Key.Right);
        Assert.True(UiInput.ShowsFocus);
        Click(button.Rect);
        Assert.False(UiInput.ShowsFocus);
    }

    /// <summary>
    /// The area spans x 200 to 500 and its ring bearer x 600 to 650. A ring drawn around the area
    /// itself would put corners near 200, far outside the accepted 580 to 670, which leaves 20
    /// units around the button.
    /// </summary>
    [Fact]
    public void The_ring_of_an_area_is_around_the_button_that_it_presses()
    {
        var area = Canvas.Add("area").At(Align.BottomLeft, 200, 200, 300, 300).Object.Add<Widget>();
        var button = Canvas.Add("button").At(Align.BottomLeft, 600, 300, 50, 50).Object.Add<Widget>();
        area.RingBearer = button;
        Focus.Set(area.Object);
        // The ring is only shown once a key has been used, so without this tap there would be
        // nothing to draw.
        Tap(Key.Up);
        GameLoop.StepFor(1);
        var list = new DrawList();
        CanvasTree.Draw(Canvas.Object.Require<Canvas>(), list);
        // Assert.All passes on an empty list, so this line makes sure that something was drawn at
        // all.
        Assert.NotEmpty(list.Vertices.ToArray());
        Assert.All(list.Vertices.ToArray(), corner => Assert.InRange(corner.Position.X, 580, 670));
    }

    [Fact]
    public void Directions_lead_to_the_nearest_widget_that_can_be_used()
    {
        var middle = AddButton("middle", 200, 200);
        var right = AddButton("right", 400, 210);
        var farRight = AddButton("far", 500, 200);
        var above = AddButton("above", 230, 300);
        GameLoop.Step();
        Focus.Set(middle.Object);
        // The button at 400 wins over the one at 500 although it stands 10 higher than the start.
        Tap(Key.Right);
        Assert.Same(right.Object, Focus.Current);
        // The focus is on this button while it is disabled. Left must still lead away from it, and
        // Right must then pass over it to the one at 500.
        right.Interactable = false;
        Tap(PadControl.DPadLeft);
        Tap(PadControl.DPadRight);
        Assert.Same(farRight.Object, Focus.Current);
        Tap(Key.Left);
        Tap(Key.Up);
        Assert.Same(above.Object, Focus.Current);
        // Nothing lies higher, so the focus stays where it is instead of wrapping round or being
        // cleared.
        Tap(Key.Up);
        Assert.Same(above.Object, Focus.Current);
    }

    /// <summary>
    /// The start button and "straight above" share x = 400, with the list between them. Going by
    /// alignment alone, Up would jump over the list; instead it enters at the lower item, goes on
    /// to the upper one, and leaves only from there.
    /// </summary>
    [Fact]
    public void Keys_skip_no_list_and_leave_it_only_where_it_has_no_further_item()
    {
        var button = AddButton("button", 400, 0);
        var view = Canvas.Add("list").At(Align.BottomLeft, 0, 100, 500, 110);
        var content = view.Add("content").At(Align.TopLeft, 0, 0, 500, 110);
        view.Object.Add(new ScrollView { Viewport = view, Content = content });
        var lower = AddButton("lower", 0, 0, content);
        var upper = AddButton("upper", 60, 60, content);
        var above = AddButton("above", 0, 400);
        AddButton("straight above", 400, 400);
        GameLoop.Step();
        Focus.Set(button.Object);
        // Each round presses Up once, so the array is the exact path, with no press that leaves
        // the focus in place.
        foreach (var next in (Button[])[lower, upper, above])
        {
            Tap(Key.Up);
            Assert.Same(next.Object, Focus.Current);
        }
    }

    [Fact]
    public void Explicit_links_are_followed_and_none_leads_nowhere()
    {
        var a = AddButton("a", 0, 0);
        var b = AddButton("b", 100, 0);
        var c = AddButton("c", 200, 0);
        // The link skips b, which is nearer, at 100 against 200. Directions without a link, such
        // as Up below, lead nowhere in explicit mode.
        a.Navigation = new(NavigationMode.Explicit, Right: c);
        c.Navigation = new(NavigationMode.None);
        // The with expression changes the mode alone and keeps whatever links b already had.
        b.Navigation = b.Navigation with { Mode = NavigationMode.Automatic };
        GameLoop.Step();
        Focus.Set(a.Object);
        Focus.Move(Direction.Up);
        Assert.Same(a.Object, Focus.Current);
        Focus.Move(Direction.Right);
        // The focus is on c by now, whose mode None ignores Left although b and a lie there.
        Focus.Move(Direction.Left);
        Assert.Same(c.Object, Focus.Current);
        Focus.Set(b.Object);
        // Mode None works in both directions: c can't be left by keys, and automatic navigation
        // from b doesn't choose it as a target either.
        Focus.Move(Direction.Right);
        Assert.Same(b.Object, Focus.Current);
    }

    [Fact]
    public void A_click_on_what_only_pointers_use_leaves_the_keys_where_they_are()
    {
        var item = AddButton("item", 0, 0);
        var next = AddButton("next", 100, 0);
        var other = AddButton("other", 200, 0);
        next.Navigation = new(NavigationMode.None);
        GameLoop.Step();
        Click(item.Rect);
        // This click leaves the focus on the first item. Right then starts from there and passes
        // over the clicked button to the one at 200.
        Click(next.Rect);
        Tap(Key.Right);
        Assert.Same(other.Object, Focus.Current);
    }

    /// <summary>
    /// One press held for 0.65 seconds moves the focus four cells: one for the press and three by
    /// repetition. Eight cells leave room beyond the fourth, so a repeat that ran too fast would
    /// show and not be stopped by the end of the row.
    /// </summary>
    [Fact]
    public void A_held_direction_goes_on_by_itself_and_events_name_the_pad()
    {
        var cells = Enumerable.Range(0, 8).Select(i => AddCell($"{i}", i * 100)).ToArray();
        GameLoop.Step();
        Focus.Set(cells[0].Object);
        InputFeed.Press(Pad, PadControl.DPadRight);
        GameLoop.StepFor(0.65);
        InputFeed.Release(Pad, PadControl.DPadRight);
        // Two more frames after the release show that the repetition has ended.
        Frames(2);
        Assert.Same(cells[4].Object, Focus.Current);
        Assert.Same(Pad, cells[4].Device);
        Assert.Same(UiInput.Actions, cells[4].Module);

        // With the actions module switched off, a key press no longer moves the focus.
        UiInput.Actions.Enabled = false;
        Tap(Key.Right);
        Assert.Same(cells[4].Object, Focus.Current);
    }

    [Fact]
    public void A_cell_of_the_game_s_own_answers_to_focus_click_and_submit()
    {
        var cell = AddCell("cell", 0);
        cell.Told = [];
        Click(cell.Rect);
        Tap(PadControl.Action1);
        // The flag reads false once the tap is over, even though the cell did get its submit.
        Assert.False(UiInput.Actions.HasSubmitted);
        // From here on the cell adds only its deselection to the list. The click and the submit
        // that follow must leave no entry.
        cell.Interactable = false;
        Click(cell.Rect);
        Tap(PadControl.Action1);
        Assert.Equal(
            ["cell selected, current cell", "cell clicked", "cell submitted", "cell deselected, current cell"], cell.Told);
    }

    [Fact]
    public void While_keys_drive_the_tank_the_buttons_beside_it_only_answer_to_the_pointer()
    {
        var clicks = 0;
        var button = AddButton("button", 0, 0);
        button.Clicked.Add(() => clicks++);
        // The group sits on the canvas object and so covers the button below it. It refuses the
        // focus but still lets the pointer through.
        Canvas.Object.Add<UiGroup>().TakesFocus = false;
        Click(button.Rect);
        Tap(Key.Enter);
        // One click came from the pointer. Enter added none, because no object has the focus that
        // it could submit to.
        Assert.Equal((1, null), (clicks, Focus.Current));
    }

    [Fact]
    public void The_focus_passes_over_buttons_that_cannot_have_it()
    {
        var covered = Canvas.Add("covered");
        // The setting on the parent counts for the "near" button inside it, so Right goes from 0
        // past 100 to the button at 200.
        covered.Object.Add<UiGroup>().TakesFocus = false;
        var first = AddButton("first", 0, 0);
        AddButton("near", 100, 0, covered);
        var far = AddButton("far", 200, 0);
        GameLoop.Step();
        Focus.Set(first.Object);
        Tap(Key.Right);
        Assert.Equal(far.Object, Focus.Current);
    }

    /// <summary>
    /// Makes a cell of 50 by 50 on the bottom edge at the given x. It sits on an image, which gives
    /// the pointer something to meet.
    /// </summary>
    private Cell AddCell(string name, float x)
    {
        var image = Canvas.AddImage(name);
        image.Rect.At(Align.BottomLeft, x, 0, 50, 50);
        return image.Object.Add<Cell>();
    }

    /// <summary>
    /// Records what a widget is told. Told may stay null, in which case the events go unrecorded;
    /// Device and Module keep the values of the latest selection only.
    /// </summary>
    private sealed class Cell : Widget
    {
        public List<string>? Told;
        public InputDevice? Device;
        public UiInputModule? Module;

        protected override void OnSelected(UiEvent happened)
        {
            Device = happened.Device;
            Module = happened.Module;
            // Focus.Current is read while the event is being handled, so the text shows the state
            // that a listener sees at that moment.
            Told?.Add($"{Name} selected, current {Focus.Current}");
        }

        protected override void OnDeselected(UiEvent happened) => Told?.Add($"{Name} deselected, current {Focus.Current}");

        protected override void OnClicked(UiEvent happened) => Told?.Add($"{Name} clicked");

        protected override void OnSubmitted(UiEvent happened) => Told?.Add($"{Name} submitted");
    }
}
