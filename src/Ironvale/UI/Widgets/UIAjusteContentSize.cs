using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Fits the size of a scroll view's content to its active children, if a grid or column places them. Arrow buttons can also use
/// it to scroll the view.
/// </summary>
public sealed class UIAjusteContentSize : Component
{
    private const float k_quarterPage = 0.25f;
    private const float k_scrollSeconds = 0.08f;

    private ScrollView? m_scrollRect;

    /// <summary>
    /// Whether the size is adapted each time the object appears, and not only when <see cref="AdjusteContentSize"/> is called.
    /// </summary>
    public bool m_autoAdjustcontentSize { get; set; } = true;

    public void AdjusteContentSize()
    {
        m_scrollRect ??= Object.Get<ScrollView>();
        if (m_scrollRect?.Content is not { Object.Children.Count: > 0 } content)
            return;
        var count = content.Object.Children.Count(static child => child.Active);
        if (content.Object.Get<GridLayout>() is { } grid)
            FitGrid(content, grid, count);
        if (content.Object.Get<ColumnLayout>() is { } column)
            content.Height = (content.Object.Children[0].Require<UiRect>().Height + column.Spacing) * count - column.Spacing
                + column.Padding.Top + column.Padding.Bottom;
    }

    /// <summary>
    /// Scrolls sideways by a number of quarters of the whole way: to the right, or to the left if the number is negative.
    /// </summary>
    public void moveScrollRight(int quarters)
    {
        if (m_scrollRect is not { } view)
            return;
        var to = Math.Clamp(quarters * k_quarterPage + view.HorizontalPosition, 0, 1);
        if (to != view.HorizontalPosition)
            Tween.Of(view)
                .To(() => view.HorizontalPosition, position => view.HorizontalPosition = position, to, k_scrollSeconds)
                .Play();
    }

    protected override void OnEnabled()
    {
        if (m_autoAdjustcontentSize)
            AdjusteContentSize();
    }

    // If the grid scrolls in both directions, half of the cells are counted along each side.
    private void FitGrid(UiRect content, GridLayout grid, int count)
    {
        var sideways = m_scrollRect!.ScrollsSideways;
        var upDown = m_scrollRect.ScrollsUpDown;
        var cells = sideways && upDown ? count * 0.5f : count;
        var size = (grid.CellSize + grid.Spacing) * cells - grid.Spacing;
        content.Size = new Vector2(sideways ? size.X : content.Width, upDown ? size.Y : content.Height);
    }
}
