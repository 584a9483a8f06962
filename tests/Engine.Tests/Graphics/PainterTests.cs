/*
 * Draws with Painter into small pictures in memory and compares single pixels, so no window is
 * needed. Points and sizes are given to the painter as fractions of the picture, while the checks
 * use whole pixels. Further tests cover the regions of a TextureAtlas, the halving of a picture
 * and the blending of half transparent colours.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class PainterTests
{
    private static readonly Rgba Red = new(255, 0, 0, 255);

    /// <summary>Shapes around the middle that leave the corners free.</summary>
    public static TheoryData<string, Action<Painter>> Shapes => new()
    {
        { "disc", static painter => painter.Disc(new(0.5f, 0.5f), 0.4f, Red) },
        { "box", static painter => painter.Box(new Rect(0.2f, 0.2f, 0.6f, 0.6f), Red) },
        { "line", static painter => painter.Line(new(0.2f, 0.5f), new(0.8f, 0.5f), 0.3f, Red) },
        { "polygon", static painter => painter.Polygon(Red, new(0.1f, 0.2f), new(0.9f, 0.2f), new(0.5f, 0.9f)) },
        { "star", static painter => painter.Star(new(0.5f, 0.5f), 0.5f, 5, Red) },
        { "triangles", static painter => painter.Triangles(Red, new(0.1f, 0.2f), new(0.9f, 0.2f), new(0.5f, 0.9f)) },
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void A_shape_covers_its_inside_and_nothing_else(string shape, Action<Painter> paint)
    {
        var picture = new Picture(32, 32);
        paint(new Painter(picture));
        // The centre of this pixel lies at about 0.52 across and 0.45 down, a point inside each of
        // the shapes above.
        Assert.True(Red == picture[16, 14], shape);
        Assert.All([picture[0, 0], picture[31, 0], picture[0, 31], picture[31, 31]], static corner => Assert.Equal(0, corner.A));
    }

    [Fact]
    public void Each_picture_of_an_atlas_lies_in_its_own_region_and_leaves_its_neighbours_alone()
    {
        // The disc's radius of 2 reaches far beyond its own picture, so it would paint over "a"
        // and "c" if it were not cut off at the edge.
        var atlas = new TextureAtlas(
            "signs", 16, ("a", static a => a.Fill(Red)), ("b", static b => b.Disc(new(0.5f), 2, Color.White)),
            ("c", static c => c.Fill(Color.Black)));
        foreach (var (name, colour) in new[] { ("a", Red), ("b", Rgba.White), ("c", (Rgba)Color.Black) })
        {
            var region = atlas.Find(name)!.Value;
            for (var corner = 0; corner < 4; corner++)
            {
                // Corners 0 to 3 are (0.01, 0.01), (0.99, 0.01), (0.01, 0.99) and (0.99, 0.99) of
                // the region, just inside its edges, where a neighbour's colour would show first.
                var at = region.Position + region.Size * new Vector2(corner % 2 == 0 ? 0.01f : 0.99f, corner < 2 ? 0.01f : 0.99f);
                var picture = atlas.Texture.Picture;
                Assert.Equal(colour, picture[(int)(at.X * picture.Width), (int)(at.Y * picture.Height)]);
            }
        }
    }

    [Fact]
    public void A_picture_of_half_the_size_has_the_mean_of_its_pixels()
    {
        var picture = new Picture(2, 2);
        picture[1, 1] = new Rgba(200, 100, 40, 255);
        // The other three pixels are zero, so each channel is a quarter: 200 gives 50, and 255
        // gives 63.75, which is cut to 63.
        Assert.Equal(new Rgba(50, 25, 10, 63), picture.Halved()[0, 0]);
    }

    [Fact]
    public void A_shape_that_is_half_transparent_leaves_an_opaque_ground_opaque()
    {
        var picture = new Picture(8, 8);
        new Painter(picture).Fill(point => point.X < 0.5f ? Color.Black : Color.Clear)
            .Box(new Rect(-1, -1, 3, 3), new Color(1, 0, 0, 0.5f));
        Assert.Equal(255, picture[1, 4].A);
        Assert.InRange(picture[1, 4].R, 120, 135);
        Assert.InRange(picture[6, 4].A, 120, 135);
        // Over the clear half the red keeps its full strength and just the alpha is halved.
        Assert.Equal(255, picture[6, 4].R);
    }

    [Fact]
    public void A_halved_picture_shows_all_of_it()
    {
        var picture = new Picture(4, 2);
        new Painter(picture).Fill(static point => point.X < 0.5f ? new Color(1, 0, 0) : new Color(0, 0, 1));
        var half = picture.Halved();
        Assert.Equal([Red, new Rgba(0, 0, 255, 255)], half.Pixels);
    }
}
