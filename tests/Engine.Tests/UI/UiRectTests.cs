using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class UiRectTests : UiWorld
{
    [Fact]
    public void Corners_keep_their_distance_from_the_anchors_when_the_screen_changes()
    {
        var rect = Canvas.Add("bar");
        (rect.AnchorMin, rect.AnchorMax) = (new Vector2(0, 1), new Vector2(1, 1));
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(10, -60), new Vector2(-10, 0));
        Assert.Equal(new Rect(10, 660, 1260, 60), rect.ScreenArea);

        Window.Resize(2560, 1440);
        GameLoop.Step();
        Assert.Equal(new Rect(20, 1320, 2520, 120), rect.ScreenArea);
        Assert.Equal(new Vector2(1260, 60), rect.Size);
    }
}
