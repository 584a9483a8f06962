namespace Ironvale.Engine.UI;

/// <summary>
/// Shows a list of items side by side, with only as many cells as fit. Its position is set by a
/// <see cref="CarouselScroller"/> or by other code.
/// </summary>
public abstract class CarouselView<TItem, TContext> : Component where TContext : class, new()
{
    private readonly List<CarouselCell<TItem, TContext>> cells = [];
    private IList<TItem> items = [];

    /// <summary>Whether the list is repeated beyond both ends.</summary>
    public bool Loops { get; set; }

    /// <summary>The distance between neighbouring cells, as a share of the view's width.</summary>
    public float CellSpacing { get; set; } = 0.25f;

    /// <summary>The parent of the cells; null for the view's own object.</summary>
    public UiRect? CellParent { get; set; }

    /// <summary>An object that the view and all its cells share.</summary>
    public TContext Context { get; } = new();

    protected IList<TItem> Items => items;

    /// <summary>The cells created so far. Position n is shown by the cell with the index n modulo their count.</summary>
    protected IReadOnlyList<CarouselCell<TItem, TContext>> Cells => cells;

    /// <summary>The current position, measured in items: at 2 the third one is in the middle.</summary>
    protected float ScrollPosition { get; private set; }

    protected abstract Template CellTemplate { get; }

    /// <summary>Sets the items. Without a refresh, a cell keeps its old content until it shows another index.</summary>
    protected void SetItems(IList<TItem> shown, bool refresh)
    {
        items = shown;
        if (refresh)
            Refresh();
    }

    /// <summary>Updates the content of every visible cell now, and of the others when they become visible.</summary>
    protected void Refresh() => Show(anew: true);

    protected void UpdatePosition(float position)
    {
        ScrollPosition = position;
        Show(anew: false);
    }

    private void Show(bool anew)
    {
        MakeCells();
        // The first item that is at least partly visible at the left end.
        var first = (int)MathF.Ceiling(ScrollPosition - 0.5f / CellSpacing - 0.5f);
        for (var i = first; i < first + cells.Count; i++)
            Show(cells[CarouselScroller.Wrap(i, cells.Count)], i, anew);
    }

    private void Show(CarouselCell<TItem, TContext> cell, int place, bool anew)
    {
        var at = 0.5f + (place - ScrollPosition) * CellSpacing;
        var isShown = items.Count > 0 && (Loops || (place >= 0 && place < items.Count)) && at > -CellSpacing / 2
            && at < 1 + CellSpacing / 2;
        cell.Object.Active = isShown;
        if (anew)
            cell.Index = -1;
        if (!isShown)
            return;
        var index = CarouselScroller.Wrap(place, items.Count);
        if (cell.Index != index)
        {
            cell.Index = index;
            cell.UpdateContent(items[index]);
        }
        cell.UpdatePosition(at);
    }

    private void MakeCells()
    {
        var needed = (int)MathF.Ceiling(1 / CellSpacing) + 1;
        while (cells.Count < needed)
        {
            var made = CellTemplate.Make((CellParent ?? Object.Require<UiRect>()).Object, copy =>
                copy.Require<CarouselCell<TItem, TContext>>().Context = Context);
            cells.Add(made.Require<CarouselCell<TItem, TContext>>());
        }
    }
}
