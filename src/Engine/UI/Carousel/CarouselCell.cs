namespace Ironvale.Engine.UI;

/// <summary>Shows one item at a time in a <see cref="CarouselView{TItem,TContext}"/>.</summary>
public abstract class CarouselCell<TItem, TContext> : Component where TContext : class, new()
{
    /// <summary>The index of the item that the cell shows; -1 while it has no up-to-date content.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>An object that the view and all its cells share.</summary>
    public TContext Context { get; internal set; } = null!;

    public abstract void UpdateContent(TItem item);

    /// <summary>Places the cell: 0 is the left end of the view, 0.5 the middle, 1 the right end.</summary>
    public abstract void UpdatePosition(float position);
}
