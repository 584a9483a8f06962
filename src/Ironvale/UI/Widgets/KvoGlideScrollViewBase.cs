using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// A row of items, one of which stands in the middle. Players drag it, and screens turn its pages. Its object also carries the
/// <see cref="CarouselScroller"/>.
/// </summary>
public abstract class KvoGlideScrollViewBase<TItem, TContext>
    : CarouselView<TItem, TContext> where TContext : KvoGlideContext, new()
{
    /// <summary>From which the cells are made.</summary>
    public Template cellBase { get; set; } = null!;

    /// <summary>Seconds from one item to the next.</summary>
    public float m_scrollToDuration { get; set; } = 0.4f;

    public CarouselScroller m_scrollPositionController { get; set; } = null!;

    public virtual Template CellPrefab => cellBase;

    public CarouselScroller scrollerController => m_scrollPositionController;

    /// <summary>Hears the item that everything moves to: at once, and whenever a drag comes to rest.</summary>
    public Signal<int> OnSelectionPageChangedEvent { get; } = new();

    /// <summary>The chosen item, from 0.</summary>
    public int CurrentPage => Wrap(Context.SelectedIndex, m_scrollPositionController.Count);

    protected sealed override SceneObject CellTemplate => CellPrefab.Original;

    /// <summary>Shows other items. Without a refresh, only once the position changes.</summary>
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

    /// <summary>Glides to an item.</summary>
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

    /// <summary>The item in the middle, or the one that glides there. There must be one.</summary>
    public TItem GetCurrentCellData() => Items[Wrap(PlaceInMiddle, Items.Count)];

    /// <summary>Null before anything was shown.</summary>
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

    /// <summary>Their places are shares of a width that has changed.</summary>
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
