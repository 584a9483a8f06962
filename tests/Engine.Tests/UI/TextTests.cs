/*
 * Checks how labels break, shorten, balance and style their text, and how single glyphs are drawn.
 * The label tests build one through AddLabel and read its laid-out glyphs, mostly by way of
 * LinesOf, which turns them back into a string with a bar at each line break. The last two tests
 * skip labels and draw glyphs straight from the bold font. Widths are in canvas units and depend
 * on the metrics of the fonts in use, so another font or text size would move the breaks.
 */
using System.Reflection;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class TextTests : UiWorld
{
    /// <summary>
    /// The cases cover plain wrapping, an empty line that is kept, a break after a hyphen, a single
    /// word wider than the line, and tags. A colour tag vanishes from the text, while the
    /// unsupported bold tag stays as plain characters.
    /// </summary>
    [Theory]
    [InlineData("Seven short words for a few lines", 100, "Seven short|words for a|few lines")]
    [InlineData("one\n\ntwo", 90, "one||two")]
    [InlineData("Seven short-range guns", 110, "Seven short-|range guns")]
    [InlineData("Донаудампфшиффарт", 100, "Донаудампф|шиффарт")]
    [InlineData("<color=#FF0000>Seven</color> <b>short", 90, "Seven|<b>short")]
    public void Lines_break_between_words_and_within_those_that_are_too_long(string text, float width, string expected) =>
        Assert.Equal(expected, LinesOf(AddLabel(text, width, 200)));

    /// <summary>
    /// Without wrapping the width of 105 cuts the text; with wrapping a height of 45 leaves room
    /// for two lines, and the second gets the dots. "Fits" stays whole even though a height of 10
    /// is less than its text size of 16.
    /// </summary>
    [Theory]
    [InlineData("A name far too long", false, 20, "A name far…")]
    [InlineData("Seven short words for a few lines", true, 45, "Seven short|words for a…")]
    [InlineData("Fits", true, 10, "Fits")]
    public void What_doesn_t_fit_ends_in_dots(string text, bool wrap, float height, string expected)
    {
        var label = AddLabel(text, 105, height);
        label.Wrap = wrap;
        label.Truncate = true;
        Assert.Equal(expected, LinesOf(label));
    }

    [Fact]
    public void Lines_in_the_middle_end_in_no_lonely_word()
    {
        var label = AddLabel("Seven short words for a few lines", 220, 200);
        Assert.Equal("Seven short words for a few|lines", LinesOf(label));
        // The left-aligned text fills each line and leaves "lines" alone on the last one. Centring
        // the same label must lay it out again, with the words spread more evenly.
        label.Align = Align.Centre;
        Assert.Equal("Seven short words|for a few lines", LinesOf(label));
    }

    [Fact]
    public void Tags_colour_and_size_what_they_enclose_and_nest()
    {
        // Tags yield no glyphs, so the indices count a, b, c and then the "<" of the last tag. Its
        // size isn't a number, so the whole tag is shown as text.
        var label = AddLabel("a<color=#FF0000>b<size=40>c</size></color><size=nine>d", 400, 100);
        var glyphs = label.LaidOut().Glyphs;
        // A null colour means that no tag has set one; 16 is the size of the body style.
        Assert.Equal((null, 16f), (glyphs[0].Colour, glyphs[0].Size));
        Assert.Equal((new Color(1, 0, 0), 16f), (glyphs[1].Colour, glyphs[1].Size));
        Assert.Equal((new Color(1, 0, 0), 40f), (glyphs[2].Colour, glyphs[2].Size));
        Assert.Equal((null, '<'), (glyphs[3].Colour, (char)glyphs[3].Character));
        // Letters of different sizes share one baseline.
        Assert.Equal(glyphs[0].Y, glyphs[2].Y);

        // A tag that is left open ends with its text.
        label.Text = "<size=40><color=#FF0000>a";
        Assert.Equal(40, label.LaidOut().Glyphs[0].Size);
        // A new text starts from the label's own style: nothing of the open tags before may carry
        // over.
        label.Text = "b";
        Assert.Equal((null, 16f), (label.LaidOut().Glyphs[0].Colour, label.LaidOut().Glyphs[0].Size));
    }

    [Fact]
    public void Neighbouring_letters_move_together_and_each_icon_is_in_the_font()
    {
        var a = AddLabel("A", 99, 99).Measure().X;
        var v = AddLabel("V", 99, 99).Measure().X;
        // The pair has to be narrower than both letters alone by more than half a unit, which
        // rounding would not explain.
        Assert.True(AddLabel("AV", 99, 99).Measure().X < a + v - 0.5f);

        foreach (var icon in typeof(Icons).GetFields(BindingFlags.Public | BindingFlags.Static))
            Assert.True(FontFace.Regular.GlyphOf(((string)icon.GetValue(null)!)[0]).Number > 0, icon.Name);
    }

    [Fact]
    public void A_glyph_s_picture_covers_the_area_of_its_outline()
    {
        // The letter I without serifs is a plain rectangle.
        var glyph = FontFace.Bold.GlyphOf('I');
        var small = glyph.Font.Draw(glyph.Number, 16, 0);
        var large = glyph.Font.Draw(glyph.Number, 64, 0.5f);
        // A size four times as large covers 4 × 4 = 16 times the area. Two percent is allowed for
        // the rounding of coverage at the edges.
        Assert.Equal(Area(small) * 16, Area(large), Area(large) * 0.02f);
        // The top edge should be near 64 × 0.727 = 46.5 and may be off by one pixel.
        Assert.Equal(64 * 0.727f, large.Top, 1f);

        // Coverage is stored as 0 to 255, so dividing makes a full pixel count as one and an edge
        // pixel as its covered part.
        static float Area(GlyphPicture picture) => picture.Coverage.Sum(c => c / 255f);
    }

    [Fact]
    public void A_letter_with_an_accent_is_drawn_with_it()
    {
        // Both letters are drawn at the same size, so only the accent can make the picture more
        // than 15 percent higher.
        Assert.True(HeightOf('É') > HeightOf('E') * 1.15f);

        static float HeightOf(char letter)
        {
            var glyph = FontFace.Bold.GlyphOf(letter);
            return glyph.Font.Draw(glyph.Number, 64, 0).Height;
        }
    }

    /// <summary>
    /// Makes a label with the body style in the top left corner. Wrapping is on, so tests for a
    /// single line must switch it off.
    /// </summary>
    private Label AddLabel(string text, float width, float height)
    {
        var label = Canvas.AddLabel("label", text, Theme.Body, Align.TopLeft);
        label.Wrap = true;
        label.Rect.At(Align.TopLeft, 0, 0, width, height);
        return label;
    }

    /// <summary>
    /// Rebuilds the visible text with a bar for each break, be it written in the text or made by
    /// wrapping.
    /// </summary>
    private static string LinesOf(Label label)
    {
        var text = "";
        // The value of -1 stands for no line yet, so the first letter never counts as a break.
        var line = -1f;
        foreach (var glyph in label.LaidOut().Glyphs)
        {
            if (glyph.Character == '\n')
                text += "|";
            else if (glyph.Glyph.Font is not null)
            {
                // A larger Y means a lower line. If the text already ends in a bar, a written
                // newline has accounted for the break and a second bar would be wrong. The space
                // at which the line was wrapped is trimmed off.
                if (line >= 0 && glyph.Y > line && !text.EndsWith('|'))
                    text = text.TrimEnd() + "|";
                text += (char)glyph.Character;
                line = glyph.Y;
            }
        }
        return text.TrimEnd();
    }
}
