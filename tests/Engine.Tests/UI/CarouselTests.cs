using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class CarouselTests : UiWorld
{
    private readonly Tanks view;
    private readonly CarouselScroller scroller;
    private readonly List<int> selected = [];

    public CarouselTests()
    {
        var image = Canvas.AddImage("carousel");
        scroller = image.Object.Add<CarouselScroller>();
        view = image.Object.Add<Tanks>();
        // The scroller knows the view only through this callback. Without it the position would
        // change but the cells would stay where they are.
        scroller.Moved = view.MoveTo;
        scroller.Selected = selected.Add;
    }

    [Fact]
    public void Few_cells_show_the_items_around_the_position()
    {
        Show(loops: false, 10);
        scroller.JumpTo(0);
        // An item stands at 0.5 + 0.25 * (item - position), and the view reaches from 0 to 1. At
        // position 0 that leaves items 0, 1 and 2, because -1 and -2 don't exist without a loop.
        Assert.Equal("0@0.5 1@0.75 2@1", view.Shown);
        scroller.JumpTo(7);
        Assert.Equal("5@0 6@0.25 7@0.5 8@0.75 9@1", view.Shown);
        // Five cells are enough for any position, since they are used again for other items.
        Assert.Equal(5, view.CellCount);
        scroller.JumpTo(9);
        Assert.Equal("7@0 8@0.25 9@0.5", view.Shown);
        scroller.JumpTo(7);
        view.Refill("ABCDEFGHIJ");
        Assert.Equal('H', view.Letters[7]);
    }

    [Fact]
    public void Other_items_also_reach_cells_that_come_into_view_again_later()
    {
        Show(loops: false, 10);
        scroller.JumpTo(2);
        // Position 2 shows five items and position 0 only three, so two cells are hidden during
        // the refill. They must not come back with their old small letters.
        scroller.JumpTo(0);
        view.Refill("ABCDEFGHIJ");
        scroller.JumpTo(2);
        Assert.Equal("ABCDE", string.Concat(view.Letters.Values.Order()));
    }

    [Fact]
    public void The_destination_is_told_inside_the_call_and_reached_over_time()
    {
        Show(loops: false, 10);
        scroller.ScrollTo(42, 0.4f);
        // The goal 42 is limited to the last item, 9, and is reported before the position has
        // moved at all.
        Assert.Equal((9, 0f), (selected.Single(), scroller.ScrollPosition));
        GameLoop.StepFor(0.2);
        // Half of the time has passed, but more than half of the way: the scroll is fast at first
        // and slows down.
        Assert.True(scroller.ScrollPosition is > 5 and < 9);
        GameLoop.StepFor(0.3);
        Assert.Equal(9, scroller.ScrollPosition);
        // A jump ends the way to an earlier destination.
        scroller.ScrollTo(0, 0.4f);
        scroller.JumpTo(5);
        GameLoop.StepFor(0.5);
        Assert.Equal(5, scroller.ScrollPosition);
    }

    [Fact]
    public void Round_a_loop_it_takes_the_shorter_way_and_shows_the_last_beside_the_first()
    {
        Show(loops: true, 4);
        scroller.JumpTo(0);
        // Four items have to fill five places, so item 2 appears at both ends.
        Assert.Equal("2@0 3@0.25 0@0.5 1@0.75 2@1", view.Shown);
        scroller.ScrollTo(3, 0.1f);
        GameLoop.StepFor(0.2);
        // From item 0 to item 3 it is one step back instead of three forward. The position becomes
        // -1 and isn't wrapped, while the selection is given as a real index.
        Assert.Equal((-1f, 3), (scroller.ScrollPosition, selected[^1]));
        scroller.ScrollTo(4, 0.1f);
        GameLoop.StepFor(0.2);
        // Item 4 of a loop of four is item 0, one step forward from -1.
        Assert.Equal((0f, 0), (scroller.ScrollPosition, selected[^1]));
    }

    [Fact]
    public void A_drag_comes_to_rest_on_an_item_unless_it_is_frozen()
    {
        Show(loops: false, 10);
        Drag(new Vector2(900, 300), new Vector2(580, 300));
        GameLoop.StepFor(1);
        Assert.Equal(selected.Single(), scroller.ScrollPosition);
        Assert.InRange(scroller.ScrollPosition, 3, 6);
        // A carousel that is held still before it is let go doesn't move on.
        scroller.JumpTo(2);
        // The 30 frames without movement use up the speed of the drag, so the 200 pixels count for
        // one item, from 2 to 3.
        Drag(new Vector2(900, 300), new Vector2(700, 300), beforeRelease: () => Frames(30));
        GameLoop.StepFor(1);
        Assert.Equal(3, scroller.ScrollPosition);
        // The first item can't be dragged out of sight.
        Drag(new Vector2(100, 300), new Vector2(1200, 300), beforeRelease: () =>
            Assert.InRange(scroller.ScrollPosition, -0.5f, 0));
        // Earlier drags have added selections. The list is cut to one entry so that the frozen
        // drag can be seen to add none.
        selected.RemoveRange(1, selected.Count - 1);
        scroller.Interactable = false;
        Drag(new Vector2(900, 300), new Vector2(580, 300));
        Assert.Single(selected);
    }

    [Fact]
    public void A_carousel_that_is_hidden_during_a_drag_forgets_it()
    {
        Show(loops: false, 10);
        // The carousel is hidden while the pointer is still down, so it can't take the release as
        // the end of its drag.
        Drag(new Vector2(900, 300), new Vector2(300, 300), beforeRelease: () => scroller.Object.Active = false);
        scroller.Object.Active = true;
        var position = scroller.ScrollPosition;
        GameLoop.StepFor(1);
        Assert.Equal(position, scroller.ScrollPosition);
        // A vertical drag is left to the objects around the carousel.
        Drag(new Vector2(300, 300), new Vector2(310, 600));
        Assert.Equal(position, scroller.ScrollPosition);
    }

    /// <summary>
    /// Scroller and view each have their own loop setting, and they must agree. The count can be 10
    /// at most, because the items are cut from a string of ten letters.
    /// </summary>
    private void Show(bool loops, int count)
    {
        scroller.Loops = loops;
        view.Loops = loops;
        scroller.Count = count;
        view.Refill("abcdefghij"[..count]);
    }

    private sealed class Tanks : CarouselView<char, object>
    {
        private static readonly Template Cell = new("carousel test cell", o => o.Add<UiRect>().Object.Add<TankCell>());

        protected override Template CellTemplate => Cell;

        public int CellCount => Cells.Count;

        /// <summary>
        /// Sorted by place, since cells that are used again don't stay in the order of their items.
        /// </summary>
        public string Shown => string.Join(' ', ShownCells.OrderBy(cell => cell.At).Select(cell => $"{cell.Index}@{cell.At}"));

        /// <summary>
        /// Fails if an item is shown twice, as in a loop with fewer items than places, because a
        /// dictionary takes each index only once.
        /// </summary>
        public Dictionary<int, char> Letters => ShownCells.ToDictionary(cell => cell.Index, cell => cell.Letter);

        /// <summary>
        /// Hidden cells stay in Cells with their last item and place, so they have to be left out.
        /// </summary>
        private IEnumerable<TankCell> ShownCells => Cells.OfType<TankCell>().Where(cell => cell.Object.Active);

        public void MoveTo(float position) => UpdatePosition(position);

        public void Refill(string letters) => SetItems([.. letters], refresh: true);
    }

    private sealed class TankCell : CarouselCell<char, object>
    {
        public char Letter;
        public float At;

        public override void UpdateContent(char item) => Letter = item;

        public override void UpdatePosition(float position) => At = position;
    }
}
