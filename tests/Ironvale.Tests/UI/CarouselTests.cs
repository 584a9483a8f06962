/*
 * Tests the paging of a carousel with plain strings as items. Make builds a canvas, a scroller and
 * a carousel, and collects every announced page in a list. The tests then move the carousel and
 * compare its index, its page and that list, stepping the game loop only where the movement itself
 * matters.
 */
using Ironvale.Engine.UI;
using Ironvale.UI.Widgets;

namespace Ironvale.Tests.UI;

public class CarouselTests : GameTest
{
    private static readonly Template cell = new("TestCell", static cell =>
    {
        cell.Add<UiRect>();
        cell.Add<Cell>();
    });

    private readonly List<int> pages = [];

    /// <summary>
    /// In an endless carousel, the selected index goes on counting beyond the ends, while the page starts over.
    /// </summary>
    [Theory]
    [InlineData(false, 3, 0, -1, 0, 0, 0)] // there is no page before the first
    [InlineData(false, 3, 2, 1, 2, 2, 0)]
    [InlineData(false, 3, 1, 1, 2, 2, 1)]
    [InlineData(true, 3, 0, -1, -1, 2, 1)]
    [InlineData(true, 3, 2, 1, 3, 0, 1)]
    [InlineData(true, 1, 0, 1, 1, 0, 1)]
    [InlineData(false, 0, 0, 1, 0, 0, 0)]
    public void A_carousel_stops_at_its_ends_or_starts_over(
        bool loops, int count, int from, int by, int selected, int page, int events)
    {
        var carousel = Make(loops, count);
        carousel.JumpTo(from);
        // The jump to the start can announce a page too, which must not count as an event of the
        // step.
        pages.Clear();
        if (by > 0)
            carousel.NextScreen();
        else
            carousel.PreviousScreen();
        // A step refused at an end announces nothing. In an endless carousel of three, index -1 is
        // page 2 and index 3 is page 0.
        Assert.Equal((selected, page, events), (carousel.Context.SelectedIndex, carousel.CurrentPage, pages.Count));
    }

    [Fact]
    public void The_new_page_is_announced_at_once_and_its_item_arrives_later()
    {
        var carousel = Make(loops: false, 5);
        carousel.JumpTo(1);
        carousel.GoToScreen(3);
        Assert.Equal([1, 3], pages);
        // On the way from item 1 to item 3, the carousel is just passing item 2.
        GameLoop.StepFor(0.1);
        Assert.Equal("item 2", carousel.GetCurrentCellData());
        GameLoop.StepFor(0.5);
        Assert.Equal(("item 3", 3), (carousel.GetCurrentCellData(), carousel.GetCurrentCell()!.Index));
    }

    private Carousel Make(bool loops, int count)
    {
        var rect = Ui.MakeCanvas().Add("carousel");
        var scroller = rect.Object.Add<CarouselScroller>();
        var carousel = rect.Object.Add(new Carousel { Loops = loops, cellBase = cell, m_scrollPositionController = scroller });
        // Added before Init, so the list would also show a page announced by it; the test above
        // expects none.
        carousel.OnSelectionPageChangedEvent.Add(pages.Add);
        carousel.Init([.. Enumerable.Range(0, count).Select(static i => $"item {i}")], refresh: true);
        return carousel;
    }

    private sealed class Carousel : KvoGlideScrollViewBase<string, KvoGlideContext>;

    private sealed class Cell : CarouselCell<string, KvoGlideContext>
    {
        public override void UpdateContent(string item) { }

        public override void UpdatePosition(float position) { }
    }
}
