/*
 * Checks what the canvas puts into a draw list: positions, texture coordinates, colours and the
 * number of runs. Each test builds a small interface, calls Draw to step the game loop and fill
 * the list anew, and then reads the vertices, which come in groups of four for each quad. Expected
 * rectangles are often one pixel larger than the element, because each edge has a smoothing
 * fringe. Bounds and AssertClose turn the vertices into a rectangle and compare it.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class DrawingTests : UiWorld
{
    private readonly DrawList list = new();

    [Fact]
    public void Panels_and_text_share_one_run_and_each_other_picture_adds_one()
    {
        for (var i = 0; i < 5; i++)
        {
            // Buttons and pictures alternate, and each picture has a texture of its own. Five runs
            // for all of them mean that a button between two pictures doesn't start another.
            Canvas.AddButton($"{i}", "Привет", Theme.AccentButton, Icons.Play);
            Canvas.AddImage($"picture {i}", new Texture("picture", new Picture(4, 4)));
        }
        Draw();
        Assert.Equal(5, list.Runs.Length);
    }

    [Fact]
    public void Quads_are_cut_at_the_clip_with_their_texture()
    {
        var window = Canvas.Add("window").At(Align.BottomLeft, 0, 0, 100, 100);
        window.Clips = true;
        // The window shows the picture's pixels 50 to 150 from the left and 100 to 200 from the
        // bottom, out of 400. That is 0.125 to 0.375 across and, counted from the top, 0.5 to 0.75
        // down.
        window.AddImage("picture", new Texture("picture", new Picture(4, 4))).Rect.At(Align.BottomLeft, -50, -100, 400, 400);
        Draw();
        AssertClose(new Rect(0, 0, 100, 100), Bounds(v => v.Position));
        // Texture rows are counted from the top.
        AssertClose(new Rect(0.125f, 0.5f, 0.25f, 0.25f), Bounds(v => v.TexCoord));
    }

    [Fact]
    public void Groups_fade_together_and_hidden_rectangles_leave_their_children()
    {
        var outer = Canvas.AddImage("outer");
        outer.Object.Add<UiGroup>().Alpha = 0.5f;
        outer.Rect.IsHidden = true;
        var inner = outer.Rect.AddImage("inner");
        inner.Object.Add(new UiGroup { Alpha = 0.5f, TakesPointer = false });
        inner.Color = Color.White.WithAlpha(0.8f);
        Draw();
        // Four vertices are a single quad, the inner image. The hidden outer one draws nothing
        // itself, but its group still counts.
        Assert.Equal(4, list.Vertices.Length);
        // Both groups and the image's own colour are multiplied: 0.5 * 0.5 * 0.8 = 0.2.
        Assert.Equal(0.2f, list.Vertices[0].Colour.W, 0.0001f);
    }

    [Fact]
    public void A_button_fades_with_the_panel_around_it()
    {
        var panel = Canvas.Add("panel");
        panel.AddButton("button", "", Theme.SteelButton);
        var group = panel.Object.Add<UiGroup>();
        Draw();
        // Vertex 4 is the first one of the plate, after the four of the shadow.
        var full = list.Vertices[4].Colour.W;
        group.Alpha = 0.25f;
        Draw();
        Assert.Equal(full / 4, list.Vertices[4].Colour.W, 0.001f);
    }

    /// <summary>
    /// A quarter of a bar of 200 by 100 is 50 wide or 25 high, plus the fringe. Filled from the
    /// left it reaches from 0 to 51, as the fringe beyond the screen's edge is cut off. Filled from
    /// the right it begins at 149 and ends at 201, so it is 52 wide.
    /// </summary>
    [Theory]
    [InlineData(FillWay.Right, 0, 0, 51, 101)]
    [InlineData(FillWay.Left, 149, 0, 52, 101)]
    [InlineData(FillWay.Up, 0, 0, 201, 26)]
    [InlineData(FillWay.Down, 0, 74, 201, 27)]
    public void A_bar_fills_from_the_side_that_it_was_given(FillWay way, float x, float y, float width, float height)
    {
        var bar = Canvas.AddImage("bar", new Texture("bar", new Picture(4, 4)));
        bar.Rect.At(Align.BottomLeft, 0, 0, 200, 100);
        bar.FillAmount = 0.25f;
        bar.FillWay = way;
        Draw();
        AssertClose(new Rect(x, y, width, height), Bounds(v => v.Position));
    }

    [Theory]
    [InlineData(Align.Top, 180, 200)]
    [InlineData(Align.Centre, 90, 110)]
    [InlineData(Align.Bottom, 0, 20)]
    public void A_text_stands_where_it_is_aligned(Align align, float from, float to)
    {
        var label = Canvas.AddLabel("label", "mmm", Theme.Body);
        label.Rect.At(Align.BottomLeft, 100, 0, 100, 200);
        label.Align = align;
        Draw();
        var place = Bounds(v => v.Position);
        Assert.InRange(place.Centre.Y, from, to);
        // The rectangle reaches from 100 to 200 across, and all three alignments centre the text
        // there. Only the height differs.
        Assert.Equal(150, place.Centre.X, 2f);
    }

    [Fact]
    public void A_picture_is_fitted_into_its_rectangle_or_fills_it_without_being_distorted()
    {
        var picture = Canvas.AddImage("picture", new Texture("picture", new Picture(4, 2)));
        picture.Rect.At(Align.BottomLeft, 100, 100, 200, 200);
        picture.KeepsAspect = true;
        Draw();
        // A picture twice as wide as high becomes 200 by 100 in the square and is centred, so it
        // starts at y = 150. The fringe adds a pixel on each side.
        AssertClose(new Rect(99, 149, 202, 102), Bounds(v => v.Position));
        picture.KeepsAspect = false;
        picture.IsCropped = true;
        Draw();
        // To fill the square's height the picture would have to be 400 wide. Only 200 of that fit,
        // so half of the texture's width is shown and all of its height.
        Assert.Equal(0.5f, Bounds(v => v.TexCoord).Width, 0.01f);
        Assert.Equal(1, Bounds(v => v.TexCoord).Height, 0.02f);
    }

    [Fact]
    public void A_line_runs_from_point_to_point_and_turns_nothing_else()
    {
        var lines = Canvas.Add("lines").At(Align.BottomLeft, 100, 100, 200, 200).Object.Add(new Lines { Width = 2 });
        // Points are taken in pairs, each pair a line of its own. The second and third point
        // aren't joined, so there are two quads and not three.
        lines.Points.AddRange([new(0, 0), new(40, 80), new(100, 0), new(100, 50)]);
        Draw();
        var quads = list.Vertices.ToArray().Chunk(4).Select(static quad => quad.Select(static v => v.Position).ToList()).ToList();
        Assert.Equal(2, quads.Count);
        // The first line rises two pixels for each one across, measured from the corner of the
        // rectangle at (100, 100). The tolerance makes room for the line's width and fringe.
        Assert.All(quads[0], static at => Assert.Equal(2 * (at.X - 100), at.Y - 100, 7f));
        Assert.Equal(100, quads[0].Min(static at => at.X), 3f);
        Assert.Equal(140, quads[0].Max(static at => at.X), 3f);
        Assert.All(quads[1], static at => Assert.Equal(200, at.X, 3f));
        Assert.Equal(150, quads[1].Max(static at => at.Y), 3f);
    }

    [Fact]
    public void Coloured_words_fade_with_their_text()
    {
        var label = Canvas.AddLabel("label", "<color=#FF0000>l</color>l", Theme.Body);
        label.Color = Color.White.WithAlpha(0.25f);
        Draw();
        // The tag replaces the red, green and blue of its letter, while the alpha of 0.25 comes
        // from the label for both letters.
        Assert.Equal(
            [new Vector4(1, 0, 0, 0.25f), new Vector4(1, 1, 1, 0.25f)],
            list.Vertices.ToArray().Select(static v => v.Colour).Distinct());
    }

    [Fact]
    public void A_filled_share_shows_that_share_of_the_picture()
    {
        // The sprite is the right half of its texture, so its coordinates across must start at 0.5
        // and not at 0.
        var bar = Canvas.AddImage("bar", new Sprite(new Texture("bar", new Picture(4, 4)), new Rect(0.5f, 0, 0.5f, 1)));
        bar.Rect.At(Align.BottomLeft, 0, 0, 200, 100);
        bar.FillAmount = 0.25f;
        bar.FillWay = FillWay.Up;
        Draw();
        // A fringe of one pixel smooths each edge. The left and the lower one lie outside the screen and are cut off.
        AssertClose(new Rect(0, 0, 201, 26), Bounds(v => v.Position));
        // The fringe continues the texture: one of 200 pixels across half a texture adds 0.0025.
        // Upwards, 26 of 100 pixels are 0.26, which counted from the top begins at 0.74.
        AssertClose(new Rect(0.5f, 0.74f, 0.5025f, 0.26f), Bounds(v => v.TexCoord));
    }

    [Fact]
    public void A_stretched_picture_keeps_its_corners()
    {
        // The borders are 10 pixels wide at the sides and 4 at the top and bottom. They keep that
        // size while the middle is stretched, which makes three columns and three rows.
        var frame = Canvas.AddImage("frame", new Sprite(new Texture("frame", new Picture(40, 40)), Rect.One, new Edges(10, 4)));
        frame.Rect.At(Align.BottomLeft, 0, 0, 200, 100);
        Draw();
        Assert.Equal(9 * 4, list.Vertices.Length);
        // Picks the upper right vertex of each piece, which lies one pixel outside because of the
        // fringe. Taking that pixel off gives the true corner, so x can be 10, 190 or 200 and y 4,
        // 96 or 100.
        var inside = list.Vertices.ToArray()
            .Where(v => v.Point == v.HalfSize + Vector2.One)
            .Select(v => v.Position - Vector2.One)
            .ToHashSet();
        Assert.Equal(
            [
                new(10, 4), new(10, 96), new(10, 100), new(190, 4), new(190, 96), new(190, 100), new(200, 4), new(200, 96),
                new(200, 100),
            ],
            inside.OrderBy(at => at.X).ThenBy(at => at.Y));
    }

    [Fact]
    public void Only_the_copies_that_make_an_outline_are_drawn_in_its_colour()
    {
        var star = Canvas.AddImage("star", new Texture("star", new Picture(4, 4)));
        star.Color = new Color(1, 0, 0);
        star.Object.Add(new Outline { Color = Color.Black });
        Canvas.AddImage("flag", new Texture("flag", new Picture(4, 4)));
        Draw();
        Draw();
        // Four copies in the outline's ink come first, so the star lies on top of them. The second
        // number is the green part: 0 for the red star and 1 for the white flag, which shows that
        // neither is tinted by the outline.
        Assert.Equal(
            [.. Enumerable.Repeat((Ink.Silhouette, 0f), 4), (Ink.Texture, 0f), (Ink.Texture, 1f)],
            list.Vertices.ToArray().Chunk(4).Select(static quad => ((Ink)quad[0].Paint, quad[0].Colour.Y)));
    }

    /// <summary>The text of a disabled button must stay readable, because it may say why the button is disabled.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_switched_off_button_pales_and_can_be_read(bool isBright)
    {
        // Colours can be partly transparent, so they are laid over this dark ground before their
        // brightness is compared.
        var ground = new Vector3(0.08f);
        var button = Canvas.AddButton("button", "l", isBright ? Theme.AccentButton : Theme.SteelButton);
        button.Rect.At(Align.Centre, 0, 0, 200, 50);
        Draw();
        // The brightness of the working button has to be read now, because the next Draw replaces
        // the vertices.
        var lit = Colours().Plate;
        button.Interactable = false;
        GameLoop.StepFor(0.2);
        Draw();
        var (plate, letters) = Colours();
        Assert.True(Brightness(plate) < Brightness(lit) / 2);
        // This is the contrast ratio of the web accessibility guidelines, where 4.5 is the minimum
        // for normal text. The letters stand above the line, so they must be the brighter part on
        // both kinds of button.
        Assert.True((Brightness(letters) + 0.05f) / (Brightness(plate) + 0.05f) > 4.5f, $"{letters} on {plate}");

        // The first four vertices are the button's shadow, the next four its plate, and the last ones its letters.
        (Vector3 Plate, Vector3 Letters) Colours()
        {
            // The plate's colour may run from one edge to the other, so two of its vertices are
            // given and their mean is used.
            var plate = Over(ground, list.Vertices[4].Colour, list.Vertices[6].Colour);
            return (plate, Over(plate, list.Vertices[^1].Colour, list.Vertices[^1].Colour));
        }

        static Vector3 Over(Vector3 below, Vector4 top, Vector4 bottom)
        {
            var colour = (top + bottom) / 2;
            return Vector3.Lerp(below, new Vector3(colour.X, colour.Y, colour.Z), colour.W);
        }

        // The power of 2.2 turns screen values into approximate light. The weights add up to 1,
        // with green counting most, as it does for the eye.
        static float Brightness(Vector3 colour) => Vector3.Dot(
            new Vector3(MathF.Pow(colour.X, 2.2f), MathF.Pow(colour.Y, 2.2f), MathF.Pow(colour.Z, 2.2f)),
            new Vector3(0.2126f, 0.7152f, 0.0722f));
    }

    [Fact]
    public void A_steady_screen_makes_no_garbage()
    {
        var page = Canvas.AddRow("page");
        for (var i = 0; i < 3; i++)
        {
            var card = page.Rect.AddCard($"card {i}", "Card", Icons.Gear);
            card.AddSlider("slider", value: 0.5f);
            card.AddInput("input", text: "text");
            card.AddDropdown("dropdown", new DropdownOption("one"));
            card.AddScrollView("list").Content!.AddToggle("toggle", "A text that <color=#FF0000>is</color> long").Rect.Growing();
        }
        // The first hundred frames let buffers and caches grow to the size they need, so only what
        // a settled screen allocates is counted.
        for (var i = 0; i < 100; i++)
            Draw();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Draw();
        // The count covers the step of the game loop as well as the drawing, since Draw does both.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// The loop is stepped first so that changes made by the test take effect before drawing.
    /// Without clearing, the quads of earlier calls would stay in front, and fixed indices such as
    /// Vertices[4] would read old data.
    /// </summary>
    private void Draw()
    {
        GameLoop.Step();
        list.Clear();
        CanvasTree.Draw(Canvas.Object.Require<Canvas>(), list);
    }

    /// <summary>
    /// The four differences are measured together as the length of one vector, so small errors in
    /// several parts add up.
    /// </summary>
    private static void AssertClose(Rect expected, Rect actual) =>
        Assert.True((expected.ToVector4() - actual.ToVector4()).Length() < 0.001f, $"{actual}");

    /// <summary>
    /// Spans all vertices in the list, so it describes one element only if nothing else was drawn.
    /// An empty list makes Aggregate throw, which fails the test.
    /// </summary>
    private Rect Bounds(Func<DrawVertex, Vector2> part)
    {
        var points = list.Vertices.ToArray().Select(part).ToList();
        var low = points.Aggregate(Vector2.Min);
        var size = points.Aggregate(Vector2.Max) - low;
        return new Rect(low.X, low.Y, size.X, size.Y);
    }
}
