using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// A carousel: a row of items of which one is in the middle. Players can drag it, and panels can make it scroll to an item. Its
/// object also has the <see cref="CarouselScroller"/>.
/// </summary>
public abstract class KvoGlideScrollViewBase<TItem, TContext>
    : CarouselView<TItem, TContext> where TContext : KvoGlideContext, new()
{
    /// <summary>The template of the cells.</summary>
    public Template cellBase { get; set; } = null!;

    /// <summary>The seconds that the carousel needs to scroll to another item.</summary>
    public float m_scrollToDuration { get; set; } = 0.4f;

    public CarouselScroller m_scrollPositionController { get; set; } = null!;

    public virtual Template CellPrefab => cellBase;

    public CarouselScroller scrollerController => m_scrollPositionController;

    /// <summary>
    /// Raised with the item's index as soon as the carousel begins to scroll to an item, also after a drag, or jumps to it.
    /// </summary>
    public Signal<int> OnSelectionPageChangedEvent { get; } = new();

    /// <summary>The index of the chosen item, from 0 on.</summary>
    public int CurrentPage => Wrap(Context.SelectedIndex, m_scrollPositionController.Count);

    protected sealed override Template CellTemplate => CellPrefab;

    /// <summary>
    /// Sets the items. Without a refresh, a cell keeps its old content until it shows an item with another index.
    /// </summary>
    public virtual void Init(IList<TItem> items, bool refresh)
    {
        m_scrollPositionController.Count = items.Count;
        SetItems(items, refresh);
    }

    public void NextScreen()
    {
        if (Loops || Context.SelectedIndex < m_scrollPositionController.Count - 1)
            GoToScreen(Context.SelectedIndex + 1);
    }

    public void PreviousScreen()
    {
        if (Loops || Context.SelectedIndex > 0)
            GoToScreen(Context.SelectedIndex - 1);
    }

    /// <summary>Scrolls to an item with an animation.</summary>
    public void GoToScreen(int index)
    {
        m_scrollPositionController.ScrollTo(index, m_scrollToDuration);
        Choose(index);
    }

    public void JumpTo(int index)
    {
        m_scrollPositionController.JumpTo(index);
        Choose(index);
    }

    public IList<TItem> GetCellData() => Items;

    /// <summary>
    /// The item in the middle. While the carousel is between two items, it is the one that follows the other in the row. The list
    /// must not be empty.
    /// </summary>
    public TItem GetCurrentCellData() => Items[Wrap(PlaceInMiddle, Items.Count)];

    /// <summary>The cell in the middle; null before the first items were shown.</summary>
    public CarouselCell<TItem, TContext>? GetCurrentCell() => Cells.Count == 0 ? null : Cells[Wrap(PlaceInMiddle, Cells.Count)];

    public void HandleItemSelected(int index)
    {
        Choose(index);
        OnSelectionPageChangedEvent.Raise(CurrentPage);
    }

    protected override void OnCreated()
    {
        m_scrollPositionController.Loops = Loops;
        m_scrollPositionController.Moved = UpdatePosition;
        m_scrollPositionController.Selected = HandleItemSelected;
        (CellParent ?? Object.Require<UiRect>()).SizeChanged.Add(PlaceCells);
    }

    /// <summary>Places the cells again after the view has changed its width.</summary>
    private void PlaceCells()
    {
        if (Cells.Count > 0)
            UpdatePosition(ScrollPosition);
    }

    private int PlaceInMiddle => (int)MathF.Ceiling(ScrollPosition);

    private static int Wrap(int index, int count) => count < 1 ? 0 : (index % count + count) % count;

    private void Choose(int index)
    {
        Context.SelectedIndex = index;
        Refresh();
    }
}
