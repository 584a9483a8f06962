/*
 * Checks the helpers that size, place, cut, scroll and fade interface rectangles. The tests hang
 * their panels on one canvas in a window of 1280 by 720, where a canvas unit is one pixel, so the
 * expected numbers can be worked out by hand. Steps of the game loop are needed where the layout
 * or an animation has to run before a value is read.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Tests.Foundation;

public class UiHelperTests : GameTest
{
    private readonly UiRect canvas;

    public UiHelperTests()
    {
        Window.Resize(1280, 720);
        canvas = Ui.MakeCanvas();
    }

    [Fact]
    public void A_rectangle_grows_around_its_pivot()
    {
        var panel = canvas.Add("panel").At(Align.Centre, 0, 0, 100, 50);
        // The extra 100 units are shared by both sides of the centred pivot, so the edges lie at
        // -100 and 100, while the height stays at -25 to 25.
        panel.SetWidth(200);
        Assert.Equal((new Vector2(-100, -25), new Vector2(100, 25)), (panel.OffsetMin, panel.OffsetMax));
    }

    [Fact]
    public void Any_corner_of_a_rectangle_can_be_put_in_a_given_place()
    {
        var panel = canvas.Add("panel").At(Align.Centre, 0, 0, 100, 50);
        // The pivot now lies 25 units from the left edge and on the bottom edge. The left bottom
        // corner at (10, 20) puts it at (10 + 25, 20), the right top corner at (10 - 75, 20 - 50),
        // and the left top corner at zero puts it at (25, -50).
        panel.SetPivotAndAnchors(new Vector2(0.25f, 0));
        panel.SetLeftBottomPosition(new Vector2(10, 20));
        Assert.Equal((35f, 20f), (panel.LocalPosition.X, panel.LocalPosition.Y));
        panel.SetRightTopPosition(new Vector2(10, 20));
        Assert.Equal((-65f, -30f), (panel.LocalPosition.X, panel.LocalPosition.Y));
        panel.SetLeftTopPosition(Vector2.Zero);
        Assert.Equal((25f, -50f), (panel.LocalPosition.X, panel.LocalPosition.Y));
    }

    [Fact]
    public void A_screen_rectangle_counts_from_the_top()
    {
        var panel = canvas.Add("panel").At(Align.TopLeft, 30, 40, 100, 50);
        GameLoop.Step();
        Assert.Equal(new Rect(30, 40, 100, 50), panel.GetScreenRect());
        Assert.Equal(new Rect(30, 40, 100, 50), panel.RectTransformToScreenSpace());
    }

    /// <summary>
    /// Each row has the holes first and then the pieces expected from a rectangle of 100 by 100.
    /// The order counts: the strip above the hole, the parts left and right of it, then the strip
    /// below.
    /// </summary>
    public static readonly TheoryData<Rect[], Rect[]> Cuts = new()
    {
        // A hole in the middle leaves a frame.
        { [new(40, 40, 20, 20)], [new(0, 0, 100, 40), new(0, 40, 40, 20), new(60, 40, 40, 20), new(0, 60, 100, 40)] },
        // A hole that only touches the rectangle cuts nothing.
        { [new(100, 0, 50, 100)], [new(0, 0, 100, 100)] },
        // A hole as large as the rectangle leaves an empty rectangle.
        { [new(0, 0, 100, 100)], [default] },
        // A hole may reach beyond an edge of the rectangle.
        { [new(40, -20, 20, 60)], [new(0, 0, 40, 40), new(60, 0, 40, 40), new(0, 40, 100, 60)] },
        // A second hole splits the piece in which it lies.
        {
            [new(40, 0, 20, 100), new(70, 40, 10, 10)],
            [new(0, 0, 40, 100), new(60, 0, 40, 40), new(60, 40, 10, 10), new(80, 40, 20, 10), new(60, 50, 40, 50)]
        },
        // A piece that the second hole covers completely stays as it is.
        { [new(40, 0, 20, 100), new(-5, -5, 50, 110)], [new(0, 0, 40, 100), new(60, 0, 40, 100)] },
    };

    [Theory]
    [MemberData(nameof(Cuts))]
    public void Holes_are_cut_into_a_rectangle(Rect[] holes, Rect[] pieces) =>
        Assert.Equal(pieces, new Rect(0, 0, 100, 100).subtract(holes));

    /// <summary>
    /// The content is 1000 high and the view 300, so it scrolls by up to 700, with position 1 at
    /// the top. For entry 3, 0.8 means an offset of 0.2 * 700 = 140, which shows its range 300 to
    /// 400 at 160 to 260 of the view. The last entry is held at the lower limit, 0.
    /// </summary>
    [Theory]
    [InlineData(0, 1)] // the first of ten entries scrolls to the top
    [InlineData(3, 0.8f)]
    [InlineData(7, 0.2f)]
    [InlineData(9, 0)]
    public void A_selected_entry_is_scrolled_into_view(int index, float position)
    {
        var viewport = canvas.Add("view").At(Align.TopLeft, 0, 0, 200, 300);
        var content = viewport.Add("content").At(Align.TopLeft, 0, 0, 200, 1000);
        var entry = content.Add("entry").At(Align.TopLeft, 0, index * 100, 200, 100);
        var view = viewport.Object.Add(new ScrollView { Viewport = viewport, Content = content });
        GameLoop.Step();
        view.UpdateVerticalScrollPosition(entry, 0.3f);
        GameLoop.StepFor(0.4);
        Assert.Equal(position, view.VerticalPosition, 3);
    }

    [Fact]
    public void A_group_changes_its_content_when_it_is_dimmest()
    {
        var group = canvas.Object.Add<UiGroup>();
        var shown = new List<float>();
        Tween? pulse = null;
        for (var i = 1; i <= 2; i++)
        {
            // The callback notes how dim the group is when the content changes. The second round
            // passes the same tween variable again, and must also call back once and end at full
            // alpha.
            group.playAnimation(ref pulse, () => shown.Add(group.Alpha));
            GameLoop.StepFor(0.7);
            Assert.Equal((i, 1f), (shown.Count, group.Alpha));
        }
        Assert.All(shown, alpha => Assert.Equal(0.3137255f, alpha, 5));
    }
}
