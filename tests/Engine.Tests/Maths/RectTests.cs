/*
 * Checks Rect, built from x, y, width and height, at its edges and in combination with others.
 */
namespace Ironvale.Engine.Tests.Maths;

public class RectTests
{
    [Theory]
    [InlineData(10, 20, true)]
    [InlineData(39.9f, 59.9f, true)]
    [InlineData(40, 30, false)]
    [InlineData(20, 60, false)]
    [InlineData(9, 30, false)]
    [InlineData(20, 19, false)]
    public void A_point_is_inside_up_to_the_far_edges(float x, float y, bool inside) =>
        Assert.Equal(inside, new Rect(10, 20, 30, 40).Contains(new Vector2(x, y)));

    [Fact]
    public void What_two_rectangles_have_in_common_is_empty_when_they_are_apart()
    {
        var window = new Rect(10, 20, 30, 40);
        // The window ends at x = 40 and y = 60, so 20 by 10 remains.
        Assert.Equal(new Rect(20, 50, 20, 10), window.Intersection(new Rect(20, 50, 90, 90)));
        Assert.Equal(Vector2.Zero, window.Intersection(new Rect(50, 70, 5, 5)).Size);
        // Sharing only the edge at x = 40 is no overlap.
        Assert.False(window.Overlaps(new Rect(40, 20, 5, 5)));
        Assert.Equal(new Rect(10, 5, 50, 55), window.Including(new Rect(50, 5, 10, 5)));
    }
}
