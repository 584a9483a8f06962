/*
 * Tests the widgets of the interface by building small controls on one canvas, moving the game
 * loop on by hand and comparing texts, colours, sizes and active flags. The constructor makes that
 * canvas in a window of fixed size, and a helper at the end builds the scroll view that the list
 * and arrow tests start from. Time is advanced with GameLoop.Step and GameLoop.StepFor. An
 * assertion with no step before it therefore checks that a widget reacts at once, and one after a
 * step checks what the loop has done.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Tests.UI;

public class WidgetTests : GameTest
{
    private readonly UiRect canvas;

    public WidgetTests()
    {
        // The size is set before the canvas is made, so that positions on the screen are the same
        // on each machine.
        Window.Resize(1280, 720);
        canvas = Ui.MakeCanvas();
    }

    [Fact]
    public void A_number_counts_in_steps_and_announces_its_end_once()
    {
        var text = canvas.AddLabel("text", "", Theme.Body);
        var number = text.Object.Add<NumberDisplay>();
        var shown = new List<float>();
        var ends = 0;
        // Two seconds are counted in 16 steps of 0.125 s, and each adds 100 / 16 = 6.25, the first
        // value passed on. The start value is in the text at once, before the loop moves.
        number.SetTargetValue(0, 100, "{0:n2}", 2, () => ends++, (value, _) => shown.Add(value));
        Assert.Equal("0.00", text.Text);
        GameLoop.StepFor(2.5);
        Assert.Equal((16, 6.25f, "100.00", 1), (shown.Count, shown[0], text.Text, ends));
        // The end is announced too when the time is no multiple of a step.
        number.SetTargetValue(0, 10, "{0}", 0.3f, () => ends++);
        GameLoop.StepFor(1);
        Assert.Equal(("10", 2), (text.Text, ends));
        // Start and target are equal, so there is nothing to count and no end to announce: the
        // counter stays at 2.
        number.SetTargetValue(10, 10, "{0}", 1, () => ends++);
        GameLoop.StepFor(1.5);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void A_held_button_repeats_in_real_time_and_still_clicks_when_released()
    {
        var button = canvas.AddButton("button", "more", Theme.SteelButton);
        button.Rect.At(Align.Centre, 0, 0, 200, 60);
        button.Object.Add<ButtonRepeat>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        GameLoop.Step();
        // Game time stands still from here, so the four clicks within 1.37 s can only come from
        // real time. Letting go then adds the ordinary click as the fifth.
        Clock.TimeScale = 0;
        InputFeed.MoveMouse(button.Rect.ScreenArea.Centre);
        InputFeed.Press(MouseButton.Left);
        GameLoop.StepFor(1.37);
        Assert.Equal(4, clicks);
        InputFeed.Release(MouseButton.Left);
        GameLoop.StepFor(1);
        Assert.Equal(5, clicks);

        // A panel that closes meanwhile ends the press.
        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        // The button is inactive when the release arrives. It must neither click then nor go on
        // repeating once it is shown again, so 2 s later the count is still 5.
        button.Object.Active = false;
        InputFeed.Release(MouseButton.Left);
        GameLoop.Step();
        button.Object.Active = true;
        GameLoop.StepFor(2);
        Assert.Equal(5, clicks);
    }

    [Fact]
    public void A_badge_hides_its_empty_parts_and_shakes_only_at_intervals()
    {
        var picture = canvas.AddImage("picture");
        var ground = canvas.Add("ground");
        var icon = canvas.Object.Add(new bbIcon { rawImage = picture, m_Text = ground.AddLabel("text", "", Theme.Note) });
        icon.texture = Texture.White;
        icon.text = "3";
        Assert.Equal((true, true), (picture.Object.Active, ground.Object.Active));
        // A null texture hides the picture. An empty text hides the ground, which is the parent of
        // the label, so the backdrop goes along with the text.
        icon.texture = null;
        icon.text = "";
        Assert.Equal((false, false), (picture.Object.Active, ground.Object.Active));

        icon.texture = Texture.White;
        icon.shakeImage = true;
        // The first shake begins between 6.9 s and 7.07 s after it was switched on, and until then
        // the scale is untouched. Switching it off restores the scale without waiting for a step.
        GameLoop.StepFor(6.9);
        Assert.Equal(Vector3.One, picture.Object.LocalScale);
        GameLoop.StepFor(0.17);
        Assert.NotEqual(Vector3.One, picture.Object.LocalScale);
        icon.shakeImage = false;
        Assert.Equal(Vector3.One, picture.Object.LocalScale);
    }

    [Fact]
    public void Only_pads_highlight_the_control_in_focus()
    {
        var button = canvas.AddButton("button", "text", Theme.SteelButton);
        var graphic = button.TargetGraphic!;
        var light = button.Object.Add(new UIHighlighted { m_ImageToHighlight = graphic });
        Focus.Set(button.Object);
        Assert.Equal(Color.White, graphic.Color);
        // The focus is taken away so that the next Set is a real change of focus, this time with
        // s_InputMod on. The first one came before the flag was set and left the colour white.
        Focus.Set(null);
        MyInputManager.s_InputMod = true;
        Focus.Set(button.Object);
        light.ApplyHighLight();
        Assert.Equal(light.m_HighlightedColor, graphic.Color);
        // Hiding the object has to undo the highlight, or the button would come back still
        // coloured.
        light.Object.Active = false;
        Assert.Equal(Color.White, graphic.Color);
    }

    [Fact]
    public void An_arrow_hops_and_turns_and_is_back_in_place_when_it_is_hidden()
    {
        var arrow = canvas.AddImage("arrow");
        arrow.Rect.At(Align.Centre, 0, 0, 50, 50);
        // The pose at rest is read after one step and before the animation is added, because the
        // last assertion expects exactly this pose again.
        GameLoop.Step();
        var place = arrow.Object.LocalPosition;
        var turn = arrow.Object.LocalRotation;
        arrow.Object.Add<UIAnimeArrow>();
        GameLoop.StepFor(2.1);
        Assert.NotEqual(place, arrow.Object.LocalPosition);
        Assert.NotEqual(turn, arrow.Object.LocalRotation);
        arrow.Object.Active = false;
        Assert.Equal((place, turn), (arrow.Object.LocalPosition, arrow.Object.LocalRotation));
    }

    /// <summary>
    /// A positive repeat must give exactly that many blinks within 500 steps. With -1 the steps are
    /// the limit and not a count, so 9 and 10 are both accepted.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(-1, 9)]
    public void A_text_blinks_as_often_as_asked(int repeat, int blinks)
    {
        var text = canvas.AddLabel("text", "text", Theme.Body);
        text.Object.Add(new textblink { m_repeat = repeat });
        var seen = 0;
        var wasFaint = false;
        for (var i = 0; i < 500; i++)
        {
            GameLoop.Step();
            var isFaint = text.Color.A < 0.3f;
            // Counts only the step on which the alpha drops below 0.3, so a faint phase of many
            // steps is one blink. Alphas of 1, 0.2, 0.1, 0.5 and 0.2 give 2.
            seen += isFaint && !wasFaint ? 1 : 0;
            wasFaint = isFaint;
        }
        Assert.InRange(seen, blinks, repeat < 0 ? 10 : blinks);
        // Stopping has to restore full opacity from whatever phase of a blink the loop ended in.
        text.Object.Require<textblink>().stop();
        Assert.Equal(1, text.Color.A);
    }

    [Fact]
    public void A_toggle_swaps_its_pictures()
    {
        var toggle = canvas.AddToggle("toggle", "text");
        var off = canvas.AddImage("off");
        toggle.Object.Add<ToggleHide>().graphic = off;
        GameLoop.Step();
        Assert.Equal((true, false), (off.Object.Active, toggle.Mark!.Object.Active));
        // The pictures change places in the setter itself, with no step in between.
        toggle.IsOn = true;
        Assert.Equal((false, true), (off.Object.Active, toggle.Mark.Object.Active));
        Assert.Same(toggle.Mark, toggle.TargetGraphic);
    }

    [Fact]
    public void The_colour_of_a_bar_shows_how_full_it_is()
    {
        var health = canvas.AddBar("health", 100);
        var progress = canvas.AddBar("progress");
        health.Object.Add<UIMixColorBar>();
        progress.Maximum = 100;
        progress.Minimum = 50;
        progress.Object.Add(new SliderProgressColor { m_Slider = progress });
        // 30 of 100 is a share of 0.3, which gives green 0.3 and red 1 - 0.3 = 0.7.
        health.Value = 30;
        Assert.Equal(new Color(0.7f, 0.3f, 0), health.Fill!.Object.Require<Panel>().Color);
        // 75 lies halfway between 50 and 100, where this bar is expected to be pure green and not
        // a mixture like the one above.
        progress.Value = 75;
        Assert.Equal(new Color(0, 1, 0), progress.Fill!.Object.Require<Panel>().Color);
    }

    [Fact]
    public void A_list_is_as_long_as_the_entries_it_shows()
    {
        var view = MakeView(out var content);
        var column = content.Object.Add<ColumnLayout>();
        column.Spacing = 5;
        column.Padding = new Edges(0, 10);
        for (var i = 0; i < 4; i++)
            content.AddImage($"entry {i}").Rect.Size = new Vector2(100, 40);
        content.Object.Children[3].Active = false;
        // Adding the component sizes the content at once. Three active entries of 40, two gaps of
        // 5 and a padding of 10 at both ends make 120 + 10 + 20 = 150. Counting the inactive
        // fourth entry would give 195.
        var size = view.Object.Add<UIAjusteContentSize>();
        Assert.Equal(150, content.Height);

        column.Destroy();
        var grid = content.Object.Add<GridLayout>();
        grid.CellSize = new Vector2(100, 50);
        grid.Spacing = new Vector2(10);
        view.ScrollsSideways = true;
        for (var i = 0; i < 3; i++)
            content.Add($"cell {i}");
        // Entries added later need this explicit call. The result is three columns, 3 * 100 + 2 *
        // 10 = 320, by three rows, 3 * 50 + 2 * 10 = 170.
        size.AdjusteContentSize();
        Assert.Equal(new Vector2(320, 170), content.Size);

        GameLoop.Step();
        view.HorizontalPosition = 0.9f;
        // The scroll starts at 0.9 and must stop exactly at 1, the right end, instead of running
        // past it.
        size.moveScrollRight(1);
        GameLoop.StepFor(0.2);
        Assert.Equal(1, view.HorizontalPosition);
    }

    [Fact]
    public void Scroll_arrows_appear_only_where_there_is_more_content()
    {
        var view = MakeView(out var content);
        var arrows = view.Object.Add(new UIEnableDisableArows
        {
            m_scrollRect = view,
            m_LeftArow = new SceneObject("left"),
            m_RightArow = new SceneObject("right"),
        });
        // The viewport is 200 wide too, so nothing is cut off. One unit more, at 201, is enough
        // for an arrow.
        content.Width = 200;
        arrows.EnableDisableArows();
        Assert.False(arrows.m_LeftArow.Active);
        content.Width = 201;
        arrows.EnableDisableArows();
        Assert.True(arrows.m_RightArow.Active);
        GameLoop.Step();
        // This time EnableDisableArows isn't called: the component has to notice the wider
        // viewport during the step.
        view.Viewport!.Width = 300;
        GameLoop.Step();
        Assert.False(arrows.m_RightArow.Active);
    }

    [Fact]
    public void The_head_of_a_table_follows_the_columns_of_its_first_row()
    {
        var head = canvas.Add("head");
        var rows = canvas.Add("rows");
        var row = rows.Add("row");
        foreach (var (x, width) in (ReadOnlySpan<(float, float)>)[(0, 80), (90, 200)])
        {
            row.Add("cell").At(Align.TopLeft, x, 0, width, 30);
            head.Add("title").At(Align.TopLeft, 0, 0, 10, 20);
        }
        // This title has no cell in the first row, so it keeps its own place and width. The other
        // two take x and width from their cells, and their height stays 20.
        head.Add("more").At(Align.TopLeft, 7, 0, 10, 20);
        head.Object.Add<UIAjustHeadSize>().ContentRef = rows;
        GameLoop.Step();
        Assert.Equal(
            [(0, 80, 20), (90, 200, 20), (7, 10, 20)],
            head.Object.Children.Select(static title => title.Require<UiRect>())
                .Select(static title => (title.OffsetMin.X, title.Width, title.Height)));

        rows.At(Align.TopLeft, -35, 0, 600, 300);
        // OnChangeValue is called by hand in place of a scroll event. It copies the horizontal
        // offset of m_scrollRectLink to m_scrollRect, here -35 from the rows to the head.
        canvas.Object.Add(new UILinkScrollHorizonalPosition
        {
            m_scrollRect = head,
            m_scrollRectLink = rows,
        }).OnChangeValue(default);
        Assert.Equal(-35, head.OffsetMin.X);
    }

    [Fact]
    public void A_linked_rectangle_follows_another_one_across_the_screen()
    {
        var goal = canvas.Add("goal").At(Align.TopLeft, 100, 100, 80, 40);
        var follower = canvas.Add("holder").At(Align.Centre, 0, 0, 10, 10).Add("follower").At(Align.Centre, 0, 0, 10, 10);
        // Linking alone changes nothing: after 0.5 s the follower is still 10 wide. Only when the
        // goal moves does it take over place and size, within 0.25 s. The two have different
        // parents and anchors, so their areas on the screen are compared.
        follower.Object.Add<UiLink>().rectTransformLink = goal;
        GameLoop.StepFor(0.5);
        Assert.Equal(10, follower.Width);
        goal.AnchoredPosition += new Vector2(50, -20);
        GameLoop.StepFor(0.25);
        Assert.Equal(goal.ScreenArea, follower.ScreenArea);
    }

    [Fact]
    public void Developers_can_see_how_long_frames_take()
    {
        var display = canvas.Object.Add<FPSDisplay>();
        GameLoop.StepFor(3);
        // 1000 ms / 60 is 16.7 ms. The display creates the object FrameTime at the root of the
        // scene, and disabling the component has to remove it again.
        Assert.Equal("16.7 ms (60 fps)", Scenes.Find("/FrameTime")!.GetInTree<Label>()!.Text);
        display.Enabled = false;
        Assert.Null(Scenes.Find("/FrameTime"));
    }

    private ScrollView MakeView(out UiRect content)
    {
        // Viewport and content start with the same size, so nothing can be scrolled until a test
        // enlarges the content. The ScrollView sits on the viewport's own object.
        var viewport = canvas.Add("view").At(Align.TopLeft, 0, 0, 200, 100);
        var inside = content = viewport.Add("content").At(Align.TopLeft, 0, 0, 200, 100);
        return viewport.Object.Add(new ScrollView { Viewport = viewport, Content = inside });
    }
}
