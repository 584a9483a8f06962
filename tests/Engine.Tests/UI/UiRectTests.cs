/*
 * Checks how anchors, offsets, pivot, angle, parent and canvas scale decide where a rectangle
 * appears on the screen. Sizes and offsets are in canvas units and ScreenArea is in pixels; the
 * two agree on the starting screen of 1280 by 720 and drift apart when the window changes. A
 * change to the rectangle itself can be read at once, while a new window size, a world canvas and
 * size events need a step of the game loop.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class UiRectTests : UiWorld
{
    [Fact]
    public void A_needle_turns_by_its_angle()
    {
        var needle = Canvas.Add("needle");
        needle.Angle = 30;
        Assert.Equal(30, needle.Angle, 0.01f);
        // Angles turn counter-clockwise: at 30 degrees the upward direction has x = -sin 30° =
        // -0.5.
        Assert.True(needle.Object.Up.X < -0.4f);
    }

    [Fact]
    public void Corners_keep_their_distance_from_the_anchors_when_the_screen_changes()
    {
        var rect = Canvas.Add("bar");
        // The anchors span the whole upper edge, so the offsets act as margins: x runs from 10 to
        // 1280 - 10, and y from 720 - 60 to 720.
        rect.AnchorMin = new Vector2(0, 1);
        rect.AnchorMax = new Vector2(1, 1);
        rect.OffsetMin = new Vector2(10, -60);
        rect.OffsetMax = new Vector2(-10, 0);
        Assert.Equal(new Rect(10, 660, 1260, 60), rect.ScreenArea);

        Window.Resize(2560, 1440);
        GameLoop.Step();
        // The canvas scale is 2 here, so each number in pixels doubles while the size in canvas
        // units stays the same.
        Assert.Equal(new Rect(20, 1320, 2520, 120), rect.ScreenArea);
        Assert.Equal(new Vector2(1260, 60), rect.Size);
    }

    /// <summary>
    /// From a corner the distances count inwards, so the right side gives 1280 - 10 - 40 = 1230. On
    /// an axis where the alignment is central they shift right or up from the middle: (1280 - 40) /
    /// 2 + 10 = 630 and (720 - 30) / 2 + 20 = 365.
    /// </summary>
    [Theory]
    [InlineData(Align.TopLeft, 10, 670)]
    [InlineData(Align.TopRight, 1230, 670)]
    [InlineData(Align.BottomRight, 1230, 20)]
    [InlineData(Align.Bottom, 630, 20)]
    [InlineData(Align.Centre, 630, 365)]
    public void A_rectangle_is_placed_inwards_from_its_corner(Align corner, float left, float bottom) =>
        Assert.Equal(new Rect(left, bottom, 40, 30), Canvas.Add("box").At(corner, 10, 20, 40, 30).ScreenArea);

    [Fact]
    public void Moving_the_object_moves_the_rectangle_and_its_anchors_hold_it_there()
    {
        var rect = Canvas.Add("arrow").At(Align.TopRight, 0, 0, 40, 20);
        rect.Object.LocalPosition += new Vector3(-100, -50, 0);
        // Moving the object is written back to the anchored position; otherwise the next layout
        // would undo the move.
        Assert.Equal(new Vector2(-100, -50), rect.AnchoredPosition);

        Window.Resize(1600, 900);
        // A reference size equal to the window keeps the scale at 1. The rectangle then stays 100
        // and 50 from the new upper right corner: 1600 - 100 - 40 = 1460 and 900 - 50 - 20 = 830.
        Canvas.Object.Require<Canvas>().ReferenceSize = new Vector2(1600, 900);
        GameLoop.Step();
        Assert.Equal(new Rect(1460, 830, 40, 20), rect.ScreenArea);
    }

    [Fact]
    public void A_new_size_grows_about_the_pivot_and_a_new_pivot_stands_where_the_old_one_stood()
    {
        var rect = Canvas.Add("box").At(Align.BottomLeft, 100, 100, 100, 50);
        // The old pivot stood at (100, 100) in the lower left corner. The new one takes over that
        // point, so the rectangle moves by half its size.
        rect.Pivot = new Vector2(0.5f);
        Assert.Equal(new Rect(50, 75, 100, 50), rect.ScreenArea);
        // The extra 100 of width goes half to each side of the pivot, whose position stays (100,
        // 100).
        rect.Size = new Vector2(200, 50);
        Assert.Equal(new Rect(0, 75, 200, 50), rect.ScreenArea);
        Assert.Equal(new Vector3(100, 100, 0), rect.Position);
    }

    [Fact]
    public void A_control_under_another_parent_keeps_its_place_on_the_screen()
    {
        var left = Canvas.Add("left").At(Align.BottomLeft, 0, 0, 400, 400);
        var right = Canvas.Add("right").At(Align.BottomLeft, 600, 0, 200, 200);
        var centred = left.Add("centred").At(Align.Centre, 0, 0, 20, 20);

        centred.Object.SetParent(right.Object);
        Assert.Equal(new Vector2(200, 200), centred.ScreenArea.Centre);
        // The middle of the new parent is at (700, 100), so staying at (200, 200) takes an offset
        // of (-500, 100).
        Assert.Equal(new Vector2(-500, 100), centred.AnchoredPosition);
    }

    [Fact]
    public void Listeners_hear_of_a_new_size_once_and_may_answer_with_changes()
    {
        var outer = Canvas.Add("outer").At(Align.Centre, 0, 0, 100, 100);
        var inner = outer.Add("inner").At(Align.Centre, 0, 0, 10, 10);
        var heard = 0;
        outer.SizeChanged.Add(() =>
        {
            heard++;
            // The listener changes another rectangle while the event is being told. That must not
            // raise the event of the outer one again.
            inner.Width = outer.Width / 2;
        });
        Frames(2);
        outer.Width = 300;
        Frames(3);
        // One call is for the first layout and one for the new width. The inner width is half of
        // 300.
        Assert.Equal((2, 150f), (heard, inner.Width));
    }

    /// <summary>
    /// The sides are compared with 1280 by 720. At 2560 by 720 the ratios are 2 and 1, and the
    /// share blends them as powers: 2^0.5 × 1^0.5 = 1.414. With no share set, that screen goes by
    /// its height alone, while the narrow one gives the same as an even blend.
    /// </summary>
    [Theory]
    [InlineData(2560, 1440, 0.5f, 2)]
    [InlineData(2560, 720, 0f, 2)]
    [InlineData(2560, 720, 1f, 1)]
    [InlineData(2560, 720, 0.5f, 1.414214f)]
    [InlineData(640, 720, 0.5f, 0.707107f)]
    [InlineData(640, 720, null, 0.707107f)]
    [InlineData(2560, 720, null, 1)]
    public void A_canvas_grows_with_the_screen_by_the_blend_of_both_sides(
        int width, int height, float? heightShare, float expected)
    {
        Window.Resize(width, height);
        var canvas = Canvas.Object.Require<Canvas>();
        canvas.HeightShare = heightShare;
        GameLoop.Step();
        Assert.Equal(expected, canvas.ScaleFactor, 0.0001f);
        Assert.Equal(new Rect(0, 0, width, height), Canvas.ScreenArea);
    }

    [Fact]
    public void A_canvas_in_the_world_is_seen_and_met_where_its_camera_shows_it()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        // Half the height is 5 metres, so 10 metres fill the 720 pixels.
        camera.HalfHeight = 5;
        camera.Object.Position = new Vector3(0, 0, -10);
        var bar = new SceneObject("bar") { Position = new Vector3(2, 1, 0), LocalScale = new Vector3(0.1f) };
        var rect = bar.Add(new Canvas { Mode = CanvasMode.World }).Rect;
        // The object's scale of 0.1 turns 20 by 10 units into 2 by 1 metres, or 144 by 72 pixels.
        rect.Size = new Vector2(20, 10);
        var image = rect.AddImage("fill");
        GameLoop.Step();

        // The camera shows one metre as 72 pixels.
        Assert.True(Vector2.Distance(new Vector2(640 + 144, 360 + 72), image.Rect.ScreenArea.Centre) < 0.01f);
        Assert.True(Vector2.Distance(new Vector2(144, 72), image.Rect.ScreenArea.Size) < 0.01f);
        Assert.Same(image.Object, HitTest.Topmost(new Vector2(784, 432)));

        // Once the camera looks the other way, the bar is behind it.
        camera.Object.Rotation = Rotations.FromEuler(0, 180, 0);
        GameLoop.Step();
        // Seen from the other side, left and right are swapped, so a projection that ignored depth
        // would put the bar at this very point.
        Assert.Null(HitTest.Topmost(new Vector2(640 - 144, 432)));
    }
}
