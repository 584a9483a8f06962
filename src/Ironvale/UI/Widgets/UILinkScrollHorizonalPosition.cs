using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Scrolls the header of a table sideways together with its rows. A fixed name that nothing uses.</summary>
public sealed class UILinkScrollHorizonalPosition : Component
{
    /// <summary>The table's header.</summary>
    public UiRect m_scrollRect { get; set; } = null!;

    /// <summary>The content of the rows' scroll view.</summary>
    public UiRect m_scrollRectLink { get; set; } = null!;

    /// <summary>Moves the header. The scroll view's change event must be bound to it.</summary>
    public void OnChangeValue(Vector2 position) => m_scrollRect.PlaceFromLeft(m_scrollRectLink.OffsetMin.X, m_scrollRect.Width);
}
