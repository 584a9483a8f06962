namespace Ironvale.Engine.UI;

/// <summary>Shows one item of a <see cref="CarouselView{TItem,TContext}"/> at a time.</summary>
public abstract class CarouselCell<TItem, TContext> : Component where TContext : class, new()
{
    /// <summary>The number of the item it shows, from 0.</summary>
    [NotAuthored]
    public int Index { get; internal set; } = -1;

    /// <summary>What all cells and the view share.</summary>
    [NotAuthored]
    public TContext Context { get; internal set; } = null!;

    public abstract void UpdateContent(TItem item);

    /// <summary>Places the cell: 0 is the left end of the view, 0.5 the middle, 1 the right end.</summary>
    public abstract void UpdatePosition(float position);
}
