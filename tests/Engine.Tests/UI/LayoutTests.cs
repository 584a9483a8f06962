/*
 * Checks where columns, rows and grids put their children and how their own size follows from
 * them. Each test builds a container on the inherited Canvas, gives its children least sizes or
 * shares of growth, and steps the game loop, because sizes and places are read only after a layout
 * pass. Expected places are in screen pixels with y going up, so on a screen 720 high a container
 * at the top left has its upper edge at y = 720.
 */
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class LayoutTests : UiWorld
{
    [Fact]
    public void A_column_places_its_active_children_and_is_as_high_as_they_are()
    {
        var column = Canvas.AddColumn("column", 5, new Edges(10, 10));
        column.FitsHeight = true;
        // The height of 999 is a decoy that FitsHeight must replace.
        column.Rect.At(Align.TopLeft, 0, 0, 200, 999);
        var rows = Enumerable.Range(0, 4).Select(i => column.Rect.Add($"{i}").AtLeast(0, 40)).ToArray();
        // An inactive child takes neither room nor a gap, which leaves three rows.
        rows[1].Object.Active = false;
        GameLoop.Step();

        // Three rows of 40, two gaps of 5 and a padding of 10 at top and bottom make 150.
        Assert.Equal(150, column.Rect.Height);
        // The first row starts at 720 - 10 - 40 = 670 and each next one lies 45 lower. The width
        // is 200 less 10 on either side.
        Assert.Equal([new Rect(10, 670, 180, 40), new Rect(10, 625, 180, 40), new Rect(10, 580, 180, 40)],
            rows.Where(row => row.Object.Active).Select(row => row.ScreenArea));
    }

    [Fact]
    public void What_grows_in_a_row_shares_the_room_that_the_others_leave()
    {
        var row = Canvas.AddRow("row", 10);
        row.Rect.At(Align.TopLeft, 0, 0, 500, 50);
        var icon = row.Rect.Add("icon").AtLeast(40, 0);
        var name = row.Rect.AddLabel("name", "A name far too long for its place", Theme.Body).Rect.Growing();
        var more = row.Rect.Add("more").AtLeast(30, 0).Growing(2);
        GameLoop.Step();
        // From 500 go two gaps of 10, the icon's 40 and the least 30 of "more", which leaves 410
        // to share as one to two. The name gets 136.67, and "more" gets 273.33 on top of its 30.
        Assert.Equal((40f, 136.66667f, 303.33334f), (icon.Width, name.Width, more.Width));
        Assert.Equal(500, more.ScreenArea.MaxX);
        row.Rect.Width = 60;
        GameLoop.Step();
        // The least sizes and gaps need 90 and the row has 60, so there is nothing to share. Least
        // sizes are kept, and the label, which claims none, shrinks to zero.
        Assert.Equal((40f, 0f, 30f), (icon.Width, name.Width, more.Width));
    }

    /// <summary>
    /// Zero columns means as many as fit: three cells of 100 with two gaps of 10 fill exactly 320.
    /// When the width is fitted as well, all six go into one row of 650. Four columns are kept even
    /// though they reach past 320; that case looks at the first row only, since its second row is
    /// not full.
    /// </summary>
    [Theory]
    [InlineData(0, false, 3, 2, 320, 110)]
    [InlineData(2, false, 2, 3, 320, 170)]
    [InlineData(0, true, 6, 1, 650, 50)]
    [InlineData(4, false, 4, 1, 320, 110)]
    public void A_grid_fills_row_after_row(int columns, bool fitsWidth, int across, int down, float width, float height)
    {
        var grid = Canvas.AddGrid("grid", new Vector2(100, 50), 10);
        grid.Columns = columns;
        grid.FitsWidth = fitsWidth;
        grid.FitsHeight = true;
        grid.Rect.At(Align.TopLeft, 0, 0, 320, 10);
        var cells = Enumerable.Range(0, 6).Select(i => grid.Rect.Add($"{i}")).ToArray();
        GameLoop.Step();
        Assert.Equal(new Vector2(width, height), grid.Rect.Size);
        // Rows lie 60 apart, and adding 10 takes off the gap below the last one. For two rows the
        // bottom is at 720 - 120 + 10 = 610.
        Assert.Equal(new Rect((across - 1) * 110, 720 - down * 60 + 10, 100, 50), cells[across * down - 1].ScreenArea);
    }

    [Theory]
    [InlineData(Align.TopLeft, 0)]
    [InlineData(Align.Top, 70)]
    [InlineData(Align.TopRight, 140)]
    public void A_short_list_keeps_its_least_size_and_stands_where_its_column_is_aligned(Align align, float x)
    {
        var column = Canvas.AddColumn("column", 0);
        // Without stretching, the list keeps its width of 60, and the 140 left of the 200 goes to
        // its right, to both sides or to its left, by alignment.
        column.Stretches = false;
        column.Align = align;
        column.Rect.At(Align.TopLeft, 0, 0, 200, 300);
        // The list is a column itself, with an entry only 10 high; its own least size of 60 by 90
        // outweighs that.
        var list = column.Rect.AddColumn("list", 0).Rect.AtLeast(60, 90);
        list.Add("entry").AtLeast(10, 10);
        GameLoop.Step();
        Assert.Equal(new Rect(x, 630, 60, 90), list.ScreenArea);
    }

    [Fact]
    public void Wrapped_text_is_as_high_as_its_column_makes_it()
    {
        var column = Canvas.AddColumn("column", 0);
        column.FitsHeight = true;
        var text = column.Rect.AddLabel("text", "Seven short words for a few lines", Theme.Body);
        text.Wrap = true;
        column.Rect.At(Align.TopLeft, 0, 0, 400, 10);
        GameLoop.Step();
        // The height of one line is measured and not written down, so the test doesn't depend on
        // the font's line height.
        var oneLine = column.Rect.Height;
        column.Rect.Width = 90;
        GameLoop.Step();
        // At a width of 90 the same text takes four lines, so the height has to be worked out
        // after the width.
        Assert.Equal(oneLine * 4, column.Rect.Height, 0.01f);
    }

    [Fact]
    public void An_item_can_hop_in_its_slot_until_the_slot_changes()
    {
        var column = Canvas.AddColumn("column", 0);
        column.Rect.At(Align.TopLeft, 0, 0, 100, 300);
        var first = column.Rect.Add("first").AtLeast(0, 40);
        var second = column.Rect.Add("second").AtLeast(0, 40);
        GameLoop.Step();
        // The slot of the second item starts at 720 - 80 = 640, so the hop lifts it to 647. Later
        // frames must not pull it back while the slot stays the same.
        second.Object.LocalPosition += new Vector3(0, 7, 0);
        Frames(2);
        Assert.Equal(647, second.ScreenArea.Y);
        // The taller first item moves the slot down to 720 - 50 - 40 = 630. The item is placed
        // anew and the hop of 7 is dropped.
        first.AtLeast(0, 50);
        Frames(2);
        Assert.Equal(630, second.ScreenArea.Y);
    }
}
