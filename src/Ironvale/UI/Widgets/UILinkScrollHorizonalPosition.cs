using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Scrolls a table's head sideways with its rows.</summary>
public sealed class UILinkScrollHorizonalPosition : Component
{
    /// <summary>The head.</summary>
    public UiRect m_scrollRect { get; set; } = null!;

    /// <summary>The rows' scrolled content.</summary>
    public UiRect m_scrollRectLink { get; set; } = null!;

    /// <summary>Bind it to the scroll view's change.</summary>
    public void OnChangeValue(Vector2 position) => m_scrollRect.PlaceFromLeft(m_scrollRectLink.OffsetMin.X, m_scrollRect.Width);
}
